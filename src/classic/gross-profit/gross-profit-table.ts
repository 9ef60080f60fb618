import type { ChartFigures } from '../../app/core/widgets/chart/chart-figures';

/** A header, then a row for each period: its name, the revenue, and the actual and theoretical gross profit in percent. */
export type GrossProfitTable = readonly (readonly (string | number)[])[];

/** Stands in while there is no other one. */
export const NO_PERIODS: GrossProfitTable = [
  ['Period', 'Revenue', 'Actual GP %', 'Theoretical GP %'],
  [' ', 0, 0, 0],
];

export function grossProfitFigures(
  [header, ...periods]: GrossProfitTable,
  outlets = 'All Allowed',
): ChartFigures {
  return {
    type: 'columns',
    title: `Gross Profit - Actual vs Theoretical (${outlets})`,
    labels: periods.map(([period]) => String(period)),
    series: header.slice(1).map((name, place) => ({
      name: String(name),
      values: periods.map((row) => Number(row[place + 1])),
      ...(place > 0 && { line: true, right: true }),
    })),
    axisTitles: { left: 'Net Sales', right: 'GP %' },
  };
}
