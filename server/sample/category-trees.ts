/*
 * Turns each outlet's nested category names into a flat list of records linked by parent ids, and
 * files the products of its corporate in them. The trees are written down as nested objects; a
 * recursive walk gives each name an id, a path and the products whose catalogue category has
 * exactly that name.
 */
import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';
import type { Stock } from './stock';

/** A category of an outlet's products. */
export interface CategoryRecord {
  id: string;
  treeId: string;
  companyId: string;
  /** "0" at the top of the tree. */
  parentCategoryId: string;
  description: string;
  code: string;
  /** The names from the top of the tree. */
  path: string;
  /** What is filed in it, without its subcategories. */
  productIds: string[];
}

/** An outlet's own way to sort what it buys. Names without subcategories are those of the catalogue. */
type Branches = { [category: string]: Branches | null };

/**
 * Null marks a name with nothing below it, where the walk stops.
 */
function leaves(...names: string[]): Branches {
  return Object.fromEntries(names.map((name) => [name, null]));
}

/**
 * A leaf has to be spelled as in the catalogue, or no product is filed in it; "Kitchen soup" is
 * put together from a dish name in the central kitchen's list.
 */
const trees: Record<string, { treeId: string; branches: Branches }> = {
  [HARBOUR.quayside]: {
    treeId: '5101',
    branches: {
      Food: {
        'Fresh Food': leaves(
          ...['Fish', 'Shellfish', 'Meat', 'Poultry', 'Dairy & Eggs', 'Cheese & Deli'],
          ...['Vegetables', 'Fruit & Herbs'],
        ),
        'Frozen Food': leaves('Frozen', 'Ice Cream & Desserts'),
        'Store Cupboard': leaves(
          ...['Dry Goods', 'Tins & Jars', 'Oils & Condiments', 'Herbs & Spices', 'Baking'],
        ),
      },
      Drinks: {
        ...leaves('Coffee & Tea', 'Soft Drinks', 'Bottled Beer & Cider', 'Draught', 'Spirits'),
        Wine: leaves('White & Rosé Wine', 'Red Wine', 'Sparkling & Dessert Wine'),
      },
      Housekeeping: leaves('Cleaning', 'Disposables'),
    },
  },
  [HARBOUR.lighthouse]: {
    treeId: '5102',
    branches: {
      Counter: leaves('Dairy & Eggs', 'Coffee & Tea', 'Soft Drinks'),
      Kitchen: leaves('Cheese & Deli', 'Vegetables', 'Fruit & Herbs', 'Tins & Jars', 'Frozen'),
      Housekeeping: leaves('Cleaning', 'Disposables'),
    },
  },
  [HARBOUR.bakery]: {
    treeId: '5103',
    branches: { 'Made Here': leaves('Kitchen soup', 'Kitchen pie', 'Kitchen quiche') },
  },
  [PRAIRIE.downtown]: {
    treeId: '5201',
    branches: {
      'Back Bar': leaves('Spirits', 'Soft Drinks'),
      'Main Kitchen': leaves('Meat', 'Poultry', 'Vegetables', 'Dry Goods', 'Herbs & Spices'),
    },
  },
  // Nobody has sorted anything here yet.
  [PRAIRIE.lakeview]: { treeId: '5202', branches: {} },
};

/** None for an outlet that keeps no products. */
export function categoryTreeOf(outletId: string): string | null {
  // An outlet with an empty tree still has an id here, though it yields no categories.
  return trees[outletId]?.treeId ?? null;
}

export function sampleCategories(outlets: OutletRecord[], stock: Stock): CategoryRecord[] {
  const categories: CategoryRecord[] = [];
  const products = [...stock.products.values()];
  for (const { id: companyId, corporateId } of outlets) {
    // An outlet without a tree gets an empty one, so the walk adds nothing.
    const { treeId, branches } = trees[companyId] ?? { treeId: '', branches: {} };
    grow(branches, '0', '');

    function grow(level: Branches, parentCategoryId: string, above: string): void {
      for (const [description, below] of Object.entries(level)) {
        // Taken from the length before the push, so the first is 520001 and the ids run on across
        // outlets. A parent is pushed before its children, which need its id.
        const id = String(520_001 + categories.length);
        const path = `${above}/${description}`;
        // The code keeps the capitals A to Z only: "Dairy & Eggs" gives "DE". Products are chosen
        // by corporate, not by outlet, so two outlets of one corporate list the same ones under
        // the same name. A grouping name such as "Fresh Food" stays empty unless a product has it
        // as its category.
        categories.push({
          id,
          treeId,
          companyId,
          parentCategoryId,
          description,
          code: description.replace(/[^A-Z]/g, ''),
          path,
          productIds: products
            .filter((its) => its.corporateId === corporateId && its.category === description)
            .map((its) => its.id),
        });
        if (below) grow(below, id, path);
      }
    }
  }
  return categories;
}
