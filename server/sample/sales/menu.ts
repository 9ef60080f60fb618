/*
 * Holds what the outlets can sell and tells what is on offer at a given hour. All of it is derived
 * from one card: its rows become the categories, its dishes the items, and ids come from their
 * places. `menuOf` then narrows the items by outlet and hour. Extras stand apart from the items,
 * so nobody is served bacon alone.
 */
import { HARBOUR } from '../corporates';

export interface MenuItem {
  id: string;
  name: string;
  category: Category;
  /** In pence, before tax. */
  price: number;
  /** What it costs to make, as a part of the price. */
  costRatio: number;
  /** Offered on top of what somebody orders. */
  upsell: boolean;
}

export interface Category {
  id: string;
  name: string;
  postingGroup: PostingGroup;
  /** The hours in which it is served. */
  from: number;
  /**
   * The first hour in which it is no longer served.
   */
  until: number;
}

export interface PostingGroup {
  id: string;
  name: string;
}

/**
 * Names on the left and right go by position, and so do the ids, from 87001 to 87004.
 */
const [food, beverage, retail, sundries] = ['Food', 'Beverage', 'Retail', 'Sundries'].map(
  (name, index): PostingGroup => ({ id: String(87_001 + index), name }),
);
export const postingGroups: readonly PostingGroup[] = [food, beverage, retail, sundries];

type Dish = [name: string, price: number];

/** In the order in which a guest meets them. */
const card: [name: string, PostingGroup, from: number, until: number, dishes: Dish[]][] = [
  [
    'Breakfast',
    food,
    7,
    12,
    [
      ['Full Breakfast', 1083],
      ['Porridge with Berries', 542],
      ['Eggs on Toast', 708],
    ],
  ],
  [
    'Bread & Pastries',
    food,
    7,
    18,
    [
      ['Sourdough Loaf', 420],
      ['Croissant', 225],
      ['Cinnamon Bun', 275],
    ],
  ],
  [
    'Starters',
    food,
    12,
    23,
    [
      ['Fish Soup', 642],
      ['Crab Toast', 883],
      ['Garlic Bread', 417],
    ],
  ],
  [
    'Mains',
    food,
    12,
    23,
    [
      ['Cod and Chips', 1442],
      ['Beef Burger', 1317],
      ['Sea Bass', 1892],
      ['Mushroom Risotto', 1275],
    ],
  ],
  [
    'Sides',
    food,
    12,
    23,
    [
      ['Chips', 392],
      ['Green Salad', 408],
    ],
  ],
  [
    'Desserts',
    food,
    12,
    23,
    [
      ['Lemon Tart', 642],
      ['Ice Cream', 517],
    ],
  ],
  [
    'Hot Drinks',
    beverage,
    7,
    23,
    [
      ['Flat White', 292],
      ['Pot of Tea', 258],
    ],
  ],
  [
    'Soft Drinks',
    beverage,
    7,
    23,
    [
      ['Lemonade', 308],
      ['Sparkling Water', 283],
    ],
  ],
  [
    'Beer & Wine',
    beverage,
    12,
    23,
    [
      ['Harbour Lager', 517],
      ['House White', 675],
      ['House Red', 675],
    ],
  ],
  [
    'Gifts',
    retail,
    9,
    18,
    [
      ['Tote Bag', 833],
      ['Cookbook', 1667],
    ],
  ],
  ['Open Items', sundries, 12, 23, [['Open Food', 708]]],
];

/**
 * By the name of the posting group; a group missing here would leave its dishes without a ratio.
 */
const costRatios: Record<string, number> = {
  Food: 0.29,
  Beverage: 0.21,
  Retail: 0.5,
  Sundries: 0.35,
};
const UPSELLS = ['Sides', 'Desserts'];

/**
 * Ids follow the order of the card, so a row put in between moves all ids after it.
 */
export const categories: readonly Category[] = card.map(
  ([name, postingGroup, from, until], index) => ({
    id: String(87_101 + index),
    name,
    postingGroup,
    from,
    until,
  }),
);

/**
 * Each row has room for ten ids: the Beef Burger, second in the fourth row, is 87201 + 30 + 1 =
 * 87232. An eleventh dish would take the id of the first in the next row.
 */
const items: readonly MenuItem[] = card.flatMap(([name, { name: group }, , , dishes], row) =>
  dishes.map(([dish, price], index) => ({
    id: String(87_201 + row * 10 + index),
    name: dish,
    category: categories[row],
    price,
    costRatio: costRatios[group],
    upsell: UPSELLS.includes(name),
  })),
);

/** What may go with a burger. */
export const extras: readonly MenuItem[] = [
  ['Bacon', 125],
  ['Blue Cheese', 158],
  ['No Onions', 0],
].map(([name, price], index) => ({
  id: String(87_401 + index),
  name: String(name),
  category: categories.find((category) => category.name === 'Mains')!,
  price: Number(price),
  costRatio: 0.4,
  upsell: false,
}));

const shopCard = ['Bread & Pastries', 'Hot Drinks', 'Soft Drinks', 'Gifts'];
/**
 * Outlets that are not listed serve everything but bread and pastries.
 */
const cards: Record<string, string[]> = {
  [HARBOUR.lighthouse]: ['Breakfast', 'Sides', ...shopCard],
  [HARBOUR.bakery]: shopCard,
};

/** What an outlet sells at an hour of the day. */
export function menuOf(outletId: string, hour: number): MenuItem[] {
  return items.filter(({ category: { name, from, until } }) => {
    // The fallback is for outlets without a card of their own. It must be `??`: with `||`, a
    // category that a card leaves out would come back.
    const isServed = cards[outletId]?.includes(name) ?? name !== 'Bread & Pastries';
    // Breakfast, from 7 until 12, is still there at 11 but not at 12.
    return isServed && from <= hour && hour < until;
  });
}
