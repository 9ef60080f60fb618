/*
 * Builds the daily summaries of outlets on request from checks, labour and stock losses. Nothing
 * but the time of a regeneration is stored; the figures are reckoned anew at each reading. A
 * request passes the outlet and date checks, then summaryOf decides whether the day has a summary
 * at all, and reckoned fills it in. Reckoning runs in pence and divides by 100 in the result,
 * while shares of net sales go through one rounding helper. The remaining routes give the names,
 * week dates and layout that go with the summaries.
 */
import dayjs from 'dayjs';
import type { DashboardFormat } from '../../../src/common/dashboard/dashboard-format.service';
import type { DailySummary, Regeneration } from '../../../src/common/ods/daily-summary-records';
import { PRAIRIE, type OutletRecord } from '../../sample/corporates';
import { daysFrom, today, weekStart } from '../../sample/hrm/weeks';
import { shiftTime } from '../../sample/hrm/shift-times';
import { netOf, taxOf, type SoldCheck } from '../../sample/sales/checks';
import { dailySummaryFormat } from '../../sample/sales/dashboard';
import { postingGroups } from '../../sample/sales/menu';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { labourOf, wagesBetween, type Labour } from './labour';
import { paymentsOf } from './payments';
import { byPostingGroup, discountsOf } from './sales-reports';
import { missingStock, wastedStock } from './stock-losses';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** Days ago: one whose summary was never made, and one that can't be made anew. */
const NOT_MADE = 2;
/**
 * Compared for equality, so it concerns the one day exactly three days back, not the days before
 * it.
 */
const CLOSED = 3;

/** The finished days of the outlets, each in one record. */
export function dailySummaryRoutes(service: Service): void {
  service.get('ods/getByCompanyForRange', (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    const [start, end] = [sentDay(call.query('startDate')), sentDay(call.query('endDate'))];
    // Both ends count: the same day twice is 1 day, and an end before the start gives 0 or less
    // and is refused.
    const count = dayjs(end).diff(start, 'day') + 1;
    if (count < 1 || count > 62) throw new Refusal(400, 'The range has no days, or too many.');
    // A day without a summary is left out of the answer, so there may be fewer records than days.
    return daysFrom(start, count).flatMap((date) => summaryOf(call.world, outlet, date) ?? []);
  });

  service.get('ods/regenerate', (call): Regeneration => {
    const outlet = managedOutlet(call, call.query('companyId'));
    const date = sentDay(call.query('date'));
    // Dates written year first sort as text in calendar order, so a plain comparison also catches
    // future days.
    if (date >= today()) {
      return { success: false, message: 'The day is not over yet.' };
    }
    if (daysAgo(date) === CLOSED) {
      return { success: false, message: 'The day has been closed by the accounts department.' };
    }
    // The key must be built just as summaryOf builds it, or the regeneration goes unnoticed. The
    // stored time becomes the summary's update time.
    call.world.sales.regenerated.set(`${outlet.id} ${date}`, Date.now());
    return { success: true, message: null };
  });

  service.get('ods/cosPostingGroupNames', (call) => {
    managedOutlet(call, call.query('companyId'));
    // These three name cos1 to cos3 of the summary, which reckoned fills by the same order of
    // postingGroups.
    return postingGroups.slice(0, 3).map(({ name }) => name);
  });

  service.get('companyDates/sqlDatesInWeekFromDate', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    return daysFrom(weekStart(outlet, sentDay(call.query('date'))));
  });

  service.get('dashboard/format', (call: Call): DashboardFormat => {
    const { corporateId } = call.outlet(call.query('companyId'));
    if (call.query('dashboard') !== 'ODS') throw new Refusal(404, 'There is no such dashboard.');
    return dailySummaryFormat(corporateId === PRAIRIE.headOffice);
  });
}

/** By the calendar: at one in the morning people look up yesterday. */
function daysAgo(date: string): number {
  return dayjs(today()).diff(date, 'day');
}

function summaryOf(world: World, outlet: OutletRecord, date: string): DailySummary | null {
  const { sales } = world;
  const madeAnew = sales.regenerated.get(`${outlet.id} ${date}`);
  // Today and later days have no summary yet. The day two days back has none until it is
  // regenerated.
  if (date >= today() || (daysAgo(date) === NOT_MADE && !madeAnew)) return null;
  const checks = sales.checks(outlet.id, date);
  // indexOf compares by identity, so the outlet must be the very record held in world.outlets; a
  // copy would give -1.
  const place = world.outlets.indexOf(outlet);
  // Without a regeneration the update time is 30 hours after the day's midnight, that is six in
  // the morning of the day after.
  return {
    id: `88${date.replaceAll('-', '')}${place}`,
    businessDate: date,
    updateTime: madeAnew ?? dayjs(date).add(30, 'hour').valueOf(),
    ...reckoned(world, outlet, date, checks),
  };
}

function reckoned(
  world: World,
  outlet: OutletRecord,
  date: string,
  checks: SoldCheck[],
): DailySummary {
  const total = (value: (check: SoldCheck) => number) =>
    checks.reduce((sum, check) => sum + value(check), 0);
  const net = total(({ items }) => netOf(items));
  const tax = total(({ items }) => taxOf(items));
  // Going back 52 weeks, not a calendar year, compares the same weekday: a Saturday with a
  // Saturday.
  const lastYear = world.sales
    .checks(outlet.id, dayjs(date).subtract(52, 'week').format('YYYY-MM-DD'))
    .reduce((sum, { items }) => sum + netOf(items), 0);
  // A share of net sales as a fraction with four decimals: 1000 of 3000 gives 0.3333. Without net
  // sales it is 0, which avoids a division by zero.
  const ofNet = (pence: number) => (net === 0 ? 0 : Math.round((pence / net) * 10_000) / 10_000);

  const taken = discountsOf(checks);
  const off = (fits: (entry: (typeof taken)[number]) => boolean) =>
    taken.filter(fits).reduce((sum, { amount }) => sum + amount, 0);
  // Splits the PROMO entries in two: staff discounts count as discounts and the others as promos,
  // so no entry is counted in both.
  const isDiscount = ({ reason }: { reason: string }) => reason === 'Staff Discount';
  const voids = taken.filter(({ type }) => type === 'VOID');
  const refunds = checks.flatMap(({ refund }) => refund ?? []);

  const groups = byPostingGroup(checks);
  // Follows the order of postingGroups and puts 0 for a group without an entry, so an index means
  // the same group every day. The fourth goes into cosOther.
  const costs = postingGroups.map(
    ({ name }) => groups.find((group) => group.name === name)?.cost ?? 0,
  );
  const cost = costs.reduce((sum, part) => sum + part, 0);

  const labour = labourOf(world, outlet.id, date);
  const wages = wagesOf(labour);
  // Salaried wages are later taken as the total less this, so the two parts add up to the total.
  const hourly = wagesOf(labour.filter(({ isSalaried }) => !isSalaried));
  // Loss values are in whole currency units, unlike the other figures here, so the sum is turned
  // into pence: 12.3 becomes 1230.
  const value = (losses: { value: number }[]) =>
    Math.round(losses.reduce((sum, loss) => sum + loss.value, 0) * 100);
  const waste = value(wastedStock(world, outlet.id, date));
  const missing = value(missingStock(world, outlet.id, date));
  // 350 pence for each shift, so four shifts cost 1400. A day without checks has no meals, nor the
  // overheads below.
  const meals = checks.length ? labour.length * 350 : 0;
  const cards = paymentsOf(checks).find(({ paymentType }) => paymentType === 'CREDIT_CARD');
  // The card amount from paymentsOf is already divided by 100, so a factor of 1.6 gives 1.6
  // percent in pence: 250 taken by card costs 400 pence.
  const charges = Math.round((cards?.amount ?? 0) * 1.6);
  const overheads = checks.length ? 18_500 : 0;
  const grossProfit = net - cost;
  // Each term must be in pence by now. A loss simply comes out negative.
  const operatingProfit = grossProfit - wages - meals - waste - missing - charges - overheads;

  // The comparisons with last year are unrounded fractions: net 11000 against 10000 gives a
  // variance of 0.1 and an index of 1.1. If last year sold nothing, both are 0.
  return {
    salesGrossTotal: (net + tax) / 100,
    salesNetTotal: net / 100,
    salesTaxTotal: tax / 100,
    salesVarianceLyAmount: (net - lastYear) / 100,
    salesVarianceLyPercent: lastYear ? (net - lastYear) / lastYear : 0,
    salesIndexLyPercent: lastYear ? net / lastYear : 0,
    modificationDiscounts: off((entry) => entry.type === 'PROMO' && isDiscount(entry)) / 100,
    modificationComps: off(({ type }) => type === 'COMP') / 100,
    modificationPromos: off((entry) => entry.type === 'PROMO' && !isDiscount(entry)) / 100,
    modificationVoids: off(({ type }) => type === 'VOID') / 100,
    modificationVoidsQuantity: voids.reduce((sum, { quantity }) => sum + quantity, 0),
    modificationRefunds: refunds.reduce((sum, { amount }) => sum + amount, 0) / 100,
    modificationRefundsQuantity: refunds.length,
    cos1Total: costs[0] / 100,
    cos1Percent: ofNet(costs[0]),
    cos2Total: costs[1] / 100,
    cos2Percent: ofNet(costs[1]),
    cos3Total: costs[2] / 100,
    cos3Percent: ofNet(costs[2]),
    cosOtherTotal: costs[3] / 100,
    cosOtherPercent: ofNet(costs[3]),
    cosTotal: cost / 100,
    cosPercent: ofNet(cost),
    profitGrossTotal: grossProfit / 100,
    profitGrossPercent: ofNet(grossProfit),
    profitOperatingTotal: operatingProfit / 100,
    profitOperatingPercent: ofNet(operatingProfit),
    labourWageTotal: wages / 100,
    labourWageTotalHourly: hourly / 100,
    labourWageTotalSalaried: (wages - hourly) / 100,
    staffMealsValue: meals / 100,
    staffMealsQuantity: checks.length ? labour.length : 0,
    staffMealsPercent: ofNet(meals),
    wasteTotal: waste / 100,
    wastePercent: ofNet(waste),
    stockMissingTotal: missing / 100,
    stockMissingPercent: ofNet(missing),
    cardProcessingCharge: charges / 100,
    fixedOverheads: overheads / 100,
    cashVariance: checks.length ? -2.4 : 0,
    systemNote: checks.length ? 'The terrace was closed from 3 pm because of the wind.' : null,
    ...timingsOf(world, labour, checks),
  };
}

function wagesOf(labour: readonly Labour[]): number {
  // From 0 to Infinity covers whole shifts, because the time worked is capped at the shift's
  // length. The result comes back divided by 100, so it is multiplied and rounded to whole pence.
  return Math.round(wagesBetween(labour, 0, Infinity).dataTypes!['BASE_COST']! * 100);
}

function timingsOf(world: World, labour: Labour[], checks: SoldCheck[]): DailySummary {
  // Cancelled shifts must not supply the first or last clock time. If none are left, the times
  // become null and the names undefined.
  const worked = labour.filter(({ shift }) => !shift.wasCancelled);
  const first = [...worked].sort((a, b) => a.span.start - b.span.start)[0];
  const last = [...worked].sort((a, b) => b.span.end - a.span.end)[0];
  const nameOf = (its: Labour | undefined) =>
    its && world.person(its.shift.personId)!.employee.displayName;
  // Tests for undefined, not for a falsy value, since minute 0 is a real time: midnight.
  const at = (minutes: number | undefined) =>
    minutes === undefined ? null : shiftTime(minutes).display24;
  const [opening, closing] = [checks[0], checks.at(-1)];
  return {
    timingFirstClockTime: at(first?.span.start),
    timingFirstClockName: nameOf(first),
    timingFirstTransactionTime: at(opening?.closed),
    timingFirstTransactionName: opening?.server.name ?? opening?.server.number,
    timingLastTransactionTime: at(closing?.closed),
    timingLastTransactionName: closing?.server.name ?? closing?.server.number,
    timingLastClockTime: at(last?.span.end),
    timingLastClockName: nameOf(last),
  };
}
