/*
 * Multiplies short lists into a large sample catalogue and the storage places for it. A product
 * comes from each vegetable, dish and size, and the groups by dish then give the locations their
 * categories.
 */
import type { ProductGroup, ProductRow } from './catalogue';

const vegetables = [
  ...['Tomato', 'Carrot', 'Leek', 'Fennel', 'Spinach', 'Mushroom', 'Beetroot', 'Pumpkin'],
  ...['Parsnip', 'Celeriac', 'Red pepper', 'Aubergine', 'Courgette', 'Broccoli', 'Cauliflower'],
  ...['Pea', 'Broad bean', 'Sweetcorn', 'Onion', 'Garlic', 'Potato', 'Kale', 'Chestnut'],
  ...['Lentil', 'Chickpea'],
];
/**
 * The order numbers the locations: soup is first, so it lies in "Freezer 1". The bakery's category
 * tree repeats some of these names.
 */
const dishes = [
  ...['soup', 'purée', 'sauce', 'relish', 'dip'],
  ...['pie', 'quiche', 'gratin', 'fritters', 'stuffing'],
];
/**
 * The cost is for one tub: "Tomato soup 1 kg" costs 2.6 and comes ten to a case.
 */
const sizes = [
  { size: '500 g', cost: 1.4, inCase: 12 },
  { size: '1 kg', cost: 2.6, inCase: 10 },
  { size: '2.5 kg', cost: 6.1, inCase: 4 },
  { size: '5 kg', cost: 11.8, inCase: 2 },
  { size: '10 kg', cost: 22.5, inCase: 1 },
];

/** What the central kitchen makes: 1,250 products, a group for each dish. */
export const kitchenProducts: ProductGroup[] = dishes.map((dish) => ({
  category: `Kitchen ${dish}`,
  supplier: 'Central Kitchen',
  products: vegetables.flatMap((vegetable) =>
    sizes.map(({ size, cost, inCase }): ProductRow => [
      `${vegetable} ${dish} ${size}`,
      'Tub',
      cost,
      inCase,
    ]),
  ),
}));

/** Forty locations with 125 products each: every dish has its place in each zone. */
export const kitchenLocations: Record<string, string[]> = Object.fromEntries(
  ['Cold Room', 'Freezer', 'Production Line', 'Dispatch Bay'].flatMap((zone) =>
    kitchenProducts.map(({ category }, index) => [`${zone} ${index + 1}`, [category]]),
  ),
);
