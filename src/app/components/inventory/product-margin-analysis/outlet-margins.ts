import type { ProductAnalysis } from '../../../../common/inventory/product-margin-analysis.service';
import { inOrderOf } from '../../../core/format/in-order-of';

/** What a product earns in an outlet, by the first of its price levels; an outlet without prices has a name alone. */
export interface OutletMargin {
  outletName: string;
  sellingPrice?: number;
  costPrice?: number;
  margin?: number;
  /** Fractions. */
  marginPercent?: number;
  costPercent?: number;
}

export type MarginColumn = keyof OutletMargin;

export function outletMargins(
  entries: NonNullable<ProductAnalysis['productSellingMargins']>,
): OutletMargin[] {
  return entries.map(({ outletName, priceLevels }) => {
    const level = priceLevels?.at(0);
    if (!level) return { outletName };
    const { sellingPrice, costPrice, margin, marginPercent, sellingPriceExcludingTax } = level;
    const costPercent =
      costPrice && sellingPriceExcludingTax ? costPrice / sellingPriceExcludingTax : 0;
    return { outletName, sellingPrice, costPrice, margin, marginPercent, costPercent };
  });
}

/** Names in any case; outlets without prices come before the others. */
export function sortedMargins(
  margins: readonly OutletMargin[],
  column: MarginColumn,
  isDescending: boolean,
): OutletMargin[] {
  const direction = isDescending ? -1 : 1;
  return margins.toSorted((a, b) => direction * compare(a, b, column));
}

const byOutletName = inOrderOf(({ outletName }: OutletMargin) => outletName);

function compare(a: OutletMargin, b: OutletMargin, column: MarginColumn): number {
  if (column === 'outletName') return byOutletName(a, b);
  const [one, other] = [a[column] ?? -Infinity, b[column] ?? -Infinity];
  return one === other ? 0 : one - other;
}
