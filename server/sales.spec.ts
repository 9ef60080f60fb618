/*
 * Checks through the server's own routes that its sales, wages and invoice figures agree with one
 * another wherever they are reported. Each test signs in first and then asks through a shared
 * helper that sends the latest token. Most tests take one figure as the measure, add up the rows
 * of other reports and compare the sums. The tests of the running day also set the clock, which
 * takes a server started afresh and a new sign-in.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { Check, CheckDetail } from '../src/common/sales/check-records';
import type { SalesDay, SalesHour } from '../src/common/sales/sales-day-records';
import { HARBOUR, PRAIRIE } from './sample/corporates';
import { dayAfter, today } from './sample/hrm/weeks';
import { ask, server, signIn } from './test-server';

const { quayside, bakery } = HARBOUR;
/**
 * Some routes take the day first: 2024-03-09 becomes 09/03/2024.
 */
const slashed = (day: string) => day.split('-').reverse().join('/');

let token: string;
// Runs before every test in the file; a group with its own beforeEach signs in again after this
// one and replaces the token.
beforeEach(async () => ({ token } = await signIn('group@harbour.test')));

/**
 * Reads the token when called, not when defined, so a later sign-in takes effect at once. Only the
 * body is returned, so tests that need the status use ask directly.
 */
const get = async (path: string) => (await ask(`GET ${path}`, { token })).body;
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- rows of every kind
const total = <T = any>(rows: T[], value: (row: T) => unknown) =>
  Math.round(rows.reduce((sum, row) => sum + Number(value(row) ?? 0), 0) * 100) / 100;

// Each row gives the title, the corporate's place at sign-in and the outlet to ask about.
describe.each([
  ['the first corporate', 0, quayside],
  ['the second corporate', 1, PRAIRIE.downtown],
])('a day’s figures in %s', (_, place, outletId) => {
  beforeEach(async () => ({ token } = await signIn('group@harbour.test', 'harbour', place)));

  it('are the same on every report, to the penny', async () => {
    // Yesterday is over, so its figures cannot move between one request and the next.
    const date = dayAfter(today(), -1);
    const query = `date=${slashed(date)}&companyId=${outletId}`;
    const day: SalesDay = await get(`hrm/salesAndWages/${outletId}/${date}`);
    const net = day.sales!.netSales!;
    const gross = day.sales!.grossSales!;
    // Without a floor, a day of no sales would let all the comparisons below pass as 0 against 0.
    expect(net).toBeGreaterThan(300);

    const [summary] = await get(
      `ods/getByCompanyForRange?startDate=${date}&endDate=${date}&companyId=${outletId}`,
    );
    const checks: Check[] = await get(
      `salesReporting/epos/transactions?companyId=${outletId}&startDate=${date}&endDate=${date}`,
    );
    const dayParts = await get(
      `dayPartSales/getDayPartData?companyId=${outletId}&startDate=${slashed(date)}&endDate=${slashed(date)}&dataType=CATEGORY`,
    );
    // Each report names its rows and the fields that hold net and gross, because the routes call
    // them salesNetTotal, netSales or net.
    const reports: [string, unknown[], string, string][] = [
      ['hours', day.hours!.map(({ sales }) => sales), 'netSales', 'grossSales'],
      ['checks', checks, 'netSales', 'grossSales'],
      [
        'categories',
        await get(`salesReporting/salesByCategory?${query}`),
        'netSales',
        'grossSales',
      ],
      ['products', await get(`salesReporting/topProductSales?${query}`), 'netSales', 'grossSales'],
      ['groups', await get(`salesReporting/salesByPostingGroup?${query}`), 'net', 'gross'],
      ['day parts', dayParts.flatMap(({ parts }: { parts: unknown }) => parts), 'net', 'gross'],
      ['summary', [summary], 'salesNetTotal', 'salesGrossTotal'],
    ];
    // The helper rounds each sum to two decimals, so floating-point remainders do not spoil the
    // exact comparison below: 0.1 + 0.2 comes out as 0.3.
    const amounts = reports.map(([name, rows, netField, grossField]) => {
      const sum = (field: string) => total(rows as Record<string, number>[], (row) => row[field]);
      return [name, sum(netField), sum(grossField)];
    });
    // Comparing all reports at once, with their names, lets a failure show which ones differ and
    // by how much.
    expect(amounts).toEqual(reports.map(([name]) => [name, net, gross]));

    const { checkCount, averageCheckNet } = await get(
      `salesReporting/salesSummary/${outletId}/${date}`,
    );
    expect(checkCount).toBe(checks.length);
    // One decimal accepts a difference below 0.05, which leaves room for an average that was
    // rounded to pennies.
    expect(averageCheckNet).toBeCloseTo(net / checks.length, 1);

    // What the guests owed is what they paid.
    const details: CheckDetail[] = await Promise.all(
      checks.map(({ posReadId, checkNumber }) =>
        get(`salesReporting/epos/transaction?posReadId=${posReadId}&checkNumber=${checkNumber}`),
      ),
    );
    // The refundTotal of each check is added to its grossRevenue before the sum is set against the
    // payments.
    const due = total(details, ({ header }) => header.grossRevenue! + header.refundTotal!);
    const payments = await get(
      `payments/summary/${outletId}?date=${date}&excludeType=PAY_OUT&excludeType=CASH_IN&excludeType=VOUCHER_SOLD`,
    );
    // Tips are taken off each payment, as they are no part of the checks. The query has already
    // left out pay-outs, cash put in and vouchers sold.
    expect(total(payments, ({ amount, tipsAmount }) => amount - tipsAmount)).toBe(due);
    // Adjustments can sit on a line or on its child lines, so both are laid out in one list. Lines
    // without an adjustment add undefined, which arrayContaining overlooks.
    const kinds = details.flatMap(({ lines }) =>
      lines!.flatMap((line) => [line, ...line.childLines!]).map((line) => line.adjustmentType),
    );
    expect(kinds).toEqual(expect.arrayContaining(['COMP', 'PROMO', 'VOID', 'REFUND', 'TAX']));
  });

  it('pay the shifts of the roster, hour by hour', async () => {
    const date = dayAfter(today(), -1);
    const day: SalesDay = await get(`hrm/salesAndWages/${outletId}/${date}`);
    // Takes just the wages field, so it serves the whole day as well as a single hour.
    const wages = ({ wages }: Pick<SalesHour, 'wages'>) => wages!.dataTypes!['TOTAL_COST'];
    const overhead = day.wagesOverhead!.dataTypes!['TOTAL_COST']!;
    expect(wages(day)).toBeGreaterThan(50);
    // The hours do not carry the overhead: with wages of 500 and an overhead of 40 they must add
    // up to 460.
    expect(total(day.hours!, wages)).toBeCloseTo(wages(day)! - overhead, 2);
    const costs = total(
      day.shifts!,
      (shift) =>
        shift.costBase! +
        shift.costNationalInsurance! +
        shift.costHolidayAccrual! +
        shift.costHolidayAccrualNationalInsurance!,
    );
    // The four costs of all shifts, by contrast, must reach the full wages with the overhead
    // included.
    expect(costs).toBeCloseTo(wages(day)!, 2);
    const roster = await get(`hrm/rosterEditor/roster/${outletId}?date=${date}`);
    // Shifts are keyed by date, and somebody with none on this date adds nothing to the count.
    const rostered = roster.employees.flatMap(
      ({ shifts }: { shifts: Record<string, unknown[]> }) => shifts[date] ?? [],
    );
    expect(day.shifts).toHaveLength(rostered.length);
  });
});

describe('the running day', () => {
  // Puts the real clock back, or the set time would leak into the tests that follow.
  afterEach(() => vi.useRealTimers());

  /** Makes it another time of today. */
  async function startAt(time: string) {
    // Only Date is replaced, so timeouts keep running and requests can finish. The string has no
    // zone and is therefore read as local time.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${today()}T${time}`) });
    // The order matters: the clock is set first, so that the restarted server and then the sign-in
    // meet the new time.
    server.startAfresh();
    ({ token } = await signIn('group@harbour.test'));
  }

  it('is told of all outlets in pages, one of them without sales', async () => {
    await startAt('17:10');
    const pages = await Promise.all(
      [1, 2, 3].map((page) => get(`salesReporting/v2/liveSales/all?page=${page}&pageSize=100`)),
    );
    // Three outlets come as 2, 1 and 0 although 100 are asked for, so a client has to keep turning
    // pages. The page after the last is an empty list.
    expect(pages.map(({ results }) => results.length)).toEqual([2, 1, 0]);
    const entries = pages.flatMap(({ results }) => results);
    expect(entries.find(({ outlet }) => outlet.id === bakery).liveSales).toBeNull();

    const day: SalesDay = await get(`hrm/salesAndWages/${quayside}/${today()}`);
    const { liveSales } = entries.find(({ outlet }) => outlet.id === quayside);
    expect(liveSales.netSales).toBe(day.sales!.netSales);
    // At 17:10 the hour in progress is 17, which makes the next one 18.
    const next = day.hours!.find(({ inProgress }) => inProgress)!.hour + 1;
    expect(next).toBe(18);
    // An hour still to come has sales of 0 rather than none, and already carries a forecast.
    const { futureHour, sales, forecastSales } = day.hours!.find(({ hour }) => hour === next)!;
    expect([futureHour, sales!.netSales]).toEqual([true, 0]);
    expect(forecastSales!.netSales).toBeGreaterThan(0);
  });

  it('is the one before until five in the morning', async () => {
    await startAt('04:59');
    const { results } = await get('salesReporting/v2/liveSales/all?page=1&pageSize=100');
    const day: SalesDay = await get(`hrm/salesAndWages/${quayside}/${dayAfter(today(), -1)}`);
    // At 04:59 the live figure must still equal that of the previous date. This relies on quayside
    // being the first result.
    expect(results[0].liveSales.netSales).toBe(day.sales!.netSales);
  });
});

it('makes a missing summary on demand, and refuses one of a closed day', async () => {
  const summaries = (date: string) =>
    get(`ods/getByCompanyForRange?startDate=${date}&endDate=${date}&companyId=${quayside}`);
  const regenerate = (date: string) => get(`ods/regenerate?companyId=${quayside}&date=${date}`);
  // The sample data lacks the summary of two days ago, and the day before that is closed.
  const [missing, closed] = [-2, -3].map((days) => dayAfter(today(), days));
  expect(await summaries(missing)).toEqual([]);
  // Asking for the summary does not create it; the list is empty until this call and has one entry
  // afterwards.
  expect(await regenerate(missing)).toMatchObject({ success: true });
  expect(await summaries(missing)).toMatchObject([{ businessDate: missing }]);
  expect(await summaries(closed)).toHaveLength(1);
  // The refusal is told in the body, with a message, which is why the helper that drops the status
  // is enough here.
  expect(await regenerate(closed)).toEqual({ success: false, message: expect.any(String) });
});

it('answers every report of the daily summary, but to managers alone', async () => {
  const date = dayAfter(today(), -1);
  const query = `date=${slashed(date)}&companyId=${quayside}&maxResults=3`;
  for (const path of [
    `salesReporting/cost/${quayside}/COGS/postingGroup?start=${date}`,
    `salesReporting/cost/${quayside}/SALES/postingGroup?start=${date}`,
    `salesReporting/comps/${quayside}/${date}/${date}?type=ALL`,
    `salesReporting/topComps?${query}`,
    `stockReporting/dailyStockVariance?${query}`,
    `stockReporting/stockWastage/${quayside}/${date}/items/top`,
    `hrm/roster/reporting/clockingExceptionsForDate?${query}`,
    `ods/cosPostingGroupNames?companyId=${quayside}`,
    `companyDates/sqlDatesInWeekFromDate?date=${date}&companyId=${quayside}`,
    `hrm/sections/company/${quayside}`,
  ]) {
    // The path stands on both sides so that a failure names the report. A body without a length,
    // such as an error object, fails here.
    expect([path, (await get(path)).length]).toEqual([path, expect.any(Number)]);
    expect((await get(path)).length).toBeGreaterThan(0);
  }
  // The query's maxResults of 3 sets this length.
  expect((await get(`salesReporting/topUpsellers?${query}`)).personUpsells).toHaveLength(3);
  const hourly = await get(`salesReporting/hourlyCategorySales?${query}&category1=87107`);
  expect(hourly.categories).toEqual([{ id: '87107', description: 'Hot Drinks' }]);
  const format = await get(`dashboard/format?dashboard=ODS&companyId=${quayside}`);
  expect(format.sections.length).toBeGreaterThan(1);
  const detailed = await get(
    `hrm/salesAndWages/detailedOutlet/${quayside}/?startDate=${date}&endDate=${date}`,
  );
  expect(detailed.dateToShifts[date].length).toBeGreaterThan(0);
  expect((await get('hrm/salesAndWages/weekOverview')).companies).toHaveLength(3);

  const waiter = await signIn('waiter@harbour.test');
  // The whole sign-in result is passed, so the waiter's token is used and not the shared one.
  const { status } = await ask(`GET hrm/salesAndWages/${quayside}/${date}`, waiter);
  expect(status).toBe(403);
});

describe('bookings', () => {
  // These tests sign in as an outlet's manager, and their local token hides the shared one.
  const manager = () => signIn('manager@harbour.test');

  it('match a payment once, with invoices of the same amount', async () => {
    const { token } = await manager();
    const bank = 'FinancialServiceManager';
    const invoices = (await ask(`GET ${bank}/invoices/list?companyId=${quayside}`, { token })).body;
    // Finds invoices by amount, which works while no two open ones of the outlet have the same.
    const idOf = (amount: number) =>
      invoices.find(({ netAmount }: { netAmount: number }) => netAmount === amount).id;
    const match = async (transactionId: string[]) => {
      const body = { paymentId: '89101', transactionId };
      const call = `POST ${bank}/banking/account/matchpayment`;
      return (await ask(call, { token, body })).status;
    };
    // Payment 89101 is for 0.3. An invoice of 0.1 alone falls short and must leave the payment
    // open for the next attempt.
    expect(await match([idOf(0.1)])).toBe(400);
    // In floating point 0.1 + 0.2 is 0.30000000000000004, so this passes only if the server allows
    // for rounding.
    expect(await match([idOf(0.1), idOf(0.2)])).toBe(200);
    // The payment is taken by now, which is a conflict (409) and not a wrong sum (400).
    expect(await match([idOf(60)])).toBe(409);
    const path = `GET ${bank}/banking/account/transaction?transactionId=89101`;
    expect((await ask(path, { token })).body.matched).toBe(true);
  });

  it('list what is owed, and give each invoice whole', async () => {
    const { token } = await manager();
    for (const type of ['ACCOUNTS_PAYABLE', 'ACCOUNTS_RECEIVABLE']) {
      const query = `companyId=${quayside}&partnerCompanyId=0&type=${type}`;
      const list = `GET TransactionServiceManager/invoices/list?${query}`;
      const [first] = (await ask(list, { token })).body;
      const detail = `GET TransactionServiceManager/transaction/detail?transactionId=${first.id}`;
      const { transactionHeader, transactionLines } = (await ask(detail, { token })).body;
      expect(transactionHeader.netTotal).toBe(first.netTotal);
      // The lines must add up to the net total that both the header and the list state.
      expect(total(transactionLines, ({ netTotal }) => netTotal)).toBe(first.netTotal);
    }
  });

  it('come to the same sums by status and by partner', async () => {
    const query = `companyId=${quayside}`;
    const summary = await get(`FinancialServiceManager/invoices/summary?${query}`);
    for (const type of ['ACCOUNTS_PAYABLE', 'ACCOUNTS_RECEIVABLE']) {
      const own = `${query}&type=${type}`;
      const invoices = await get(`TransactionServiceManager/invoices/list?${own}`);
      const partners = await get(`FinancialServiceManager/statements/summary?${own}`);
      // The summary covers both types in one answer, with lines by status, so each round picks its
      // own.
      const lines = summary.filter(({ itemType }: { itemType: string }) => itemType === type);
      const isOverdue = ({ itemStatus }: { itemStatus: string }) => itemStatus === 'OVERDUE';
      expect(total(lines, ({ numberOfItems }) => numberOfItems)).toBe(invoices.length);
      const due = total(invoices, ({ netTotal }) => netTotal);
      // Keeps the comparisons below from passing on empty lists.
      expect(due).toBeGreaterThan(0);
      expect(total(lines, ({ itemTotal }) => itemTotal)).toBe(due);
      expect(total(partners, ({ balanceDue }) => balanceDue)).toBe(due);
      // Overdue is a part of what is due, so the partners' overdue balances are checked against
      // the overdue lines alone.
      const overdue = total(lines.filter(isOverdue), ({ itemTotal }) => itemTotal);
      expect(total(partners, ({ balanceOverdue }) => balanceOverdue)).toBe(overdue);
    }
  });
});
