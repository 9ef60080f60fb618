/*
 * Computes what a line costs and what a document adds up to, with `exact` applied to each result.
 */
import { exact } from '../../../../core/format/amounts';
import { type DocumentLine, isTaxLine } from './document-records';
import type { DocumentType } from './document-types';

/** What the quantity that the document books of a line costs. */
export function netAmount(
  line: Pick<DocumentLine, 'quantityIn' | 'quantityOut' | 'unitCostPrice'>,
  { quantity }: DocumentType,
): number {
  // The document type names the field to count: with 'quantityOut', 3 at 2.5 gives 7.5. A missing
  // quantity or price counts as 0.
  return exact((line[quantity] ?? 0) * (line.unitCostPrice ?? 0));
}

export function totalsOf(lines: readonly DocumentLine[]): { netTotal: number; taxTotal: number } {
  const sum = (amounts: readonly (number | null | undefined)[]) =>
    exact(amounts.reduce<number>((total, amount) => total + (amount ?? 0), 0));
  return {
    netTotal: sum(lines.map((line) => line.netAmount)),
    taxTotal: sum(lines.filter(isTaxLine).map((line) => line.taxAmount)),
  };
}
