/*
 * Builds the recipes of the products that a kitchen makes, and picture documents for some of them.
 * sampleRecipes looks up each product's description in the tables of ingredients and methods, and
 * finds the ingredients among the stock of the same corporate. A product gets a retired version,
 * usually a current one, and in one case a variant as well. sampleFinalPictures works on that
 * result and ties its documents to the recipes by id.
 */
import type { ProductComponent } from '../../src/common/recipes/inventory-component.service';
import type { Dayjs } from 'dayjs';
import { platePicture } from '../picture';
import { HARBOUR, PRAIRIE } from './corporates';
import { SUBTYPE_NAMES, type StoredDocument } from './documents';
import type { LabelProduct } from './labels';
import type { Stock } from './stock';

/** How one product of a kitchen is made. */
export interface RecipeRecord {
  /** Of its recipe book. */
  id: string;
  productId: string;
  /**
   * Usually the product's own, but a variant may have another, as the café portion does.
   */
  description: string;
  status: 'Current' | 'Retired';
  /** Of the outlets that make it their own way; '0' or none for everybody. */
  variantId?: string;
  /** Markup. */
  method: string | null;
  /**
   * The fields of ProductComponent with null taken out of their types. A field that is optional
   * there stays optional here.
   */
  components: { [Field in keyof ProductComponent]: NonNullable<ProductComponent[Field]> }[];
}

/** The café fries in smaller pans. */
export const CAFE_VARIANT = '5801';

/**
 * Keyed by the product's description, exactly as in the recipes below. A product that is missing
 * here gets a method of null.
 */
const methods: Partial<Record<string, string>> = {
  'Fish & chips': `<p style="text-align: center"><strong>Serve within four minutes.</strong></p>
    <ol><li>Dry the cod and dust it with flour.</li>
    <li>Fry at 180 °C until golden:<ul><li>large portions 7 minutes</li><li>small ones 5</li></ul></li>
    <li>Drain, salt, plate with the chips.</li></ol>
    <p>Batter trouble? See <a href="https://kitchen.harbour.test/batter">the batter guide</a> or
    <a href="mailto:chef@harbour.test">ask the head chef</a>.</p>`,
  'Fish pie mix': `<p>Cut the fish into <em>3 cm</em> cubes and keep it below 3 °C.</p>
    <p>Questions go to <a href="mailto:chef@harbour.test">the head chef</a>.</p>`,
  'Lemon tart': '<p>Bake blind, fill, and bake again at 120 °C until it just trembles.</p>',
};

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
  'Fish & chips': [
    ['Cod loin, skin on', 0.18, 'kg'],
    ['Plain flour 16 kg', 0.005, 'Sack'],
    ['Lemons', 0.25, 'Each'],
  ],
  'Mussels in cider': [
    ['Mussels, rope grown', 0.5, 'kg'],
    ['Dry cider 500 ml', 0.3, 'Bottle'],
    ['Shallots', 20, 'g'],
  ],
  'Lemon tart': [['Lemons', 0.5, 'Each']],
  'Crab sandwich': [
    ['White crab meat 454 g', 0.2, 'Tub'],
    ['Mayonnaise 10 l', 0.002, 'Tub'],
  ],
  'Pickled shallots': [
    ['Shallots', 0.5, 'kg'],
    ['White wine vinegar 5 l', 0.1, 'Bottle'],
  ],
};

/** Last made in summer. */
const retired = ['Crab sandwich'];

type Made = Pick<LabelProduct, 'id' | 'corporateId' | 'description'>;

export function sampleRecipes(products: Made[], stock: Stock): RecipeRecord[] {
  // The corporate is part of the key, so that a recipe uses the ingredient of its own corporate
  // where another stocks one of the same description. If a corporate has two alike, the later one
  // counts.
  const ingredients = new Map(
    [...stock.products.values()].map((product) => [
      product.corporateId + product.description,
      product,
    ]),
  );
  return products.flatMap(({ id: productId, corporateId, description }) => {
    const components = (recipes[description] ?? []).map(([name, quantity, unit]) => {
      // Each ingredient must be in the corporate's stock under exactly this description. A
      // misspelt or renamed one makes the destructuring throw, and no recipes are built at all.
      const { id } = ingredients.get(corporateId + name)!;
      return {
        componentProduct: { id, description: name },
        quantity,
        unitOfMeasure: { id: unit.toUpperCase(), description: unit },
      };
    });
    // A product without an entry in the recipes is left out of the result instead of getting an
    // empty recipe.
    if (!components.length) return [];
    const method = methods[description] ?? null;
    const recipe = { productId, description, method, components };
    // The older version knows only the first ingredient, so that it differs from the current one
    // where there are several. The last digit of the id tells the versions of a product apart: 1
    // for retired, 2 for current, 3 for the café's.
    const old: RecipeRecord = {
      ...recipe,
      id: `${productId}1`,
      status: 'Retired',
      components: components.slice(0, 1),
    };
    if (retired.includes(description)) return [old];
    const current: RecipeRecord = { ...recipe, id: `${productId}2`, status: 'Current' };
    if (description !== 'Fish & chips') return [old, current];
    // Shares its components with the current recipe, as the same array, so a change to one in
    // place would show in both.
    const own: RecipeRecord = {
      ...current,
      id: `${productId}3`,
      description: 'Fish & chips, café portion',
      variantId: CAFE_VARIANT,
      method: '<p>One small piece of cod each, 5 minutes at 180 °C.</p>',
    };
    // Once there is a variant, the general recipe says with '0' that it is for everybody. Recipes
    // without variants leave the field out, which means the same.
    return [old, own, { ...current, variantId: '0' }];
  });
}

/** The document store keeps pictures of the finished dish under its recipe book. */
export function sampleFinalPictures(recipes: RecipeRecord[], now: Dayjs): StoredDocument[] {
  // The pattern is tied to the start only, so "Fish & chips, café portion" matches too, while
  // "Fish stock" does not. Retired versions get no picture.
  const pictured = recipes.filter(
    ({ description, status }) =>
      status === 'Current' && /^Fish (& chips|pie mix)/.test(description),
  );
  // Each recipe gets one document per outlet. The recipe's id is a string, so adding the place
  // appends a digit: 5002 becomes 50020, 50021 and 50022.
  return pictured.flatMap(({ id: objectId }) =>
    [HARBOUR.quayside, HARBOUR.lighthouse, PRAIRIE.downtown].map((companyId, place) => ({
      id: objectId + place,
      documentName: 'On the plate.png',
      uploadDate: now.format('YYYY-MM-DD'),
      uploadTime: now.valueOf(),
      companyId,
      typeId: '3',
      objectId,
      subtype: { id: '301', name: SUBTYPE_NAMES['301'] },
      // Drawn for who looks at it.
      get content() {
        // A getter draws the picture on each read, not while the samples are built. Copying the
        // document with a spread would read it once and keep that one picture.
        return platePicture();
      },
    })),
  );
}
