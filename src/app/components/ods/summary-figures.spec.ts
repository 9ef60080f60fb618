import type { DailySummary } from '../../../common/ods/daily-summary-records';
import {
  getPercent,
  overNetSalesODSField,
  percentOfGrossSales,
  percentOfNetSales,
  totalODSField,
  totalODSSalesUSStyle,
  totalSalesBeforeDiscounts,
  totalSalesUSStyle,
} from './summary-figures';

const day: DailySummary = {
  id: '1',
  salesGrossTotal: 100,
  salesNetTotal: 80,
  modificationDiscounts: 5,
  modificationPromos: 2,
};

it('adds to the sales what was taken off them', () => {
  expect([totalSalesBeforeDiscounts(day), totalSalesUSStyle(day)]).toEqual([107, 87]);
  expect([totalSalesBeforeDiscounts({}), totalSalesUSStyle({})]).toEqual([NaN, NaN]);
});

it.each([
  [25, 200, 12.5],
  [25, 0, 0],
  [0, 200, 0],
  [undefined, 200, 0],
  [25, undefined, NaN],
])('%s of sales of %s is %d %%', (value, sales, percent) => {
  expect(percentOfNetSales(value, { salesNetTotal: sales })).toBe(percent);
  expect(percentOfGrossSales(value, { salesGrossTotal: sales })).toBe(percent);
});

it('adds up several summaries, but nothing without an id', () => {
  const days = [day, { ...day, salesNetTotal: 0.1, labourWageTotal: 8 }, { ...day, id: null }];
  expect(totalODSField(days, 'salesNetTotal')).toBe(80.1);
  expect(totalODSSalesUSStyle(days)).toBe(94.1);
  expect(overNetSalesODSField(days, 'labourWageTotal')).toBeCloseTo(80.1 / 8);
  expect(overNetSalesODSField(days, 'wasteTotal')).toBe(0);
  expect(overNetSalesODSField([{ id: '1', labourWageTotal: 8 }], 'labourWageTotal')).toBe(8);
  expect([getPercent(5, 0), getPercent(5, 20)]).toEqual([0, 25]);
});
