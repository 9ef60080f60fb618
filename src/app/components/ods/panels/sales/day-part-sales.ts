import type { DayPartRow } from '../../../../../common/sales/sales-report-records';
import { exact } from '../../../../core/format/amounts';

/** The sales of a day by the names of its parts, in their order. */
export function getDayPartSales(
  categories: readonly DayPartRow[],
  useNet: boolean,
): Map<string, number> {
  // A category lacks the parts in which it was not sold: the one with the most tells their order.
  const longestFirst = categories
    .map(({ parts }) => parts ?? [])
    .sort((a, b) => b.length - a.length);
  const sales = new Map<string, number>();
  for (const { description, net, gross } of longestFirst.flat()) {
    const amount = (useNet ? net : gross) ?? 0;
    const name = description ?? '';
    sales.set(name, exact((sales.get(name) ?? 0) + amount));
  }
  return sales;
}
