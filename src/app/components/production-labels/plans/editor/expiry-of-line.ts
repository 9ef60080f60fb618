import type { PlanLine } from '../../../../../common/transactions/production-plan-records';

const HOUR = 3_600_000;

/** Until when the food is good, in epoch milliseconds; what names no shelf life is good for no time. */
export function expiryOfLine(
  { shelfLife }: Pick<PlanLine, 'shelfLife'>,
  printedAt: number,
  atMidnightBefore: boolean,
): number {
  if (!((shelfLife ?? 0) > 0)) return printedAt;
  const expiry = Math.round(printedAt + shelfLife! * HOUR);
  return atMidnightBefore ? new Date(expiry).setHours(0, 0, 0, 0) : expiry;
}
