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
    columns: names.map((name, column) =>
      row.parts?.find(({ description, hours }) =>
        description ? description === name : hours === DAY_PART_HOURS[column],
      ),
    ),
  }));
}

function columnNames(rows: readonly DayPartRow[]): (string | undefined)[] {
  // A part that lacks its name says nothing about those of other rows.
  const named = rows.map(({ parts }) =>
    (parts ?? []).flatMap(({ description, hours }) => (description ? { description, hours } : [])),
  );
  const parts = named.flat();
  const byHours = DAY_PART_HOURS.map(
    (hours) => parts.find((part) => part.hours === hours)?.description,
  );
  // Where an outlet divides its day otherwise, some of its parts would have no column.
  const isWhole = byHours.every((name) => name !== undefined);
  if (isWhole || parts.every(({ hours }) => DAY_PART_HOURS.includes(hours ?? ''))) return byHours;
  const [longest] = named.sort((a, b) => b.length - a.length);
  return DAY_PART_HOURS.map((_, column) => longest?.[column]?.description);
}

export function withoutTax({ gross, tax }: DayPartSales): number {
  return totalOf([gross, -(tax ?? 0)]);
}

/** Over every part of the day, also those without a column. */
export function getTotal(parts: readonly DayPartSales[] | null | undefined): number {
  return totalOf((parts ?? []).map(withoutTax));
}
