/*
 * Turns the shelf placements of an outlet into empty count lines and works out the units and the
 * value of filled ones. `linesToCount` builds a line for each placement through `emptyLine` and
 * then lets `covers` drop the categories that the count type leaves out.
 */
import type { CountLine } from '../src/common/inventory/count-records';
import type { CountTypeRecord } from './sample/counts';
import type { PlacementRecord, Stock } from './sample/stock';

/** What a count of this type asks the outlet to count, location by location in shelf order. */
export function linesToCount(stock: Stock, type: CountTypeRecord, outletId: string): CountLine[] {
  // Nothing is sorted here: the lines keep the order of `stock.placements`.
  return stock.placements
    .filter(({ companyId }) => companyId === outletId)
    .map((placement) => emptyLine(stock, placement))
    .filter((line) => covers(type, line.productCategory));
}

export function covers({ categories }: CountTypeRecord, category: unknown): boolean {
  // No list of categories means all of them, but an empty list covers none. The category is
  // compared as text.
  return !categories || categories.includes(String(category));
}

export function emptyLine(stock: Stock, placement: PlacementRecord): CountLine {
  // A placement must name a product and a location that exist; otherwise reading their fields
  // throws.
  const product = stock.products.get(placement.productId)!;
  const location = stock.locations.find(({ id }) => id === placement.locationId)!;
  const { caseSize, packSize } = product;
  return {
    locationId: location.id,
    locationName: location.name,
    itemOrder: placement.itemOrder,
    productId: product.id,
    productCode: product.code,
    productDescription: product.description,
    productCategory: product.category,
    productCostPrice: product.unitCost,
    caseDescription: caseSize > 1 ? `Case of ${caseSize}` : '',
    caseCountSize: caseSize,
    caseCountQuantity: null,
    packDescription: packSize > 1 ? `Pack of ${packSize}` : '',
    packCountSize: packSize,
    packCountQuantity: null,
    unitDescription: product.unitDescription,
    unitCountQuantity: null,
    stockUnitId: product.unitId,
    stockUnitSize: 1,
    edited: false,
    newProduct: false,
  };
}

/** Counted units, those in cases and packs among them. */
export function countedUnits(line: CountLine): number {
  // 2 cases of 12, 1 pack of 6 and 3 units make 33. A quantity of null becomes 0.
  return (
    Number(line.caseCountQuantity) * Number(line.caseCountSize) +
    Number(line.packCountQuantity) * Number(line.packCountSize) +
    Number(line.unitCountQuantity)
  );
}

export function countedValue(lines: CountLine[]): number {
  return lines.reduce((sum, line) => sum + countedUnits(line) * Number(line.productCostPrice), 0);
}
