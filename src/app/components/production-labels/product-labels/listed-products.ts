import type { LabelProduct } from '../../../../common/printing/label-products';
import { inOrderOf } from '../../../core/format/in-order-of';

const DEFAULT_SHELF_LIFE = 24;
const HEXADECIMAL = /^#(?:[\da-f]{3}|[\da-f]{6})$/i;

/** The products of a category; those that are no longer made get no labels. */
export function productsOfCategory(products: readonly LabelProduct[]): LabelProduct[] {
  return listed(products.filter(({ discontinued }) => discontinued !== true));
}

/** What a search found; what comes from stock is for outlets that label that as well. */
export function productsFound(
  products: readonly LabelProduct[],
  withInventory: boolean,
): LabelProduct[] {
  const types = withInventory ? ['BATCH', 'INVENTORY', 'UNKNOWN'] : ['BATCH'];
  return listed(products.filter(({ productType }) => types.includes(productType ?? '')));
}

/** Black or white, whichever reads better on the colour; null for none that is known. */
export function inkOn(color: string | null | undefined): string | null {
  if (!HEXADECIMAL.test(color ?? '')) return null;
  const digits = color!.slice(1);
  const pairs = digits.length === 3 ? [...digits].map((d) => d + d) : digits.match(/../g)!;
  const [red, green, blue] = pairs.map((pair) => (parseInt(pair, 16) / 255) ** 2.2);
  // Where the contrast with black and with white is the same.
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > 0.179 ? '#000' : '#fff';
}

function listed(products: readonly LabelProduct[]): LabelProduct[] {
  return products
    .map((product) => ({
      ...product,
      printButtonColor: product.printButtonColor?.replace(/^(?!#)(?=.)/, '#'),
      shelfLife:
        product.shelfLife ?? (isAbsent(product.shelfLifeMinutes) ? DEFAULT_SHELF_LIFE : null),
    }))
    .sort(inOrderOf(({ description }) => description));
}

function isAbsent(value: unknown): boolean {
  return value === null || value === undefined;
}
