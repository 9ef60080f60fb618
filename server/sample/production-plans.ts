/*
 * Turns a short table of samples into stored production plans, and exports the helpers that make
 * single plan lines. For each sample, the products that the outlet makes are looked up by name;
 * each yields a product line, followed by lines for the ingredients of what is planned. Costs run
 * the other way: the product line is priced from its recipe, whose ingredients are priced from
 * stock. The helpers keep no state and take everything from the kitchen passed in.
 */
import type { Dayjs } from 'dayjs';
import type { PlanLine } from '../../src/common/transactions/production-plan-records';
import { TRANSACTION_TYPE } from '../../src/common/transactions/transaction-records';
import { HARBOUR, PRAIRIE, type OutletRecord } from './corporates';
import type { LabelProduct } from './labels';
import { emptyOrderLine, rounded } from './purchasing/order-lines';
import { emptyHeader, type StoredTransaction } from './purchasing/orders';
import type { RecipeRecord } from './recipes';
import type { ProductRecord, Stock } from './stock';

/** Days are counted from today. Of each product so much was ordered, and so much is planned. */
type PlanSample = [
  outletId: string,
  day: number,
  dayPart: string | null,
  delivered: boolean,
  products: Record<string, [ordered: number, planned: number]>,
];

/**
 * The product names are keys for a lookup and must match the description of something that the
 * outlet itself makes. In [5, 4] five are ordered and four planned; a planned 0 means that nothing
 * has been decided yet.
 */
const samples: PlanSample[] = [
  [HARBOUR.quayside, -1, 'Dinner', true, { 'Fish pie mix': [6, 6], 'Tartare sauce': [2, 2] }],
  [HARBOUR.quayside, -1, 'Brunch', false, { 'Béarnaise sauce': [3, 2] }],
  [
    HARBOUR.quayside,
    0,
    'Lunch',
    false,
    {
      'Fish pie mix': [5, 4],
      'Béarnaise sauce': [3, 3],
      'Pickled shallots': [2, 2],
      'Cured salmon': [1, 0],
    },
  ],
  [HARBOUR.quayside, 1, null, false, { 'Tomato & basil sauce': [8, 0], 'Fish stock': [10, 0] }],
  [HARBOUR.lighthouse, 0, 'Lunch', false, { 'Tomato & basil sauce': [4, 4] }],
  [PRAIRIE.downtown, -1, 'Dinner', true, { 'Tomato & basil sauce': [6, 6] }],
  [PRAIRIE.downtown, 0, 'Dinner', false, { 'Béarnaise sauce': [2, 2], 'Pickled shallots': [1, 1] }],
  [PRAIRIE.downtown, 1, null, false, { 'Fish pie mix': [4, 0] }],
];

/**
 * The parts depend on each other: categories tie products to an outlet, recipes tie them to their
 * ingredients, and stock holds the unit and cost of those.
 */
export interface Kitchen {
  products: LabelProduct[];
  categories: { id: string; companyId: string }[];
  recipes: RecipeRecord[];
  stock: Stock;
}

export function samplePlans(
  kitchen: Kitchen,
  outlets: OutletRecord[],
  now: Dayjs,
): StoredTransaction[] {
  return samples.map(([outletId, day, altRef, delivered, products], index) => {
    // Ids follow the position in the table, so a sample put in the middle renumbers all later
    // plans and their references. New ones are best added at the end.
    const id = String(85001 + index);
    const made = madeBy(kitchen, outletId);
    const lines = Object.entries(products).flatMap(([name, [quantityOrdered, quantityIn]]) => {
      const product = made.find(({ description }) => description === name)!;
      // With nothing planned there are no ingredient lines: cured salmon, at [1, 0], adds its
      // product line alone.
      const ingredients = quantityIn ? ingredientLines(kitchen, outletId, product, quantityIn) : [];
      const line = productionLine(kitchen, outletId, product);
      return [{ ...line, quantityOrdered, quantityIn }, ...ingredients];
    });
    // A plan is dated two days before it is due, so one for tomorrow bears yesterday's date. Every
    // third sample gets a week reference, the first being Week 1 and the fourth Week 4. Line ids
    // append the position to the plan's id, as in 850010001, which keeps them unique across plans.
    return {
      transactionHeader: {
        ...emptyHeader(
          outlets.find((outlet) => outlet.id === outletId)!,
          outletId,
        ),
        id,
        typeId: TRANSACTION_TYPE.productionPlan,
        transactionDate: now.add(day - 2, 'day').format('YYYY-MM-DD'),
        dueDate: now.add(day, 'day').format('YYYY-MM-DD'),
        ourRef: `PP${id}`,
        yourRef: index % 3 ? null : `Week ${1 + (index % 4)}`,
        altRef,
        delivered,
        userFirstName: 'Marek',
        userLastName: 'Nowak',
      },
      transactionLines: lines.map((line, place) => ({
        ...line,
        id: id + String(place + 1).padStart(4, '0'),
        transactionId: id,
      })),
    };
  });
}

/** What the outlet's kitchen makes. */
export function madeBy({ products, categories }: Kitchen, outletId: string): LabelProduct[] {
  // Products carry no outlet here, only a category, so the outlet's categories are collected
  // first.
  const its = new Set(
    categories.filter(({ companyId }) => companyId === outletId).map(({ id }) => id),
  );
  return products.filter(
    ({ categoryId, productType, discontinued }) =>
      its.has(categoryId) && productType === 'BATCH' && !discontinued,
  );
}

/** A line of a plan to make the product, of which nothing is planned yet. */
export function productionLine(
  kitchen: Kitchen,
  outletId: string,
  product: LabelProduct,
): PlanLine {
  // These two are read from the label product, because the stock product built below doesn't carry
  // them.
  const { shelfLife, batchRequired } = product;
  const levels = { parLevel: null, reorderLevel: null };
  const quantities = { quantityIn: 0, quantityOut: 0 };
  return {
    ...emptyOrderLine(asStockProduct(kitchen, outletId, product), outletId),
    ...levels,
    ...quantities,
    shelfLife,
    batchRequired,
  };
}

/** At the cost of its ingredients. */
export function asStockProduct(
  kitchen: Kitchen,
  outletId: string,
  product: LabelProduct,
): ProductRecord {
  const { id, corporateId, description, stockCode, stockUnit } = product;
  // The 1 has no effect on the cost, which uses each line's quantity per unit and not its
  // quantityOut. A product without a current recipe costs 0.
  const ingredients = ingredientLines(kitchen, outletId, product, 1);
  return {
    id,
    corporateId,
    description,
    code: stockCode,
    category: '',
    supplier: '',
    unitId: stockUnit.id,
    unitDescription: stockUnit.description,
    unitCost: ingredients.reduce(
      (cost, line) => cost + line.unitCostPrice * (line.quantity ?? 0),
      0,
    ),
    caseSize: 1,
    packSize: 1,
  };
}

/** A line of a plan to take so much of the ingredient for each unit of a product. */
export function ingredientLine(
  { stock }: Kitchen,
  outletId: string,
  ingredient: { productId: string; quantity: number; unitOfMeasureId: string },
): PlanLine | null {
  const product = stock.products.get(ingredient.productId);
  if (!product) return null;
  // Grams of something stocked by the kilogram are converted: at 12.50 a kilogram the line costs
  // 0.0125 a gram. Any other pair of units counts one to one and shows the stock unit's
  // description.
  const isPartOfUnit = ingredient.unitOfMeasureId === 'G' && product.unitId === 'KG';
  return {
    ...emptyOrderLine(product, outletId),
    transactionUnitId: ingredient.unitOfMeasureId,
    transactionUnitDescription: isPartOfUnit ? 'g' : product.unitDescription,
    stockUnitsPerTransactionUnit: isPartOfUnit ? 0.001 : 1,
    unitCostPrice: rounded(product.unitCost * (isPartOfUnit ? 0.001 : 1), 4),
    quantity: ingredient.quantity,
  };
}

function ingredientLines(
  kitchen: Kitchen,
  outletId: string,
  { id }: LabelProduct,
  planned: number,
): PlanLine[] {
  // Only a recipe with the status Current counts, and the first one found is taken. Ingredients
  // that are made in the kitchen themselves are not broken down further.
  const recipe = kitchen.recipes.find((its) => its.productId === id && its.status === 'Current');
  // The recipe's quantity is for one unit, so 200 g with 4 planned takes out 800. The related
  // product id leads from the ingredient back to the product it is for.
  return (recipe?.components ?? []).map(({ componentProduct, quantity, unitOfMeasure }) => ({
    ...ingredientLine(kitchen, outletId, {
      productId: componentProduct.id,
      quantity,
      unitOfMeasureId: unitOfMeasure.id,
    })!,
    quantityOut: rounded(quantity * planned, 4),
    relatedProductId: id,
  }));
}
