import type { DayPartRow, DayPartSales } from '../../../../common/sales/sales-report-records';
import { totalOf } from '../../../core/format/amounts';

/** The hours of the day parts, which head their columns. */
export const DAY_PART_HOURS = ['5-12', '12-16', '16-4'];

/**
 * The parts of each row by column. A row lacks those in which nothing was sold: where the parts tell their hours they
 * stand under them, else the row with the most parts says which part has which column.
 */
export function inColumns<T extends DayPartRow>(
  rows: readonly T[],
): { row: T; columns: (DayPartSales | undefined)[] }[] {
  const names = columnNames(rows);
  return rows.map((row) => ({
    row,
    columns: names.map((name) => row.parts.find(({ description }) => description === name)),
  }));
}

function columnNames(rows: readonly DayPartRow[]): (string | undefined)[] {
  const parts = rows.flatMap((row) => row.parts);
  const byHours = DAY_PART_HOURS.map(
    (hours) => parts.find((part) => part.hours === hours)?.description,
  );
  // Where an outlet divides its day otherwise, some of its parts would have no column.
  const isWhole = byHours.every((name) => name !== undefined);
  if (isWhole || parts.every(({ hours }) => DAY_PART_HOURS.includes(hours ?? ''))) return byHours;
  const [longest] = rows.toSorted((a, b) => b.parts.length - a.parts.length);
  return DAY_PART_HOURS.map((_, column) => longest?.parts[column]?.description);
}

export function withoutTax({ gross, tax }: DayPartSales): number {
  return totalOf([gross, -(tax ?? 0)]);
}

/** Over every part of the day, also those without a column. */
export function getTotal(parts: readonly DayPartSales[]): number {
  return totalOf(parts.map(withoutTax));
}
