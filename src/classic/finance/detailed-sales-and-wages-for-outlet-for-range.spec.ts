/*
 * Checks the range service against a fake server that gives one fixed answer for outlet 5. The
 * answer is loaded before each test, so the tests read finished figures and only the one about
 * weeks sends further requests. Its odd entries matter: person 8 has no employee record, section 9
 * belongs to no department, and the second day has gross sales of 0.
 */
import { TestBed } from '@angular/core/testing';
import { ApiService } from '../../common/api.service';
import type { DatedShift, DetailedOutlet } from '../../common/sales/sales-range-records';
import { FakeServer, settled } from '../../testing/fake-server';
import { DetailedSalesAndWagesForOutletForRange } from './detailed-sales-and-wages-for-outlet-for-range';

/**
 * The insurance cost of 99 would show at once in a sum that took in more than costBase.
 */
const shift = (
  personId: string,
  rosterSectionId: string,
  costBase: number,
  shiftDate: string,
): DatedShift => ({
  personId,
  rosterSectionId,
  costBase,
  costNationalInsurance: 99,
  shiftDate,
  netDuration: { decimal: 4 },
});

const [monday, tuesday] = ['2017-03-06', '2017-03-07'];
const answer: DetailedOutlet = {
  dates: [monday, tuesday],
  startDate: monday,
  endDate: tuesday,
  defaultSalesDataType: 'GROSS',
  defaultRosterDataType: 'TOTAL_COST',
  employees: [{ id: '7', firstName: 'Ann' }],
  departments: [
    { id: 'k', rosterSections: [{ id: '1' }, { id: '2' }] },
    { id: 'f', rosterSections: [{ id: '3' }] },
  ],
  dateToShifts: {
    [monday]: [shift('7', '1', 0.1, monday), shift('8', '1', 0.2, monday)],
    [tuesday]: [shift('7', '1', 30, tuesday), shift('7', '9', 500, tuesday)],
  },
  dateToSales: { [monday]: { netSales: 1, grossSales: 3 }, [tuesday]: { grossSales: 0 } },
};

describe('DetailedSalesAndWagesForOutletForRange', () => {
  let server: FakeServer;
  let detail: DetailedSalesAndWagesForOutletForRange;

  beforeEach(async () => {
    server = new FakeServer().on('GET hrm/salesAndWages/detailedOutlet/5/', answer);
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    detail = TestBed.inject(DetailedSalesAndWagesForOutletForRange);
    // Waits for the answer, since the figures are computed from the loaded record.
    expect(await detail.loadRangeData('5', monday, tuesday)).toBe(true);
  });

  it('groups the shifts by section, also those of people without a record', () => {
    const [kitchen, floor] = detail.departments();
    const [line, pastry] = kitchen.rosterSections;
    // Four shifts come in, but the one in section 9 finds no department, which leaves 3.
    expect([detail.shiftCount(), kitchen.shiftCount, floor.shiftCount]).toEqual([3, 3, 0]);
    expect(line.employees).toEqual([{ id: '7', firstName: 'Ann' }]);
    expect(pastry.shifts).toEqual([]);
    expect(detail.getWagesInSection(line)).toBe(30.3);
    expect(detail.getWagesInSection(line, '7', monday)).toBe(0.1);
    // Three shifts of 4 hours each.
    expect(detail.getDurationInDepartment(kitchen)).toBe(12);
  });

  it('holds basic costs against sales of the outlet’s type', () => {
    expect([detail.getSales(), detail.getWagesTotal(monday)]).toEqual([3, 0.3]);
    expect(detail.getWagePercentTotal(monday)).toBeCloseTo(10);
    // Wages of 30 against sales of 0 read as 100 percent.
    expect(detail.getWagePercentTotal(tuesday)).toBe(100);
    // Gross sales of 3 over two shifts of 4 hours: 3 / 8.
    expect(detail.getSPLH(monday)).toBe(0.375);
    const idle = '2017-03-08';
    expect([detail.getWagePercentTotal(idle), detail.getWagePercent(idle)]).toEqual([0, 100]);
    expect(detail.getSPLH(idle)).toBe(0);
  });

  it('moves the range by whole weeks', async () => {
    detail.decrementWeek();
    // Follows without waiting, so it must count from the range that the first call has just set:
    // March 6, February 27, February 20.
    detail.decrementWeek();
    await settled();
    expect(server.requests.at(-1)?.query).toEqual({
      startDate: '2017-02-20',
      endDate: '2017-02-21',
    });
  });
});
