import type { DayPartRow } from '../../../../../common/sales/sales-report-records';
import { exact } from '../../../../core/format/amounts';

/** The sales of a day by the names of its parts, in their order. */
export function getDayPartSales(
  categories: readonly DayPartRow[],
  useNet: boolean,
): Map<string, number> {
  // A category lacks the parts in which it was not sold: the one with the most tells their order.
  const longestFirst = categories.toSorted((a, b) => b.parts.length - a.parts.length);
  const sales = new Map<string, number>();
  for (const { description, net, gross } of longestFirst.flatMap(({ parts }) => parts)) {
    const amount = (useNet ? net : gross) ?? 0;
    sales.set(description, exact((sales.get(description) ?? 0) + amount));
  }
  return sales;
}
