/*
 * Turns stock products into transaction lines and works out what a line costs. A line begins in
 * emptyOrderLine with nothing ordered; callers add ids and quantities, and reckonedLine then gives
 * back a copy with amounts and the delivered flag. No function here changes the product or line
 * that it is given.
 */
import type { TransactionLine } from '../../../src/common/transactions/transaction-records';
import { limitOf } from '../haccp-limits';
import type { ProductRecord, Stock } from '../stock';
import type { SupplierRecord } from './suppliers';

const chilled = ['Fish', 'Shellfish', 'Meat', 'Poultry', 'Dairy & Eggs', 'Cheese & Deli'];
const frozen = ['Frozen', 'Ice Cream & Desserts'];
const weighed = ['Fish', 'Shellfish', 'Meat', 'Poultry'];
const taxed = [
  ...['Soft Drinks', 'Bottled Beer & Cider', 'Draught', 'Spirits', 'Cleaning', 'Disposables'],
  ...['White & Rosé Wine', 'Red Wine', 'Sparkling & Dessert Wine'],
];

export function productsOfSupplier(
  { products }: Stock,
  { name, corporateId }: SupplierRecord,
): ProductRecord[] {
  // The name alone is not enough, as two corporates may buy from suppliers of the same name. The
  // order of the stock's map is kept, and the samples pick products by their place in it.
  return [...products.values()].filter(
    (product) => product.supplier === name && product.corporateId === corporateId,
  );
}

/** Of which nothing is ordered yet: by the case, where there are cases. */
export function emptyOrderLine(product: ProductRecord, outletId: string): TransactionLine {
  const packSize = product.packSize;
  // The product's case is counted in stock units, the line's in packs: 12 with packs of 6 gives 2
  // packs and 12 units. A case smaller than its pack would round to 0, so it counts as one pack.
  const caseSize = Math.max(1, Math.round(product.caseSize / packSize));
  const units = caseSize * packSize;
  // A size of 1 says nothing and is left out: 2 packs of 6 read "2 x 6 x" and the unit, single
  // items just the unit.
  const sizes = [caseSize, packSize].filter((size) => size > 1);
  const { parLevel, reorderLevel } = parLevels(product);
  return {
    id: null,
    transactionId: null,
    transactionLineTypeId: '1',
    productId: product.id,
    lineItemCode: product.code,
    lineItemDescription: product.description,
    transactionUnitId: product.unitId,
    transactionUnitDescription: [...sizes, product.unitDescription].join(' x '),
    stockUnitsPerTransactionUnit: units,
    caseSize,
    packSize,
    uomString: product.unitDescription,
    canSplit: caseSize > 1,
    salesMode: false,
    unitCostPrice: rounded(product.unitCost * units, 4),
    unitSellPrice: null,
    netAmount: 0,
    taxAmount: 0,
    taxCode: taxed.includes(product.category) ? 'S' : 'Z',
    taxGroupId: null,
    quantityOrdered: 0,
    quantityReceived: null,
    quantityDelivered: 0,
    quantityWrittenOff: 0,
    quantityIn: null,
    quantityOut: null,
    delivered: false,
    lastQtyOrdered: null,
    lastOrderDate: null,
    parLevel,
    reorderLevel,
    preferred: Number(product.code) % 4 === 1,
    weighedDelivery: product.unitDescription === 'kg' && weighed.includes(product.category),
    deliveryTemperatureLimitId: deliveryLimit(product, outletId),
    haccpTemperatureCheck: null,
    batchCode: null,
    lineDate: null,
  };
}

/** On an ordinary day. */
export function parLevels({ code }: ProductRecord): { parLevel: number; reorderLevel: number } {
  // Par runs from 2 to 8 for whole-number codes: code 10 gives 2 + 3 = 5, and a reorder level of
  // 2.
  const parLevel = 2 + (Number(code) % 7);
  return { parLevel, reorderLevel: Math.floor(parLevel / 2) };
}

function deliveryLimit({ category }: ProductRecord, outletId: string): string | null {
  if (frozen.includes(category)) return limitOf(outletId, 'frozenDelivery').id;
  const cold = chilled.includes(category) || category.startsWith('Kitchen ');
  return cold ? limitOf(outletId, 'chilledDelivery').id : null;
}

/** With its amounts, and delivered once nothing more is expected. */
export function reckonedLine(line: TransactionLine): TransactionLine {
  const netAmount = rounded(line.unitCostPrice * line.quantityOrdered, 2);
  const expected = line.quantityOrdered - line.quantityDelivered - line.quantityWrittenOff;
  // Rounding what is still expected keeps float residue from holding a line open: 0.8 - 0.7 - 0.1
  // leaves a tiny amount above zero. Written-off goods count as settled, and a line with nothing
  // ordered is never delivered.
  return {
    ...line,
    netAmount,
    taxAmount: rounded(line.taxCode === 'S' ? netAmount * 0.2 : 0, 2),
    delivered: line.quantityOrdered > 0 && rounded(expected, 4) <= 0,
  };
}

export function rounded(amount: number, decimals: number): number {
  return Number(amount.toFixed(decimals));
}
