import type { DayComparison } from '../../../../domain/sales/day-comparison';
import type { DayFigures } from '../../../../domain/sales/day-figures';
import { getDifference, getPercent } from '../../../../domain/sales/ratios';

export type DayTotals = ReturnType<typeof dayTotals>;

export function dayTotals(figures: DayFigures) {
  const { day } = figures;
  return {
    sales: figures.getSales(day),
    wages: figures.getWages(day),
    labourPercent: figures.getWagePercent(day),
    splh: figures.getSPLH(day),
    staff: figures.countStaff(),
    rosterStatus: day.rosterStatus,
  };
}

/** What stands against the totals, and how far they are from it. A forecast has no `labour`. */
export function comparedTotals(totals: DayTotals, comparison: DayComparison) {
  const sales = comparison.getDayComparisonSales();
  const wages = comparison.getDayComparisonWages();
  const percent = getPercent(wages, sales);
  return {
    sales,
    salesChange: comparison.getDayComparisonSalesDifference(),
    labour: comparison.option.supportsWages
      ? {
          wages,
          wagesChange: getDifference(totals.wages, wages),
          percent,
          percentChange: getDifference(totals.labourPercent, percent).difference,
        }
      : null,
  };
}
