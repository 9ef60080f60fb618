/*
 * Groups what the tills took in a day by payment type, with the subtypes of each. Payments of the
 * checks and other till movements are put into one list first, so both pass through the same
 * grouping and summing. The route narrows the result by type afterwards, and other code can call
 * paymentsOf for the whole breakdown.
 */
import type { PaymentBreakdown } from '../../../src/common/cash/payments.service';
import type { SoldCheck, TakenPayment } from '../../sample/sales/checks';
import { tillMovements } from '../../sample/sales/movements';
import type { Service } from '../../service';
import { reportedDay } from './sent-report';
import { grouped } from './sold-items';
import { sentDay } from '../sent-day';

const displays: Record<string, string> = {
  CREDIT_CARD: 'Cards',
  CASH: 'Cash',
  VOUCHER: 'Gift Cards',
  DEPOSIT_REDEMPTION: 'Deposits',
  OTHER: 'Other',
  PAY_OUT: 'Paid Outs',
  CASH_IN: 'Paid Ins',
  VOUCHER_SOLD: 'Gift Cards Sold',
};

const subTypes: Record<string, string> = { 2003: 'Flipdish', 2005: 'Deliveroo' };

/** How the guests have paid. */
export function paymentRoutes(service: Service): void {
  service.get('payments/summary/:outletId', (call): PaymentBreakdown[] => {
    const { checks } = reportedDay(call, call.param('outletId'), sentDay(call.query('date')));
    const [excluded, wanted] = [call.queries('excludeType'), call.queries('type')];
    // An excluded type stays out even if it is also wanted. An empty list of wanted types means
    // all of them.
    return paymentsOf(checks).filter(
      ({ paymentType }) =>
        !excluded.includes(paymentType) && (!wanted.length || wanted.includes(paymentType)),
    );
  });
}

export function paymentsOf(checks: readonly SoldCheck[]): PaymentBreakdown[] {
  // Without checks the till movements are not asked for either.
  if (!checks.length) return [];
  const payments = [...checks.flatMap((check) => check.payments), ...tillMovements(checks)];
  // Payments with a null subtype count in the total but get no subtype entry, so the subtypes may
  // add up to less.
  return [...grouped(payments, ({ type }) => type)].map(([paymentType, own]) => ({
    paymentType,
    display: displays[paymentType],
    count: own.length,
    ...amountsOf(own),
    subtypes: [...grouped(own, ({ subType }) => subType)].flatMap(([subType, theirs]) =>
      subType === null ? [] : [{ display: subTypes[subType] ?? subType, ...amountsOf(theirs) }],
    ),
  }));
}

function amountsOf(payments: readonly TakenPayment[]) {
  // Adds in pence and divides once. Tips are part of the amount as well as shown apart: 1000 with
  // 150 tips gives 11.5 and 1.5, so don't add them again.
  const sum = (value: (payment: TakenPayment) => number) =>
    payments.reduce((total, payment) => total + value(payment), 0) / 100;
  return {
    amount: sum(({ amount, tips }) => amount + tips),
    serviceChargeAmount: sum(({ serviceCharge }) => serviceCharge),
    tipsAmount: sum(({ tips }) => tips),
  };
}
