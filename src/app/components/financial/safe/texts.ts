import { formatNumber } from '@angular/common';
import type { SafeLodgement } from '../../../../common/cash/safe-records';

/** Such as "£1,250.00". */
export function moneyText(symbol: string, amount: number): string {
  return symbol + formatNumber(amount, 'en-US', '1.2-2');
}

/** Such as "Deposit#D12". */
export function lodgementName(
  word: string,
  { lodgementNumber }: Pick<SafeLodgement, 'lodgementNumber'>,
): string {
  return lodgementNumber ? `${word}#${lodgementNumber}` : word;
}

/** Such as "£640.00 | Bag #7". */
export function lodgementDetails(
  symbol: string,
  { amount, bagNumber }: Pick<SafeLodgement, 'amount' | 'bagNumber'>,
): string {
  const parts = [amount && moneyText(symbol, amount), bagNumber && `Bag #${bagNumber}`];
  return parts.filter((part) => part).join(' | ');
}
