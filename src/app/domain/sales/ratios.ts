import { exact } from '../../core/format/amounts';

/** `cost` as a percentage of `sales`. Nothing costs 0 %, and without sales everything costs 100 %. */
export function getPercent(cost: number, sales: number): number {
  if (cost === 0) return 0;
  return sales === 0 ? 100 : (cost / sales) * 100;
}

/** Sales per labour hour. */
export function getSPLHByFigures(sales: number, hours: number): number {
  return hours === 0 ? 0 : sales / hours;
}

export interface Difference {
  difference: number;
  differencePercent: number;
}

export function getDifference(amount: number, comparison: number): Difference {
  if (comparison === 0) return { difference: amount, differencePercent: amount === 0 ? 0 : 100 };
  const difference = exact(amount - comparison);
  return { difference, differencePercent: (difference / comparison) * 100 };
}
