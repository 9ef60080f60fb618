/*
 * Turns the CSV of sample sales into chart figures, as a pie by category or as bars by weekday.
 * The rows are parsed first; each summary then picks its labels and a way to get from a row to its
 * label, and one shared helper adds up the rows under each label.
 */
import { parse } from 'papaparse';
import { totalOf } from '../../../app/core/format/amounts';
import { localDay } from '../../../app/core/format/local-day';
import type { ChartFigures } from '../../../app/core/widgets/chart/chart-figures';

/** A row of the sample file: what was sold of a product on one day. */
interface SaleRow {
  /** "yyyy-MM-dd" */
  date: string;
  category: string;
  /**
   * Still text after parsing; it becomes a number only when it is added up, and empty text then
   * counts as 0.
   */
  netTotal: string;
}

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

export function readSales(csv: string): SaleRow[] {
  return parse<SaleRow>(csv, { header: true, skipEmptyLines: true }).data;
}

export function salesByCategory(rows: readonly SaleRow[]): ChartFigures {
  // A set keeps the order in which the categories first appear, so the labels follow the rows.
  const categories = [...new Set(rows.map(({ category }) => category))];
  return figures('pie', rows, categories, ({ category }) => category);
}

/** The days on which something was sold, Sunday first. */
export function salesByWeekday(rows: readonly SaleRow[]): ChartFigures {
  const weekdays = WEEKDAYS.filter((weekday) => rows.some((row) => weekdayOf(row) === weekday));
  return figures('bars', rows, weekdays, weekdayOf);
}

function weekdayOf({ date }: SaleRow): string {
  // getDay() gives 0 for Sunday, so WEEKDAYS has to start with it.
  return WEEKDAYS[localDay(date.split('-')).getDay()];
}

function figures(
  type: ChartFigures['type'],
  rows: readonly SaleRow[],
  labels: string[],
  labelOf: (row: SaleRow) => string,
): ChartFigures {
  const values = labels.map((label) =>
    totalOf(rows.filter((row) => labelOf(row) === label).map(({ netTotal }) => Number(netTotal))),
  );
  return { type, labels, series: [{ name: 'Sales', values }] };
}
