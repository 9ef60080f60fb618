import { numberIn } from '../../../../core/database/rows';
import type { ProductTotals } from '../../../../domain/inventory/stock-take-lines';
import type { StockTakeLine } from '../../../../domain/inventory/stock-take-tables';

export type FieldKind = 'case' | 'pack' | 'unit';

/** A line as it is listed: of one location, or a product's totals. */
export type ListedLine = StockTakeLine | ProductTotals;

/** The column that a field fills. */
export const QUANTITY = {
  case: 'caseCountQuantity',
  pack: 'packCountQuantity',
  unit: 'unitCountQuantity',
} as const satisfies Record<FieldKind, keyof ListedLine>;

type Quantities = Partial<Record<(typeof QUANTITY)[FieldKind], string | number | null>>;

/** A line is counted when it has any quantity; 0 is one. */
export function isCounted(line: Quantities): boolean {
  return Object.values(QUANTITY).some((quantity) => (line[quantity] ?? '') !== '');
}

export interface Field {
  line: ListedLine;
  kind: FieldKind;
}

/** Whether the line shows a field for cases: an item that comes one to a case needs none. */
export function displayCaseField(line: ListedLine): boolean {
  return isMoreThanOne(line.caseCountQuantity) || isMoreThanOne(line.caseCountSize);
}

function displayPackField(line: ListedLine): boolean {
  return isMoreThanOne(line.packCountQuantity) || isMoreThanOne(line.packCountSize);
}

function isMoreThanOne(value: string | number | null): boolean {
  return (numberIn(value) ?? 0) > 1;
}

/** The field behind the one given; itself at the end of the list. */
export function nextField(lines: readonly ListedLine[], field: Field): Field {
  return neighbour(lines, field, 1);
}

/** The field in front of the one given; itself at the start of the list. */
export function previousField(lines: readonly ListedLine[], field: Field): Field {
  return neighbour(lines, field, -1);
}

function neighbour(lines: readonly ListedLine[], field: Field, step: 1 | -1): Field {
  const kinds = fieldsOf(field.line);
  const kind = kinds[kinds.indexOf(field.kind) + step];
  if (kind) return { line: field.line, kind };
  const position = lines.findIndex(({ id }) => id === field.line.id);
  const line = position < 0 ? undefined : lines[position + step];
  return line ? { line, kind: fieldsOf(line).at(step > 0 ? 0 : -1)! } : field;
}

/** The fields that a line shows, in their order. */
export function fieldsOf(line: ListedLine): FieldKind[] {
  const fields: FieldKind[] = ['unit'];
  if (displayPackField(line)) fields.unshift('pack');
  if (displayCaseField(line)) fields.unshift('case');
  return fields;
}
