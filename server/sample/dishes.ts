/*
 * Makes the dishes and pools that both corporates sell, in the shape of stock products. The same
 * menu is laid out once for each head office, dishes first and pools after them, and a row's
 * position in that joined list gives its id and code.
 */
import { HARBOUR, PRAIRIE } from './corporates';
import type { ProductRecord } from './stock';

/** What the outlets sell, or a pool: any one of several products that the menu does not tell apart. */
export interface DishRecord extends ProductRecord {
  productType: 'SALE' | 'POOL';
  /** In the outlets that sell it. */
  price: number;
}

/**
 * A pool has a price of 0.
 */
type Row = [description: string, cost: number, price: number];

const menu: Record<string, Row[]> = {
  'From the Sea': [
    ['Fish & chips', 3.48, 16.5],
    ['Fish pie', 3.9, 15],
    ['Mussels in cider', 3.15, 14.5],
    ['Crab sandwich', 4.1, 12],
  ],
  'From the Land': [
    ['Steak & chips', 8.2, 26],
    ['Mushroom risotto', 2.4, 13.5],
  ],
  Puddings: [
    ['Lemon tart', 1.3, 7.5],
    ['Sticky toffee pudding', 1.15, 7],
  ],
};
const pools: Row[] = [
  ['Side dish of the day', 0.9, 0],
  ['Bread basket, any bread', 0.65, 0],
];

export function sampleDishes(): DishRecord[] {
  return [HARBOUR.headOffice, PRAIRIE.headOffice].flatMap((corporateId, place) => {
    const rows = [
      ...Object.entries(menu).flatMap(([category, dishes]) =>
        dishes.map((row) => ({ category, row, productType: 'SALE' as const })),
      ),
      ...pools.map((row) => ({ category: 'Pools', row, productType: 'POOL' as const })),
    ];
    // Each corporate has a block of 100 ids: the first dish is 890001 for one and 890101 for the
    // other. More than 100 rows would run into the next block. Codes start again at 0001 in each
    // corporate, so they are unique only within one.
    return rows.map(({ category, row: [description, unitCost, price], productType }, index) => ({
      id: String(890_001 + place * 100 + index),
      corporateId,
      code: String(index + 1).padStart(4, '0'),
      description,
      category,
      supplier: '',
      unitId: 'EACH',
      unitDescription: 'Each',
      unitCost,
      caseSize: 1,
      packSize: 1,
      productType,
      price,
    }));
  });
}
