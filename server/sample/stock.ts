/*
 * Builds example stock in steps: products from the catalogues, locations from a fixed plan by
 * outlet, and placements that put the products on those locations' shelves. Products belong to a
 * corporate, locations and placements to an outlet, and the corporate id with the category links
 * the two. The products must therefore be grouped by that pair before the outlets are gone
 * through. Ids come from prefixes and positions, so the same input gives the same ids.
 */
import type { CountLocation } from '../../src/common/inventory/count-records';
import { catalogue, type ProductGroup } from './catalogue';
import { kitchenLocations, kitchenProducts } from './central-kitchen';
import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';

export interface ProductRecord {
  id: string;
  corporateId: string;
  /** Text that may begin with zeros: "00012". */
  code: string;
  description: string;
  /**
   * Together with the corporate id, this decides on which shelves the product is placed.
   */
  category: string;
  supplier: string;
  /** The unit in which stock is kept. */
  unitId: string;
  unitDescription: string;
  unitCost: number;
  /** Units in a case and in a pack; 1 for a product without them. */
  caseSize: number;
  packSize: number;
  /** Stock units in one piece, as somebody has set it up. */
  unitPackSize?: number;
  /** Is bought no more. */
  discontinued?: boolean;
}

export interface LocationRecord extends CountLocation {
  companyId: string;
}

/** A product on a shelf. */
export interface PlacementRecord {
  id: string;
  companyId: string;
  locationId: string;
  /**
   * One product can have placements in several locations, as soft drinks do in two bars and the
   * cellar.
   */
  productId: string;
  /** Its place on the shelf; lower comes first. */
  itemOrder: number;
}

export interface Stock {
  products: Map<string, ProductRecord>;
  locations: LocationRecord[];
  placements: PlacementRecord[];
}

/** Locations by outlet, with the categories that stand there in shelf order. */
const plans: Record<string, Record<string, string[]>> = {
  [HARBOUR.quayside]: {
    'Fish Fridge': ['Fish', 'Shellfish'],
    'Meat Fridge': ['Meat', 'Poultry'],
    'Walk-in Fridge': ['Dairy & Eggs', 'Cheese & Deli', 'Vegetables', 'Fruit & Herbs'],
    Freezer: ['Frozen', 'Ice Cream & Desserts'],
    'Dry Store': [
      ...['Dry Goods', 'Tins & Jars', 'Oils & Condiments', 'Herbs & Spices', 'Baking'],
      'Coffee & Tea',
    ],
    'Kitchen Line': ['Oils & Condiments', 'Herbs & Spices'],
    'Pastry Section': ['Baking', 'Ice Cream & Desserts'],
    'Main Bar': ['Spirits', 'Bottled Beer & Cider', 'Soft Drinks'],
    'Terrace Bar': ['Soft Drinks', 'Bottled Beer & Cider'],
    Cellar: ['Draught', 'Bottled Beer & Cider', 'Soft Drinks'],
    'Wine Store': ['Sparkling & Dessert Wine', 'White & Rosé Wine', 'Red Wine'],
    'Cleaning Cupboard': ['Cleaning', 'Disposables'],
  },
  [HARBOUR.lighthouse]: {
    'Counter Fridge': ['Dairy & Eggs', 'Soft Drinks'],
    'Coffee Station': ['Coffee & Tea'],
    Kitchen: ['Cheese & Deli', 'Vegetables', 'Fruit & Herbs'],
    Freezer: ['Frozen', 'Ice Cream & Desserts'],
    'Store Room': ['Tins & Jars', 'Coffee & Tea', 'Soft Drinks', 'Cleaning', 'Disposables'],
  },
  [HARBOUR.bakery]: kitchenLocations,
  [PRAIRIE.downtown]: {
    Bar: ['Spirits', 'Soft Drinks'],
    'Dry Storage': ['Dry Goods', 'Herbs & Spices'],
    'Walk-in Cooler': ['Meat', 'Poultry', 'Vegetables'],
  },
};

/**
 * Matched against the whole description, so a product renamed in the catalogue would no longer be
 * marked.
 */
const discontinued = ['Whitebait', 'Saffron 2 g', 'Berry cider 500 ml'];

export function sampleStock(outlets: OutletRecord[]): Stock {
  // Codes start afresh in each of these runs, so only the prefix keeps the ids apart.
  const products = [
    ...makeProducts(HARBOUR.headOffice, '5', catalogue),
    ...makeProducts(HARBOUR.headOffice, '7', kitchenProducts),
    ...makeProducts(PRAIRIE.headOffice, '6', catalogue),
  ];
  // Both corporates use the same catalogue, so the category alone as a key would mix their
  // products.
  const shelves = new Map<string, ProductRecord[]>();
  for (const product of products) {
    const shelf = product.corporateId + product.category;
    shelves.set(shelf, [...(shelves.get(shelf) ?? []), product]);
  }
  const locations: LocationRecord[] = [];
  const placements: PlacementRecord[] = [];
  for (const { id: companyId, corporateId } of outlets) {
    // An outlet without a plan gets no locations and no placements.
    for (const [name, categories] of Object.entries(plans[companyId] ?? {})) {
      // Read before the push, so the first location is 41001; the numbering runs on across
      // outlets.
      const locationId = String(41001 + locations.length);
      locations.push({ id: locationId, companyId, code: name, name });
      // A planned category must have products under the outlet's corporate. Otherwise `undefined`
      // ends up in the list and the next line throws when it takes the id.
      const placed = categories.flatMap((category) => shelves.get(corporateId + category)!);
      // The order starts from 0 in each location and runs through its categories as the plan lists
      // them.
      for (const [itemOrder, { id: productId }] of placed.entries()) {
        const id = String(610001 + placements.length);
        placements.push({ id, companyId, locationId, productId, itemOrder });
      }
    }
  }
  return {
    products: new Map(products.map((product) => [product.id, product])),
    locations,
    placements,
  };
}

function makeProducts(corporateId: string, prefix: string, groups: ProductGroup[]) {
  return groups.flatMap(({ category, supplier, products }, group) =>
    products.map(([description, unit, unitCost, caseSize = 1, packSize = 1], index) => {
      // Each group has a block of 1000: the fifth product of the third group is 2 * 1000 + 4 + 1 =
      // 2005, so its code is "02005" and, with prefix 5, its id "502005". A group can hold 1000
      // products before it runs into the next.
      const code = String(group * 1000 + index + 1).padStart(5, '0');
      const product: ProductRecord = {
        id: prefix + code,
        corporateId,
        code,
        description,
        category,
        supplier,
        unitId: unit.toUpperCase(),
        unitDescription: unit,
        unitCost,
        caseSize,
        packSize,
        discontinued: discontinued.includes(description),
      };
      return product;
    }),
  );
}
