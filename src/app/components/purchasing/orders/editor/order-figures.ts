import { exact } from '../../../../core/format/amounts';
import type { LineChanges, OrderLine } from './order-records';

export function netAmount({
  quantityOrdered,
  unitCostPrice,
}: Pick<OrderLine, 'quantityOrdered' | 'unitCostPrice'>): number {
  return exact(quantityOrdered * unitCostPrice);
}

/**
 * A line ordered by the pack, or again by the whole case. What a stock unit costs stays the same. A unit whose text does
 * not tell its size, such as "Box", stays as it is.
 */
export function splitCase(line: OrderLine, byPack: boolean): LineChanges {
  const unitText = line.transactionUnitDescription ?? '';
  if (byPack && !/^\d/.test(unitText)) return { salesMode: true };
  const packSize = line.packSize || 1;
  const caseSize = line.caseSize || 1;
  const wholeCase = caseSize * packSize;
  const [size, sizeBefore] = byPack ? [packSize, wholeCase] : [wholeCase, packSize];
  const unitCost = line.unitCostPrice / (line.stockUnitsPerTransactionUnit || sizeBefore);
  const unitCostPrice = Number((unitCost * size).toFixed(4));
  const pack = `${packSize === 1 ? '' : `${packSize} x `}${line.uomString ?? ''}`;
  return {
    salesMode: byPack,
    transactionUnitDescription: byPack ? pack : `${caseSize} x ${pack}`,
    stockUnitsPerTransactionUnit: size,
    unitCostPrice,
    netAmount: netAmount({ ...line, unitCostPrice }),
  };
}

/** The text of a quantity after a key of the keypad: a digit, "." or "erase". */
export function typedQuantity(text: string, key: string): string {
  if (key === 'erase') return '';
  if (key !== '.') return text + key;
  return text.includes('.') ? text : `${text || 0}.`;
}
