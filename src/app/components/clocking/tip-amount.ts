import { numberIn } from '../../core/database/rows';
import { moneyFault, moneyIn } from '../../core/format/amounts';

/** Tips as people type them; null when they are no amount. */
export function tipAmountIn(text: string): number | null {
  return numberIn(moneyIn(text));
}

/** Asks which of two amounts is meant; empty for any other text. */
export function unclearTips(text: string): string {
  return moneyFault(text, '');
}
