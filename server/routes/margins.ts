/*
 * Lists a corporate's products, files them in a menu tree and a stores tree, and reckons what a
 * product costs and what it earns per outlet. For a margin, componentsOf prices the current
 * recipe, the handler adds up the total cost, and marginsOf sets that cost against the selling
 * price in each outlet. Nothing is stored: categories, costs and margins are worked out anew from
 * call.world for each request.
 */
import { rounded } from '../sample/purchasing/order-lines';
import type { DishRecord } from '../sample/dishes';
import { OUTLET_TYPE, PRAIRIE, HARBOUR } from '../sample/corporates';
import { Refusal, type Call, type Service } from '../service';
import { goodsOf, kitchenOf, productOf, type AnyProduct } from './products';
import { ingredientLine } from '../sample/production-plans';

/**
 * The rate is added on top of the net price, so a selling price of 12 contains 12 / 1.2 = 10
 * without tax.
 */
const TAX = 0.2;
/** They sell nothing, or have no prices yet. */
const unpriced = [HARBOUR.bakery, PRAIRIE.lakeview];

/** What products cost and earn, and the trees in which the corporate files them. */
export function marginRoutes(service: Service): void {
  service.get('inventory/margins/categories/:corporateId', (call) => {
    const { id } = call.corporate(call.param('corporateId'));
    // The tree route below relies on this form of id: it reads the corporate from the start and
    // the menu from a final 1.
    return [
      { id: `${id}1`, name: 'Menu' },
      { id: `${id}2`, name: 'Stores' },
    ];
  });

  service.get('inventory/products/corporate/:corporateId', (call) => {
    const { id: corporateId } = call.corporate(call.param('corporateId'));
    const wanted = call.query('description').trim().toLowerCase();
    // The goods are already those of this corporate. The filter that follows is needed for the
    // dishes, which are held for all corporates together.
    return [...call.world.dishes, ...goodsOf(call, corporateId)]
      .filter((product) => product.corporateId === corporateId)
      .filter(({ description }) => description.toLowerCase().includes(wanted))
      .map(listed);
  });

  // Dishes lie two categories deep, goods one.
  service.get('inventory/v2/products/tree/:treeId', (call) => {
    const { corporateId } = call.world.homeOf(call.person);
    const treeId = call.param('treeId');
    if (!treeId.startsWith(corporateId)) throw new Refusal(404, 'There is no such tree.');
    // Any other ending is treated as the tree of goods.
    const isMenu = treeId.endsWith('1');
    const products: AnyProduct[] = isMenu
      ? call.world.dishes.filter((dish) => dish.corporateId === corporateId)
      : goodsOf(call, corporateId);
    const names = [...new Set(products.map(({ category }) => category))];
    const food = { id: '970001', description: 'Food', parentCategoryId: null };
    // Ids come from the place of a name among the distinct category names, so the second menu
    // category is 970102. A client can send such an id back only while the products still give the
    // names in the same order.
    const categories = names.map((description, index) => ({
      id: String((isMenu ? 970_101 : 970_201) + index),
      description,
      parentCategoryId: isMenu ? food.id : null,
    }));
    // Only the first id counts. Without one, the answer is the top level: Food for the menu, all
    // categories for goods.
    const [wanted] = call.queries('categoryIds');
    if (!wanted) return { categories: isMenu ? [food] : categories, products: [] };
    // For Food, 970001, nothing is found here, so the answer has the menu categories below it and
    // no products. For 970102 it has no categories, but the products of that one.
    const category = categories.find(({ id }) => id === wanted);
    return {
      categories: categories.filter(({ parentCategoryId }) => parentCategoryId === wanted),
      products: products.filter((its) => its.category === category?.description).map(listed),
    };
  });

  service.get('inventory/margins/product/:productId', (call) => {
    const product = productOf(call, call.param('productId'));
    const dish = call.world.dishes.find(({ id }) => id === product.id);
    const components = componentsOf(call, product.id);
    // A product without a current recipe, or with an empty one, costs what its own record says.
    const baseCost = components.length ? sum(components.map(({ cost }) => cost)) : product.unitCost;
    const modifierAverageCost = dish ? 0.15 : 0;
    // With components of 3.20 in all, a dish comes to 3.20 + 0.15 = 3.35. A product that is no
    // dish gets no addition, and neither it nor a dish without a price gets selling margins.
    const totalCost = rounded(baseCost + modifierAverageCost, 2);
    return {
      productDescription: product.description,
      plu: dish ? product.code : 'null',
      baseCost,
      modifierAverageCost,
      totalCost,
      components,
      productSellingMargins: dish?.price ? marginsOf(call, dish, totalCost) : null,
    };
  });
}

function marginsOf(call: Call, dish: DishRecord, costPrice: number) {
  return call.world.outlets
    .filter(({ corporateId, typeId }) => {
      return corporateId === dish.corporateId && typeId === OUTLET_TYPE.outlet;
    })
    .map(({ id, name }, place) => {
      // Each further outlet in the filtered list charges one more than the one before. A dish at
      // 12 costs 13 in the second outlet: 10.83 without tax, and at a cost of 3.35 a margin of
      // 7.48.
      const sellingPrice = dish.price + place;
      const sellingPriceExcludingTax = rounded(sellingPrice / (1 + TAX), 2);
      const margin = rounded(sellingPriceExcludingTax - costPrice, 2);
      // Despite its name this is a fraction, not rounded: 7.48 / 10.83 is about 0.69.
      const marginPercent = margin / sellingPriceExcludingTax;
      const level = { sellingPrice, costPrice, margin, marginPercent, sellingPriceExcludingTax };
      // An outlet without prices is still listed, with no levels, and still takes up a place in
      // the count that raises the price.
      return { outletName: name, priceLevels: unpriced.includes(id) ? [] : [level] };
    });
}

function componentsOf(call: Call, productId: string) {
  const recipe = call.world.recipes.find(
    (its) => its.productId === productId && its.status === 'Current',
  );
  // Costs are those of the person's home outlet, whichever outlets the margins are then shown for.
  const outletId = call.world.homeOf(call.person).id;
  return (recipe?.components ?? []).map(({ componentProduct, quantity, unitOfMeasure }) => {
    const ingredient = {
      productId: componentProduct.id,
      quantity,
      unitOfMeasureId: unitOfMeasure.id,
    };
    // The assertion relies on a line being found for each component of a recipe. Without one,
    // taking unitCostPrice out of it would throw.
    const { unitCostPrice } = ingredientLine(kitchenOf(call), outletId, ingredient)!;
    return {
      description: componentProduct.description,
      quantity,
      unit: unitOfMeasure.description,
      cost: rounded(unitCostPrice * quantity, 2),
    };
  });
}

function listed({ id, description, productType }: AnyProduct) {
  return { id, description, productType };
}

function sum(amounts: number[]): number {
  // The amounts are already rounded, but adding them can leave a binary remainder, as 0.1 + 0.2
  // does, so the total is rounded once more.
  return rounded(
    amounts.reduce((total, amount) => total + amount, 0),
    2,
  );
}
