/*
 * Checks that the lines of two counts are summed by product, written as text and sorted.
 */
import type { CountLine } from '../../../../common/inventory/count-records';
import { countedProducts } from './counted-products';

const line = (product: string, more: Partial<CountLine> = {}): CountLine => ({
  locationId: 'bar',
  productId: product,
  productDescription: product,
  caseDescription: 'Case of 6',
  unitDescription: 'Bottle',
  ...more,
});

it('puts what two counts hold of a product side by side, summed over its locations', () => {
  // Wine mixes numbers and strings: 2 + '1' gives 3 cases. Ale was counted as zero, but Gin was
  // left blank.
  const opening = [
    line('Wine', { caseCountQuantity: 2, unitCountQuantity: 0.1 }),
    line('Wine', { locationId: 'cellar', caseCountQuantity: '1', unitCountQuantity: '0.2' }),
    line('Ale', { unitCountQuantity: 0 }),
    line('Gin', { unitCountQuantity: '' }),
  ];
  // Wine's zero cases are dropped beside its 4 bottles. Rum has no quantity at all, so it is
  // missing from the result, as Gin is.
  const closing = [line('Wine', { caseCountQuantity: 0, unitCountQuantity: 4 }), line('Rum')];
  expect(countedProducts(opening, closing)).toEqual([
    { id: 'Ale', description: 'Ale', opening: '0', closing: '' },
    { id: 'Wine', description: 'Wine', opening: '3 × Case of 6, 0.3 Bottle', closing: '4 Bottle' },
  ]);
});
