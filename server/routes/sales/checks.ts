/*
 * Serves the till checks of an outlet's day as a list, one by one with lines and payments, or
 * summed up. Amounts are held in pence and divided by 100 only when an answer is built. The list
 * gives each check a read id made of day and outlet, and the detail request sends that id back, so
 * readIdOf and readOf must stay exact opposites. The detail reuses the figures of the list answer,
 * which keeps the two in agreement.
 */
import dayjs from 'dayjs';
import type {
  Check,
  CheckDetail,
  CheckLine,
  CheckSummary,
} from '../../../src/common/sales/check-records';
import { netOf, takenOff, taxOf, type SoldCheck, type SoldItem } from '../../sample/sales/checks';
import { shiftTime } from '../../sample/hrm/shift-times';
import type { World } from '../../sample/world';
import { Refusal, type Service } from '../../service';
import { reportedDay } from './sent-report';
import { itemsOf, sumsOf } from './sold-items';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** The checks of the tills: a day's, and each with its lines. */
export function checkRoutes(service: Service): void {
  service.get('salesReporting/epos/transactions', (call) => {
    const date = sentDay(call.query('startDate'));
    // The end is compared as it was sent with the start as sentDay returns it, so it must have the
    // same form.
    if (call.query('endDate') !== date) throw new Refusal(400, 'Only single days are kept.');
    const { checks } = reportedDay(call, call.query('companyId'), date);
    return checks.map((check) => checkAnswer(call.world, check));
  });

  service.get('salesReporting/epos/transaction', (call) => {
    const [outletId, date] = readOf(call.world, call.query('posReadId'));
    // The outlet comes out of the read id here, so it has to pass managedOutlet before its checks
    // are searched.
    managedOutlet(call, outletId);
    // The number is compared as text: "12" finds check 12, but "012" does not.
    const check = call.world.sales
      .checks(outletId, date)
      .find(({ number }) => String(number) === call.query('checkNumber'));
    if (!check) throw new Refusal(404, 'There is no such check.');
    return detailOf(call.world, check);
  });

  service.get('salesReporting/salesSummary/:outletId/:date', (call): CheckSummary => {
    const date = sentDay(call.param('date'));
    const { checks } = reportedDay(call, call.param('outletId'), date);
    const net = checks.reduce((sum, { items }) => sum + netOf(items), 0);
    // The average is rounded to whole pence before the division: 10000 pence over 3 checks gives
    // 3333, answered as 33.33. A day without checks has nulls instead of a division by zero. First
    // and last are taken in the order of the list, which is not sorted here.
    return {
      checkCount: checks.length,
      averageCheckNet: checks.length ? Math.round(net / checks.length) / 100 : null,
      firstTransaction: checks.length ? closingTime(checks[0]) : null,
      lastTransaction: checks.length ? closingTime(checks.at(-1)!) : null,
    };
  });
}

/** "yyyy-MM-ddTHH:mm:ss" on the outlet's clock. */
export function closingTime({ date, closed }: SoldCheck): string {
  // Closing is in minutes from the midnight that begins the business day and may exceed 1440. With
  // 1530 the hour is 25 and the minute 30, which dayjs carries over to 01:30 on the next calendar
  // day.
  return dayjs(date)
    .hour(Math.floor(closed / 60))
    .minute(closed % 60)
    .format('YYYY-MM-DDTHH:mm:ss');
}

/** Tills are read once a day: the day and the outlet's place make the id. */
function readIdOf({ outlets }: World, { outletId, date }: SoldCheck): string {
  // The place is the index in the world's outlets, so reordering them changes which outlet an id
  // means. Index 3 ends the id in "03".
  const place = outlets.findIndex(({ id }) => id === outletId);
  return date.replaceAll('-', '') + String(place).padStart(2, '0');
}

function readOf({ outlets }: World, id: string): [outletId: string, date: string] {
  // An id of another shape leaves the parts undefined; the place then becomes NaN, finds no outlet
  // and ends in the same 404 as a place beyond the list.
  const [, year, month, day, place] = /^(\d{4})(\d\d)(\d\d)(\d\d)$/.exec(id) ?? [];
  const outlet = outlets[Number(place)];
  if (!outlet) throw new Refusal(404, 'The tills have no such read.');
  return [outlet.id, sentDay(`${year}-${month}-${day}`)];
}

function checkAnswer(world: World, check: SoldCheck): Check {
  const { items, serviceCharge } = check;
  // Both are in pence. With net 1000, tax 200 and a service charge of 150, the answer has net
  // sales 10, gross sales 12 and gross revenue 13.5.
  const [net, tax] = [netOf(items), taxOf(items)];
  return {
    checkNumber: check.number,
    posReadId: readIdOf(world, check),
    staffName: check.server.name,
    staffNumber: check.server.number,
    terminalNumber: check.terminal,
    quantityItems: sumsOf(itemsOf([check])).quantity,
    netSales: net / 100,
    grossSales: (net + tax) / 100,
    grossRevenue: (net + tax + serviceCharge) / 100,
    tax: tax / 100,
    voidTotal: takenOff(items, 'VOID') / 100,
    compTotal: takenOff(items, 'COMP') / 100,
    promoTotal: takenOff(items, 'PROMO') / 100,
  };
}

function detailOf(world: World, check: SoldCheck): CheckDetail {
  // These are already divided by 100 and must not be divided again, unlike what is read from the
  // check itself below.
  const { netSales, tax, grossRevenue, compTotal, promoTotal } = checkAnswer(world, check);
  const { refund, serviceCharge, payments } = check;
  return {
    header: {
      checkNumber: check.number,
      staffNumber: check.server.number,
      openTime: shiftTime(check.opened).display24,
      closeTime: shiftTime(check.closed).display24,
      netSales,
      promoTotal,
      compTotal,
      refundTotal: -(refund?.amount ?? 0) / 100,
      serviceCharges: serviceCharge / 100,
      tax,
      grossRevenue,
      chargedTips: payments.reduce((sum, { tips }) => sum + tips, 0) / 100,
    },
    lines: [
      ...check.items.map(lineOf),
      ...(refund ? [adjustment('REFUND', refund.reason, -refund.amount)] : []),
      ...(serviceCharge ? [adjustment('SERVICE_CHARGE', 'Service Charge', serviceCharge)] : []),
      adjustment('TAX', 'Tax', taxOf(check.items)),
    ],
    // What the till sent without a price.
    errorLines:
      check.number % 13 === 0
        ? [{ ...adjustment('VOID', 'PLU 4711', 0), childLines: [adjustment('VOID', 'No Ice', 0)] }]
        : [],
    payments: payments.map(({ type, subType, subSubType, amount, tips }) => ({
      paymentType: type,
      paymentSubType: subType,
      paymentSubSubType: subSubType,
      amount: (amount + tips) / 100,
      tipsAmount: tips / 100,
    })),
  };
}

/**
 * Extras go through the same conversion, so they may nest to any depth. An item without an
 * adjustment has amount 0 and null as type and reason.
 */
function lineOf({ item, quantity, net, tax, adjustment: taken, extras }: SoldItem): CheckLine {
  return {
    quantity,
    description: item.name,
    netSales: net / 100,
    taxAmount: tax / 100,
    adjustmentAmount: (taken?.amount ?? 0) / 100,
    isAdjustment: taken !== undefined,
    adjustmentType: taken?.type ?? null,
    adjustmentReason: taken?.reason ?? null,
    childLines: extras.map(lineOf),
  };
}

/** A line that sells nothing. A service charge stands in `netSales` too. */
function adjustment(adjustmentType: string, description: string, amount: number): CheckLine {
  // The amount comes in pence with its sign: a refund is passed in negated, so 500 pence refunded
  // shows as -5.
  return {
    quantity: 1,
    description,
    netSales: adjustmentType === 'SERVICE_CHARGE' ? amount / 100 : 0,
    taxAmount: 0,
    adjustmentAmount: amount / 100,
    isAdjustment: true,
    adjustmentType,
    adjustmentReason: description,
    childLines: [],
  };
}
