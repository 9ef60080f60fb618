import { PRAIRIE } from '../corporates';
import type { SoldCheck, TakenPayment } from './checks';

const nothing = { subType: null, subSubType: null, tips: 0, serviceCharge: 0 };

/** It pays the day's deliveries from its drawers: nothing is left of the cash, least of all for tips. */
const PAYS_FROM_DRAWERS = PRAIRIE.lakeview;

/** What else goes through the tills on a day that has sales, with the checks at which it does. */
export function tillMovements(checks: readonly SoldCheck[]): TakenPayment[] {
  if (checks[0]?.outletId === PAYS_FROM_DRAWERS) {
    const cash = checks.flatMap(({ payments }) => payments).filter(({ type }) => type === 'CASH');
    const amount = cash.reduce((sum, payment) => sum + payment.amount, 0);
    return [{ ...nothing, type: 'PAY_OUT', amount }];
  }
  if (!checks.some(({ number }) => number === FIRST_OF_DAY)) return [];
  return [
    { ...nothing, type: 'PAY_OUT', amount: 2500 },
    { ...nothing, type: 'CASH_IN', amount: 1000 },
    { ...nothing, type: 'VOUCHER_SOLD', amount: 5000 },
  ];
}

const FIRST_OF_DAY = 1001;

/** What it leaves in the drawer for each that goes through the till. */
const inDrawer: Record<string, number> = { CASH: 1, CASH_IN: 1, PAY_OUT: -1 };

/** By how much the drawers have grown, in pence. */
export function cashInDrawers(checks: readonly SoldCheck[]): number {
  return [...checks.flatMap(({ payments }) => payments), ...tillMovements(checks)].reduce(
    (sum, { type, amount }) => sum + (inDrawer[type] ?? 0) * amount,
    0,
  );
}
