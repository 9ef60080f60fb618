/*
 * Brings three kinds of products into one form, so that other routes need not know where a product
 * is kept: goods from stock, dishes, and what kitchens make. Goods and dishes need little or no
 * change, while made products are first turned into stock products by means of the kitchen's data.
 * The functions read call.world and store nothing.
 */
import type { DishRecord } from '../sample/dishes';
import type { LabelProduct } from '../sample/labels';
import { asStockProduct, madeBy, type Kitchen } from '../sample/production-plans';
import type { ProductRecord } from '../sample/stock';
import { Refusal, type Call } from '../service';

/** Goods, what kitchens make of them, and what outlets sell. */
export interface AnyProduct extends ProductRecord {
  productType: DishRecord['productType'] | LabelProduct['productType'];
}

export function productOf(call: Call, id: string): AnyProduct {
  const { labels, dishes, stock } = call.world;
  // The three places are tried in a fixed order: goods, dishes, made products. An id that occurs
  // in two of them gives the earlier one.
  const goods = stock.products.get(id);
  const made = labels.products.find((its) => its.id === id);
  const product =
    (goods && { ...goods, productType: 'INVENTORY' as const }) ??
    dishes.find((its) => its.id === id) ??
    (made && madeProduct(call, made));
  if (!product) throw new Refusal(404, 'There is no such product.');
  // The corporate to check is known only from the product, so an unknown id is refused first.
  call.corporate(product.corporateId);
  return product;
}

/** Everything that the outlet has, makes or sells, as searches find it. */
export function findProducts(call: Call, outletId: string, text: string) {
  const { corporateId } = call.outlet(outletId);
  const wanted = text.trim().toLowerCase();
  const all: AnyProduct[] = [
    ...goodsOf(call, corporateId),
    ...madeBy(kitchenOf(call), outletId).map((product) => madeProduct(call, product)),
    ...call.world.dishes,
  ];
  // The dishes are added for all corporates, so this filter has to follow. The text is sought in
  // the name alone, whereas productsOf also looks at the code.
  return all
    .filter((product) => product.corporateId === corporateId)
    .filter(({ description }) => description.toLowerCase().includes(wanted))
    .map(({ id, description, productType, unitId, unitCost }) => ({
      id,
      description,
      productType,
      unitId,
      costPrice: unitCost,
    }));
}

/** What the corporate buys. */
export function goodsOf(call: Call, corporateId: string): AnyProduct[] {
  return [...call.world.stock.products.values()]
    .filter((product) => product.corporateId === corporateId)
    .map((product) => ({ ...product, productType: 'INVENTORY' as const }));
}

/** The corporate's products with the text in their name or code. */
export function productsOf(call: Call, corporateId: string, text: string): ProductRecord[] {
  const wanted = text.trim().toLowerCase();
  return [...call.world.stock.products.values()].filter(
    (product) =>
      product.corporateId === corporateId &&
      `${product.description}\n${product.code}`.toLowerCase().includes(wanted),
  );
}

export function kitchenOf({ world }: Call): Kitchen {
  // Put together anew for each use, but the lists inside are the stored ones and must not be
  // changed through it.
  return { ...world.labels, recipes: world.recipes, stock: world.stock };
}

function madeProduct(call: Call, product: LabelProduct): AnyProduct {
  // A made product has its outlet only through its category. The assertion relies on each label
  // product having a category that exists.
  const { companyId } = call.world.labels.categories.find(({ id }) => id === product.categoryId)!;
  return {
    ...asStockProduct(kitchenOf(call), companyId, product),
    productType: product.productType,
  };
}
