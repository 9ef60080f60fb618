import type { SalesDay, SalesHour } from '../../../common/sales/sales-day-records';
import { comparisonOptions, DayComparison } from './day-comparison';
import { DayFigures } from './day-figures';
import { getDifference } from './ratios';

const [trend, previousWeek] = comparisonOptions;

const dayOf = (date: string, sales: number, hours: SalesHour[]): SalesDay => ({
  company: { id: '1', name: 'Quay' },
  date,
  defaultRosterDataType: 'BASE_COST',
  sales: { netSales: sales },
  forecastSales: { netSales: 90 },
  durationWorked: 10,
  hours,
});
const hourOf = (hour: number, netSales: number, more: Partial<SalesHour> = {}): SalesHour => ({
  hour,
  sales: { netSales },
  wages: { dataTypes: { BASE_COST: netSales / 4 } },
  durationWorked: 2,
  forecastSales: { netSales: 30 },
  ...more,
});

const today = dayOf('2026-03-12', 60, [
  hourOf(11, 60),
  hourOf(12, 0, { inProgress: true }),
  hourOf(13, 0, { futureHour: true }),
]);
const figures = new DayFigures(today);

it.each([
  [120, 100, 20, 20],
  [80, 100, -20, -20],
  [50, 0, 50, 100],
  [0, 0, 0, 0],
  [0.3, 0.1, 0.2, 200],
])('the difference of %d from %d is %d, or %d per cent', (amount, other, difference, percent) => {
  const answer = getDifference(amount, other);
  expect(answer.difference).toBe(difference);
  expect(answer.differencePercent).toBeCloseTo(percent);
});

describe('a day that still runs', () => {
  it('is held against the hours of the other day that have begun here', () => {
    const lastWeek = dayOf('2026-03-05', 400, [hourOf(13, 300), hourOf(11, 40.1), hourOf(12, 0.2)]);
    const comparison = new DayComparison(figures, previousWeek, lastWeek);
    expect(comparison.getComparisonSales()).toBe(400);
    expect(comparison.getDayComparisonSales()).toBe(40.3);
    expect(comparison.getDayComparisonWages()).toBe(10.075);
    expect(comparison.getDayComparisonSalesDifference().difference).toBe(19.7);
    expect(comparison.getComparisonSales(hourOf(15, 1))).toBe(0);
    expect(comparison.getComparisonSPLH()).toBe(40);
    expect(comparison.getComparisonWagesDifference(today.hours![0]).difference).toBe(4.975);
    expect(comparison.getComparisonDate()).toBe('2026-03-05');
  });

  it('has a forecast of its sales, but not of its wages', () => {
    const comparison = new DayComparison(figures, trend);
    expect(comparison.getDayComparisonSales()).toBe(60);
    expect(comparison.getDayComparisonWages()).toBe(0);
    expect(comparison.getComparisonSalesDifference(today).differencePercent).toBeCloseTo(-33.33);
    expect(comparison.getComparisonSPLH(today.hours![0])).toBe(15);
    expect(comparison.getComparisonDate()).toBeNull();
  });
});
