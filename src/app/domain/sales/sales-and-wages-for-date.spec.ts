/*
 * Tests how one store holds an outlet's day while loads finish, fail, overtake each other or are
 * cleared. Each test gets a fresh store and a fake server that answers by method and path; an
 * answer set later for the same path replaces the former one. Promises held back by later() let a
 * test look at the state between request and answer.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../../common/api.service';
import { DefaultHeaders } from '../../../common/http/default-headers';
import { FakeServer, later, settled, status } from '../../../testing/fake-server';
import { SalesAndWagesForDate } from './sales-and-wages-for-date';

const dayOf = (id: number, netSales: number) => ({
  company: { id, name: `Outlet ${id}` },
  sales: { netSales },
  hours: [{ hour: 12, sales: { netSales } }],
});

describe('SalesAndWagesForDate', () => {
  let server: FakeServer;
  let sales: SalesAndWagesForDate;
  const today = 'GET hrm/salesAndWages/1/2026-03-12';
  const yesterday = 'GET hrm/salesAndWages/1/2026-03-11';
  // Undefined as long as no day is loaded.
  const netSales = () => sales.figures()?.getSales(sales.figures()!.day);

  beforeEach(() => {
    server = new FakeServer()
      .on(today, dayOf(1, 100))
      .on(`${today}/prevWeek`, dayOf(1, 80))
      .on(`${today}/prevYear`, dayOf(1, 50))
      .on('GET hrm/rosterEditor/departmentSectionMap/1', []);
    TestBed.configureTestingModule({ providers: [server.provider, SalesAndWagesForDate] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    sales = TestBed.inject(SalesAndWagesForDate);
  });

  it('knows a day with its comparisons and departments, each for itself', async () => {
    server.on(`${today}/prevWeek`, status(500));
    expect([sales.figures(), sales.comparison()]).toEqual([null, null]);
    expect(await sales.loadData('1', '2026-03-12')).toBe('loaded');
    // loadData waits for the day alone, so the comparisons and departments may still be on their
    // way.
    await settled();
    expect(netSales()).toBe(100);
    expect(sales.departmentSummaries()).toEqual([]);
    expect([sales.comparison(), sales.comparisonDay()?.failed()]).toEqual([null, true]);

    sales.nextComparison(sales.comparisonOptions[2]);
    expect(sales.comparison()?.getDayComparisonSales()).toBe(50);
    // The forecast needs no other day, so the failed week does not matter here. The day has no
    // forecast sales, hence 0.
    sales.nextComparison(sales.comparisonOptions[0]);
    expect(sales.comparison()?.getDayComparisonSales()).toBe(0);
    // From place 0 the step back asks for at(-1), which is the last option.
    sales.prevComparison();
    expect(sales.comparisonType().code).toBe('PREV_YEAR');
  });

  it('shows nothing of the former day once another one is asked for, however late its answers', async () => {
    const slow = later();
    server.on(today, slow.promise).on(`${today}/prevWeek`, slow.promise);
    server.on('GET salesReporting/epos/transactions', ({ query }: { query: object }) => [query]);
    // Not awaited, as its answer is held back. The outlet and date are set before the first
    // answer, and loadChecksData relies on them.
    const overtaken = sales.loadData('1', '2026-03-12');
    await sales.loadChecksData();
    expect(sales.checksData.entries()).toMatchObject([{ startDate: '2026-03-12' }]);

    server.on(yesterday, dayOf(1, 70));
    expect(await sales.loadData('1', '2026-03-11')).toBe('loaded');
    expect(sales.checksData.entries()).toBeNull();
    slow.resolve(dayOf(1, 100));
    expect(await overtaken).toBe('overtaken');
    // The late 100 must not replace the 70, nor may the former day's previous week turn up under
    // the new date.
    expect([netSales(), sales.previousWeekData.record()]).toEqual([70, null]);

    expect(await sales.loadData('2', '2026-03-11')).toBe('failed');
    // The day and departments of outlet 1 go even though the new load brings nothing to take their
    // place.
    expect([netSales(), sales.departments.entries()]).toEqual([undefined, null]);
    expect(sales.salesAndWagesForDate.failed()).toBe(true);
  });

  it('empties a check while another one loads, and after it has failed', async () => {
    const check = (checkNumber: number) => ({ posReadId: '7', checkNumber });
    server.on('GET salesReporting/epos/transaction', { header: { checkNumber: 1 } });
    await sales.loadCheckDetail(check(1));
    expect(sales.checkDetail.record()?.header.checkNumber).toBe(1);
    server.on('GET salesReporting/epos/transaction', status(500));
    const next = sales.loadCheckDetail(check(2));
    expect([sales.checkDetail.record(), sales.checkDetail.loading()]).toEqual([null, true]);
    // False, because the check that failed is still the one wanted.
    expect(await next).toBe(false);
    expect(sales.check()?.checkNumber).toBe(2);
  });

  it('reads the figures by another type until the day is loaded again', async () => {
    await sales.loadData('1', '2026-03-12');
    sales.updateSalesDataType('GROSS');
    // The day has no gross sales. Loading it again brings a new record, from which the types are
    // derived afresh, so the choice of "GROSS" is lost.
    expect(netSales()).toBe(0);
    await sales.loadData('1', '2026-03-12');
    expect(netSales()).toBe(100);
  });

  it('takes a summary from memory, but not what a live screen shows', async () => {
    for (const _ of [1, 2]) await sales.loadDataForODS('1', '2026-03-12');
    // The second call is answered from memory. loadData asks with the cache off, so the server
    // sees this day twice in all.
    expect(server.calls).toEqual([today]);
    await sales.loadData('1', '2026-03-12');
    expect(server.calls.filter((call) => call === today)).toHaveLength(2);
  });

  it('shows the next person nothing, also of what is on its way', async () => {
    await sales.loadData('1', '2026-03-12');
    const slow = later();
    server.on('GET salesReporting/salesSummary/1/2026-03-12', slow.promise);
    const summary = sales.loadCheckSummary();
    TestBed.inject(DefaultHeaders).set('velmic-login-token', 'ben');
    slow.resolve({ checkCount: 9 });
    // The change of login clears the store, so this answer is no longer wanted; that counts as
    // true, not as a failure.
    expect(await summary).toBe(true);
    expect([sales.figures(), sales.companyId(), sales.checkSummary.record()]).toEqual([
      null,
      null,
      null,
    ]);
  });

  it('shows no cents where there is no room for them', () => {
    const decimals = (width: number) => {
      vi.spyOn(window, 'innerWidth', 'get').mockReturnValue(width);
      window.dispatchEvent(new Event('resize'));
      return [sales.decimalPlaces(), sales.wpDecimalPlaces()];
    };
    // The limit is 1400 itself: one pixel below it, amounts lose both decimals and wage
    // percentages lose one.
    expect([decimals(1399), decimals(1400)]).toEqual([
      [0, 1],
      [2, 2],
    ]);
    vi.restoreAllMocks();
  });
});
