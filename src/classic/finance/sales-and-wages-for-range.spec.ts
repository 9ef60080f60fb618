/*
 * Tests the week and range figures through the real services on a fake server. The outlets are
 * built so that a wage share, a filter or a sum can be told from its result, and the last test
 * checks which requests are sent when weeks are loaded, stepped through and overtaken.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../common/api.service';
import type { OutletOverview, OutletsOverview } from '../../common/sales/sales-range-records';
import { FakeServer, later, type SentRequest, settled } from '../../testing/fake-server';
import { SalesAndWagesForRange } from './sales-and-wages-for-range';

const DAY = '2017-03-10';

/**
 * The sales of the range are seven times those of the day while the wages are the same, so a total
 * shows which of the two it was taken from.
 */
function outlet(name: string, netSales: number, wages: number): OutletOverview {
  const wageFigures = { dataTypes: { BASE_COST: wages } };
  return {
    company: { id: name, name },
    sales: { [DAY]: { netSales } },
    wageCosts: { [DAY]: wageFigures },
    totalSales: { netSales: netSales * 7 },
    totalWages: wageFigures,
    budget: { [DAY]: { wages: 300, netSales: 1000 } },
    defaultWagePercentAlert: 40,
    defaultWagePercentWarn: 20,
  };
}

describe('SalesAndWagesForRange', () => {
  let server: FakeServer;
  let range: SalesAndWagesForRange;
  let companies: OutletOverview[];
  const answer = (endDate: string): OutletsOverview => ({
    dates: [DAY],
    startDate: '2017-03-06',
    endDate,
    defaultRosterDataType: 'BASE_COST',
    companies,
  });
  const asked = () => server.requests.map(({ query }) => query);

  beforeEach(() => {
    companies = [outlet('Main Bar', 0.1, 20), outlet('BARN', 0.2, 0), outlet('Cafe', 5, 5)];
    // The week is answered by a function, so it sees the outlets that a test sets afterwards and
    // ends on the day that was asked for. The range answer is built here, once.
    server = new FakeServer()
      .on('GET hrm/salesAndWages/weekOverview', ({ query }: SentRequest) =>
        answer(query['date'] ?? '2017-03-12'),
      )
      .on('GET hrm/salesAndWages/rangeOverview', answer('2017-03-12'));
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    range = TestBed.inject(SalesAndWagesForRange);
  });

  // A budget of 300 on 1000 is 30 per cent, so the alert starts at 30 and the warning at 25. The
  // wages come to 31, 27 and 24 per cent of sales, one for each status.
  it.each([
    [1000, 310, 'ALERT'],
    [1000, 270, 'WARN'],
    [1000, 240, 'OK'],
    [0, 50, 'NO_SALES'],
  ])('holds sales of %d with wages of %d against the budget: %s', async (sales, wages, status) => {
    companies = [outlet('Bar', sales, wages)];
    await range.loadWeekData();
    const [bar] = range.salesAndWagesData.record()!.companies;
    expect(range.getWagePercentStatus(bar, DAY)).toBe(status);
  });

  it('falls back on the outlet’s own limits without a budget', () => {
    // Budgeted wages of 0 count as no budget at all.
    const bar = { ...outlet('Bar', 1000, 1), budget: { [DAY]: { wages: 0, netSales: 1000 } } };
    expect(range.getWagePercentAlertValue(bar, DAY)).toBe(40);
    expect(range.getWagePercentWarnValue(bar, DAY)).toBe(20);
  });

  // "bar" ignores case and finds Main Bar and BARN. "main (" is no valid pattern, so it is
  // searched for as plain text and finds nothing. "b.*n$" works as a pattern and leaves BARN
  // alone.
  it.each([
    ['bar', 0.3, 20],
    ['', 5.3, 25],
    ['main (', 0, 0],
    ['b.*n$', 0.2, 0],
  ])('adds up the outlets that pass the filter "%s"', async (filter, sales, wages) => {
    await range.loadWeekData();
    range.companyNameFilter.set(filter);
    expect([range.getTotalSales(DAY), range.getTotalWages()]).toEqual([sales, wages]);
    const percent = wages && sales ? expect.closeTo((wages / sales) * 100) : 0;
    expect(range.getTotalSalesVsWagePercent(DAY)).toEqual(percent);
  });

  it('loads a week once, and steps on from the one that was asked for last', async () => {
    await range.loadWeekData();
    // This week is already there, so no second request follows.
    await range.loadWeekData('2017-03-12');
    expect(asked()).toEqual([{}]);
    const slow = later();
    server.on('GET hrm/salesAndWages/weekOverview', slow.promise);
    range.incrementWeek();
    // The old week is gone at once, not only when the new one answers.
    expect(range.salesAndWagesData.record()).toBeNull();
    server.on('GET hrm/salesAndWages/weekOverview', answer('2017-03-26'));
    // The first step has not been answered yet, so this one can only reach 26 March by starting
    // from the day asked for, 19 March.
    range.incrementWeek();
    await settled();
    // The overtaken answer comes last and must not replace the newer week.
    slow.resolve(answer('2017-03-19'));
    await settled();
    expect(asked().slice(1)).toEqual([{ date: '2017-03-19' }, { date: '2017-03-26' }]);
    expect(range.endDate()).toBe('2017-03-26');

    await range.loadRangeData('2017-03-01', '2017-03-12');
    // The range ended on the same day, yet a week has to be loaded again after it. That makes five
    // calls: three weeks, the range and this one.
    await range.loadWeekData('2017-03-12');
    expect(server.calls).toHaveLength(5);
  });
});
