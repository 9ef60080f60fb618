/*
 * Checks how outlet rows are derived and sorted, on four outlets that cover a price, a zero cost,
 * no price levels and a zero price without tax.
 */
import { outletMargins, sortedMargins } from './outlet-margins';

const level = (costPrice: number, sellingPriceExcludingTax: number, sellingPrice = 12) => ({
  sellingPrice,
  costPrice,
  sellingPriceExcludingTax,
  margin: sellingPriceExcludingTax - costPrice,
  marginPercent: 0.5,
});
/**
 * The lower-case 'quay' shows that names sort in any case; its second level must be ignored.
 */
const margins = outletMargins([
  { outletName: 'quay', priceLevels: [level(2, 10), level(9, 10)] },
  { outletName: 'Mill', priceLevels: [level(0, 10)] },
  { outletName: 'Light', priceLevels: null },
  { outletName: 'Dock', priceLevels: [level(3, 0, 11)] },
]);

it('takes the first price level, and the cost by what is left of the price without tax', () => {
  expect(margins.map(({ costPrice, costPercent }) => [costPrice, costPercent])).toEqual([
    [2, 0.2],
    [0, 0],
    [undefined, undefined],
    [3, 0],
  ]);
});

// Quay and Mill both sell at 12 and keep their given order, as toSorted is stable.
it.each([
  ['outletName', false, 'Dock Light Mill quay'],
  ['outletName', true, 'quay Mill Light Dock'],
  ['sellingPrice', false, 'Light Dock quay Mill'],
  ['costPercent', true, 'quay Mill Dock Light'],
] as const)('sorted by %s, descending %s', (column, isDescending, expected) => {
  const names = sortedMargins(margins, column, isDescending).map(({ outletName }) => outletName);
  expect(names.join(' ')).toBe(expected);
});
