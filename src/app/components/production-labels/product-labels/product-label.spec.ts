/*
 * Checks the reckoning behind a product label: when it expires, which products are listed and in
 * what order, and which ink suits a button's colour.
 */
import { expiryOfProduct } from './product-label';
import { inkOn, productsFound, productsOfCategory } from './listed-products';

it('reckons until when a product is good', () => {
  // Months count from 0, so 4 is May.
  const at = (day: number, hour: number, minute = 0) => new Date(2027, 4, day, hour, minute);
  const now = at(3, 14, 20).getTime();
  // Each row holds the product, its exact expiry and the rounded one. From 3 May 14:20, 24 hours
  // lead to 4 May 14:20, rounded back to the midnight that begins 4 May. Minutes prevent rounding
  // even when they are 0; null does not.
  const cases = [
    [{ shelfLife: 24 }, at(4, 14, 20), at(4, 0)],
    [{ shelfLife: 24, shelfLifeMinutes: 30 }, at(4, 14, 50), at(4, 14, 50)],
    [{ shelfLife: 24, shelfLifeMinutes: 0 }, at(4, 14, 20), at(4, 14, 20)],
    [{ shelfLife: 0.5, shelfLifeMinutes: null }, at(3, 14, 50), at(3, 0)],
    [{}, at(3, 14, 20), at(3, 0)],
  ] as const;
  for (const [product, exact, rounded] of cases) {
    expect(new Date(expiryOfProduct(product, now, false))).toEqual(exact);
    expect(new Date(expiryOfProduct(product, now, true))).toEqual(rounded);
  }
});

it('lists what is made, sorted, with a color and a shelf life', () => {
  const products = [
    { id: '1', description: 'Stock', printButtonColor: '1d5c85', productType: 'BATCH' },
    {
      id: '2',
      description: 'Aioli',
      shelfLifeMinutes: 90,
      discontinued: true,
      productType: 'BATCH',
    },
    { id: '3', description: 'Capers', printButtonColor: '#fff', productType: 'INVENTORY' },
    { id: '4', description: 'Dill', productType: null },
  ];
  expect(productsOfCategory(products)).toMatchObject([
    { id: '3', printButtonColor: '#fff', shelfLife: 24 },
    { id: '4' },
    { id: '1', printButtonColor: '#1d5c85' },
  ]);
  const found = (withInventory: boolean) => productsFound(products, withInventory);
  expect(found(true).map(({ id }) => id)).toEqual(['2', '3', '1']);
  // Aioli's life is given in minutes, so it gets no default of 24 hours.
  expect(found(false)).toMatchObject([{ id: '2', shelfLife: null }, { id: '1' }]);
  expect(['#1d5c85', '#fff', '#ffd54f', 'red'].map(inkOn)).toEqual(['#fff', '#000', '#000', null]);
});
