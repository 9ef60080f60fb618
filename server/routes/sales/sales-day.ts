/*
 * Builds the record of one outlet's trading day from its checks and its labour. `salesDay` first
 * fixes the minute up to which the day has run, then makes a row for each business hour, and
 * reckons the totals with the same helpers over the whole day. `comparedSales` fetches the checks
 * of the day and of earlier weeks once, and hands back a function that narrows them to an hour.
 * Closed hours at both ends are cut off last, when all rows are known.
 */
import dayjs from 'dayjs';
import type {
  ComparedSales,
  SalesDay,
  SalesFigures,
  SalesHour,
} from '../../../src/common/sales/sales-day-records';
import { HARBOUR, PRAIRIE, type OutletRecord } from '../../sample/corporates';
import { netOf, takenOff, taxOf, type SoldCheck } from '../../sample/sales/checks';
import { dayPartAt, dayParts } from '../../sample/sales/day-parts';
import type { World } from '../../sample/world';
import {
  FIRST_HOUR,
  hoursBetween,
  isWorkedBetween,
  labourOf,
  LAST_HOUR,
  wagesBetween,
  workedShift,
} from './labour';

/** By which figures each outlet reads its day; one has no wage type. */
const types: Record<string, Pick<SalesDay, 'defaultSalesDataType' | 'defaultRosterDataType'>> = {
  [HARBOUR.quayside]: { defaultSalesDataType: 'NET', defaultRosterDataType: 'BASE_COST' },
  [HARBOUR.lighthouse]: { defaultSalesDataType: 'NET', defaultRosterDataType: 'TOTAL_COST' },
  [HARBOUR.bakery]: { defaultSalesDataType: 'NET', defaultRosterDataType: null },
  [PRAIRIE.downtown]: { defaultSalesDataType: 'NET', defaultRosterDataType: 'BASIC_COST' },
  [PRAIRIE.lakeview]: { defaultSalesDataType: 'GROSS', defaultRosterDataType: 'BASE_COST' },
};

/**
 * The fallback replaces a whole missing entry only, so a null wage type inside an entry stays
 * null.
 */
export function typesOf(outlet: OutletRecord) {
  return types[outlet.id] ?? { defaultSalesDataType: 'NET', defaultRosterDataType: 'BASE_COST' };
}

/**
 * Amounts are added up before the one division by 100, so 1050 and 295 give 13.45 without
 * collecting fractions on the way. No checks give zeros, and of the reductions only PROMO counts
 * as an adjustment.
 */
export function salesFigures(checks: readonly SoldCheck[]): Required<SalesFigures> {
  const sum = (amount: (check: SoldCheck) => number) =>
    checks.reduce((total, check) => total + amount(check), 0);
  const net = sum(({ items }) => netOf(items));
  return {
    netSales: net / 100,
    grossSales: (net + sum(({ items }) => taxOf(items))) / 100,
    salesAdjustments: sum(({ items }) => takenOff(items, 'PROMO')) / 100,
    transactionCount: checks.length,
  };
}

/** What a whole day has brought, or today so far. */
export function salesDay(world: World, outlet: OutletRecord, date: string): SalesDay {
  const { today, now } = world.sales;
  // Minutes into the day up to which it has run. A past day is wholly over; a day to come gets -1,
  // which lies before the first hour's start at 0 and so makes each hour a future one. Comparing
  // dates as text needs the year first and padded digits.
  const time = date < today ? Infinity : date === today ? now : -1;
  const labour = labourOf(world, outlet.id, date);
  // Hidden shifts stay out of the hourly rows and the hours worked, but the day's `wages` include
  // them and `wagesOverhead` tells their share.
  const visible = labour.filter(({ shift }) => !shift.hiddenShift);
  const hidden = labour.filter(({ shift }) => shift.hiddenShift);
  const compared = comparedSales(world, outlet, date);

  const hours = Array.from({ length: LAST_HOUR - FIRST_HOUR + 1 }, (_, place): SalesHour => {
    const hour = FIRST_HOUR + place;
    // The first hour reaches back to minute 0 and the last one has no end, so labour before
    // opening or after closing still lands in a row.
    const from = hour === FIRST_HOUR ? 0 : hour * 60;
    const end = hour === LAST_HOUR ? Infinity : (hour + 1) * 60;
    // At 12:30 `time` is 750: hour 12 runs from 720 to 780 and is in progress, hour 13 starts at
    // 780 and is to come. On a past day nothing is in progress, as Infinity is not below Infinity.
    const futureHour = from > time;
    const inProgress = !futureHour && time < end;
    // An hour to come has the wages of the roster.
    const until = inProgress ? time : end;
    return {
      hour: hour % 24,
      inProgress,
      futureHour,
      dayPartId: dayPartAt(hour)?.id ?? null,
      ...compared(hour),
      wages: wagesBetween(visible, from, until),
      durationWorked: hoursBetween(visible, from, until),
      shiftCount: visible.filter((its) => isWorkedBetween(its, from, until)).length,
      transactionCount: compared(hour).sales.transactionCount,
    };
  });

  // Totals stop at `time` while future rows carry rostered wages, so the rows of a running day
  // need not add up to its `wages`. A day without shifts reads "Confirmed", because `every` holds
  // for an empty list.
  return {
    company: { id: outlet.id, name: outlet.name },
    date,
    ...typesOf(outlet),
    ...compared(),
    wages: wagesBetween(labour, 0, time),
    wagesOverhead: wagesBetween(hidden, 0, time),
    durationWorked: hoursBetween(visible, 0, time),
    rosterStatus: labour.every(({ shift }) => shift.confirmed) ? 'Confirmed' : 'Not Confirmed',
    hours: tradingHours(hours),
    dayParts: dayParts.map(({ id, description }) => ({ id, description })),
    shifts: labour.map((its) => workedShift(its, time)),
  };
}

/** The sales of the day, or of one of its hours, beside those of other days. */
function comparedSales(world: World, outlet: OutletRecord, date: string) {
  const checksOn = (weeks: number) =>
    world.sales.checks(outlet.id, dayjs(date).subtract(weeks, 'week').format('YYYY-MM-DD'));
  // Going back 52 weeks, or 364 days, instead of a year keeps the weekday the same.
  const [own, lastWeek, twoWeeks, lastYear] = [0, 1, 2, 52].map(checksOn);
  return (hour?: number) => {
    // The test is against undefined, so that hour 0 would still mean an hour and not the whole
    // day.
    const figures = (checks: SoldCheck[]) =>
      salesFigures(checks.filter((check) => hour === undefined || hourOf(check) === hour));
    return {
      sales: figures(own),
      forecastSales: meanOf(figures(lastWeek), figures(twoWeeks)),
      previousWeekSales: figures(lastWeek),
      previousYearSales: figures(lastYear),
    } satisfies ComparedSales;
  };
}

/**
 * `closed` is in minutes, so 805 falls in hour 13. Beyond midnight the count goes on, 1450 giving
 * 24, which fits the hours of `salesDay` before they are turned into clock hours.
 */
export function hourOf({ closed }: SoldCheck): number {
  return Math.floor(closed / 60);
}

/**
 * Money is rounded to two places and transactions to whole ones: 7 and 8 make 7.5, sent as 8.
 */
function meanOf(a: Required<SalesFigures>, b: Required<SalesFigures>): SalesFigures {
  const mean = (field: keyof SalesFigures) => Math.round(((a[field]! + b[field]!) / 2) * 100) / 100;
  return {
    netSales: mean('netSales'),
    grossSales: mean('grossSales'),
    salesAdjustments: mean('salesAdjustments'),
    transactionCount: Math.round(mean('transactionCount')),
  };
}

/** From the first to the last hour in which anybody works or buys. */
function tradingHours(hours: SalesHour[]): SalesHour[] {
  // Forecast sales keep an hour open too, so hours still to come are not cut off. If no hour is
  // open, both searches give -1 and the slice from -1 to 0 is empty.
  const isOpen = ({ shiftCount, sales, forecastSales }: SalesHour) =>
    Boolean(shiftCount || sales?.transactionCount || forecastSales?.transactionCount);
  return hours.slice(hours.findIndex(isOpen), hours.findLastIndex(isOpen) + 1);
}
