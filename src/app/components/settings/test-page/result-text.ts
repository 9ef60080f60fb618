import type { SqlRow } from '../../../../platform/ports';

/** A line with the names of the columns and one for each row; empty without rows. */
export function resultText(rows: readonly SqlRow[]): string {
  if (!rows.length) return '';
  const columns = Object.keys(rows[0]);
  const lines = [columns, ...rows.map((row) => columns.map((column) => String(row[column])))];
  return lines.map((cells) => cells.map((cell) => `|${cell}`).join('') + '\n').join('');
}
