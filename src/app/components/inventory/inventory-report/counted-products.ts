import type { CountLine } from '../../../../common/inventory/count-records';
import { inOrderOf } from '../../../core/format/in-order-of';

/** A product with what was counted of it in all locations, as it was counted: "2 × Case of 6, 3 Bottle". */
export interface CountedProduct {
  id: string;
  description: string;
  opening: string;
  closing: string;
}

/** Every product that was counted in either count, by name. */
export function countedProducts(
  opening: readonly CountLine[],
  closing: readonly CountLine[],
): CountedProduct[] {
  const before = amounts(opening);
  const after = amounts(closing);
  const products = new Map([...opening, ...closing].map((line) => [line.productId, line]));
  return [...products.values()]
    .map(({ productId: id, productDescription }) => ({
      id,
      description: productDescription ?? '',
      opening: written(before.get(id)),
      closing: written(after.get(id)),
    }))
    .filter((product) => product.opening || product.closing)
    .sort(inOrderOf(({ description }) => description));
}

/** What was counted of a product, by case, pack and unit. */
type Amounts = Map<string, number>;

function amounts(lines: readonly CountLine[]): Map<string, Amounts> {
  const products = new Map<string, Amounts>();
  for (const line of lines) {
    const counted: Amounts = products.get(line.productId) ?? new Map();
    products.set(line.productId, counted);
    const add = (quantity: unknown, unit: string) => {
      if ((quantity ?? '') !== '') counted.set(unit, (counted.get(unit) ?? 0) + Number(quantity));
    };
    add(line.caseCountQuantity, `× ${line.caseDescription || 'Case'}`);
    add(line.packCountQuantity, `× ${line.packDescription || 'Pack'}`);
    add(line.unitCountQuantity, line.unitDescription || 'Unit');
  }
  return products;
}

function written(counted: Amounts = new Map()): string {
  if (!counted.size) return '';
  // Rounding takes away what adding fractions leaves behind: 0.1 + 0.2 is 0.3.
  const sums = [...counted].map(([unit, sum]) => [Number(sum.toFixed(9)), unit] as const);
  const held = sums.filter(([sum]) => sum !== 0).map(([sum, unit]) => `${sum} ${unit}`);
  return held.join(', ') || '0';
}
