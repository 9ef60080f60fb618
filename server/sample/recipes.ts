import type { ProductComponent } from '../../src/common/recipes/inventory-component.service';
import type { LabelProduct } from './labels';
import type { Stock } from './stock';

/** How one product of a kitchen is made. */
export interface RecipeRecord {
  /** Of its recipe book. */
  id: string;
  productId: string;
  status: 'Current' | 'Retired';
  components: ProductComponent[];
}

/** For one unit of the product, each ingredient in the unit in which the kitchen measures it. */
const recipes: Record<string, [ingredient: string, quantity: number, unit: string][]> = {
  'Béarnaise sauce': [
    ['Butter, unsalted 250 g', 2, 'Block'],
    ['Egg yolk, pasteurised 1 kg', 0.1, 'Carton'],
    ['Shallots', 40, 'g'],
  ],
  'Fish stock': [
    ['Fish stock 1 kg', 0.02, 'Tub'],
    ['Leeks', 0.1, 'kg'],
    ['Fennel', 0.5, 'Each'],
  ],
  'Tartare sauce': [
    ['Mayonnaise 10 l', 0.1, 'Tub'],
    ['Capers 700 g', 0.2, 'Jar'],
    ['Dill', 1, 'Bunch'],
  ],
  'Tomato & basil sauce': [
    ['Chopped tomatoes 2.5 kg', 0.4, 'Tin'],
    ['Onions, brown', 0.1, 'kg'],
    ['Garlic', 10, 'g'],
  ],
  'Cured salmon': [
    ['Salmon side, trimmed', 1.2, 'kg'],
    ['Dill', 2, 'Bunch'],
    ['Sea salt flakes 1.5 kg', 0.1, 'Tub'],
  ],
  'Fish pie mix': [
    ['Cod loin, skin on', 0.5, 'kg'],
    ['Smoked haddock, undyed', 0.3, 'kg'],
    ['Leeks', 0.2, 'kg'],
  ],
  'Crab & chilli linguine, sauce only': [
    ['White crab meat 454 g', 0.15, 'Tub'],
    ['Garlic', 5, 'g'],
  ],
  'Pickled shallots': [
    ['Shallots', 0.5, 'kg'],
    ['White wine vinegar 5 l', 0.1, 'Bottle'],
  ],
};

export function sampleRecipes(products: LabelProduct[], stock: Stock): RecipeRecord[] {
  const ingredients = new Map(
    [...stock.products.values()].map((product) => [
      product.corporateId + product.description,
      product,
    ]),
  );
  return products.flatMap(({ id: productId, corporateId, description }) => {
    const components = (recipes[description] ?? []).map(([name, quantity, unit]) => {
      const { id } = ingredients.get(corporateId + name)!;
      return {
        componentProduct: { id, description: name },
        quantity,
        unitOfMeasure: { id: unit.toUpperCase(), description: unit },
      };
    });
    if (!components.length) return [];
    return [
      { id: `${productId}1`, productId, status: 'Retired', components: components.slice(0, 1) },
      { id: `${productId}2`, productId, status: 'Current', components },
    ];
  });
}
