import type { SalesDay, SalesHour, WorkedShift } from '../../../common/sales/sales-day-records';
import { DayFigures } from './day-figures';
import { getPercent } from './ratios';

const day = (more: Partial<SalesDay> = {}): SalesDay => ({
  company: { id: '1', name: 'Quay' },
  date: '2026-03-05',
  defaultSalesDataType: 'NET',
  defaultRosterDataType: 'BASE_COST',
  ...more,
});
const hour = (netSales: number, wages: number, more: Partial<SalesHour> = {}): SalesHour => ({
  hour: 12,
  sales: { netSales },
  wages: { dataTypes: { BASE_COST: wages } },
  ...more,
});
const shift = (personId: string, hours: number, more: Partial<WorkedShift> = {}): WorkedShift => ({
  personId,
  grossDuration: { hours, minutes: 0 },
  ...more,
});

describe('the figures of a day', () => {
  it.each([
    ['sales below a penny', 0.005, 0, 100],
    ['nothing at all', 0, 0, 0],
    ['wages without sales', 0, 25, 100],
    ['both', 200, 50, 25],
    ['more refunded than sold', -200, 50, -25],
  ])('tell wages as a percentage: %s', (_, sales, wages, percent) => {
    expect(new DayFigures(day()).getWagePercent(hour(sales, wages))).toBe(percent);
  });

  it('hold the wages of an hour to come against its forecast, its labour hours against nothing yet', () => {
    const future = hour(0, 30, {
      futureHour: true,
      forecastSales: { netSales: 100 },
      durationWorked: 3,
    });
    const figures = new DayFigures(day());
    expect([figures.getWagePercent(future), figures.getSPLH(future)]).toEqual([30, 0]);
  });

  it.each([
    ['NET', 100.1],
    ['GROSS', 120],
    ['NET_PLUS_AJDUSTMENTS', 95.3],
    ['ELSE', 100.1],
    [null, 100.1],
  ])('read sales by the outlet’s type %s', (defaultSalesDataType, expected) => {
    const sales = { netSales: 100.1, grossSales: 120, salesAdjustments: -4.8, transactionCount: 8 };
    const figures = new DayFigures(day({ defaultSalesDataType, sales }));
    expect(figures.getSales(figures.day)).toBe(expected);
    expect(figures.getSales(sales)).toBe(expected);
    expect(figures.getTicketAverage()).toBe(expected / 8);
  });

  it.each([
    ['BASE_COST', 100],
    ['BASE_WITH_NATIONAL_INSURANCE', 110],
    ['BASE_WITH_HOLIDAY_ACCRUAL', 112],
    ['TOTAL_COST', 123],
    ['BASIC_COST', 85],
    ['ELSE', 110],
    // Also before any shift's cost is read.
    [null, 110],
  ])('read wages by the outlet’s type %s', (defaultRosterDataType, expected) => {
    const worked = shift('7', 8, {
      hiddenShift: true,
      costBase: 100,
      costNationalInsurance: 10,
      costHolidayAccrual: 12,
      costHolidayAccrualNationalInsurance: 1,
      costOT: 10,
      costDT: 5,
    });
    const type = defaultRosterDataType ?? 'BASE_WITH_NATIONAL_INSURANCE';
    const wages = { dataTypes: { [type]: expected, OTHER: 1 } };
    const figures = new DayFigures(day({ defaultRosterDataType, wages, shifts: [worked] }));
    expect(figures.getWages(figures.day)).toBe(expected);
    expect(figures.getShiftCost(worked)).toBe(expected);
    expect(figures.getOverheadWages()).toBe(expected);
    expect(figures.getPercentOfTotalWages(expected / 4)).toBe(25);
  });

  it('count people who worked, not shifts', () => {
    const shifts = [
      shift('7', 4),
      shift('7', 2),
      shift('8', 0, { grossDuration: { hours: 0, minutes: 15 } }),
      shift('9', 0),
      shift('10', 5, { hiddenShift: true }),
      shift('11', 5, { grossDuration: { hours: 5 } }),
    ];
    expect(new DayFigures(day({ shifts })).countStaff()).toBe(2);
    expect(new DayFigures(day({ shifts: null })).countStaff()).toBe(0);
  });

  it('are 0 where the record has none', () => {
    const figures = new DayFigures(day());
    const bare: SalesHour = { hour: 9 };
    expect([
      figures.getSales(bare),
      figures.getWages(bare),
      figures.getSPLH(bare),
      figures.getTicketAverage(bare),
      figures.getWagesOverhead(),
      figures.getPercentOfTotalWages(5),
    ]).toEqual([0, 0, 0, 0, 0, 0]);
  });
});

it('gives a percentage of sales, also without any', () => {
  expect([getPercent(0, 0), getPercent(10, 0), getPercent(10, 40)]).toEqual([0, 100, 25]);
});
