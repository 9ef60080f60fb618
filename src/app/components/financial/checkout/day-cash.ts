import type { CheckoutSession, SavedCashout } from '../../../../common/cash/checkout-records';
import { exact, totalOf } from '../../../core/format/amounts';

/** What there is to say of a day's cash, once everybody has handed over theirs. */
export interface DayCash {
  totalCash: number;
  totalTipShare: number;
  paidFromSafe: number;
  /** What should have gone to the safe and to the bank. */
  accountability: number;
}

export function getFieldTotal(
  sessions: readonly CheckoutSession[],
  field: 'sales' | 'closeCount' | 'tipShare',
): number {
  return totalOf(sessions.map((session) => session[field]));
}

/** Unless it is told what the safe has paid, it pays the tip shares that are above the cash. */
export function dayCash(sessions: readonly CheckoutSession[], paidFromSafe?: number): DayCash {
  const totalCash = getFieldTotal(sessions, 'closeCount');
  const totalTipShare = getFieldTotal(sessions, 'tipShare');
  const due = exact(totalCash - totalTipShare);
  const paid = paidFromSafe ?? Math.max(0, -due);
  return { totalCash, totalTipShare, paidFromSafe: paid, accountability: exact(due + paid) };
}

/** Where a day's cash went; null for a field that was emptied. */
export interface Deposit {
  toSafe: number | null;
  toBank: number | null;
  /** The bank's. */
  number: string;
}

/** What went to the bank passed through the safe. */
export function savedDeposit({
  eodSafeTransaction: safe,
  bankDepositSafeTransaction: bank,
  bankLodgementNumber,
}: SavedCashout): Deposit {
  const toBank = bank?.notesBanking ?? 0;
  const grown = (safe?.balance ?? 0) - (safe?.previousCounted ?? 0);
  const toSafe = grown + (safe?.tillTopup ?? 0) - toBank;
  return { toSafe: inCents(toSafe), toBank: inCents(toBank), number: bankLodgementNumber ?? '' };
}

/** Above 0 there is more than there should be. */
export function overOrShort(
  { toSafe, toBank }: Pick<Deposit, 'toSafe' | 'toBank'>,
  { accountability }: DayCash,
): number {
  return exact((toSafe || 0) + (toBank || 0) - accountability);
}

/** Why an amount cannot go to a safe or a bank. What is none, or below 0, its field says itself. */
export function coinFault(amount: number | null): string {
  return amount && exact(amount * 100) % 1 ? 'Finer than a cent' : '';
}

export function isPayable(amount: number | null): boolean {
  return !Number.isNaN(amount) && !coinFault(amount);
}

function inCents(amount: number): number {
  return Math.round(exact(amount * 100)) / 100;
}
