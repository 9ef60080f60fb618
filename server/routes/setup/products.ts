/*
 * Creates, reads, changes and discontinues products, and lists the units they are kept in. Units
 * have no store of their own: unitsOf gathers them from the corporate's products, and unitOf
 * accepts only a unit found that way. For create and change alike, fieldsOf checks the body and
 * picks what is stored, and asProduct shapes the answer. Categories refer to products by id, so
 * creating and deleting a product also update those lists.
 */
import type { OutletRecord } from '../../sample/corporates';
import type { ProductRecord } from '../../sample/stock';
import { Refusal, type Call, type Service } from '../../service';
import { categoryOf } from './categories';
import { productsOf } from '../products';

/** The products of a corporate, and the units in which they are kept. */
export function productSetupRoutes(service: Service): void {
  service.get('inventory/uom/:corporateId', (call) => {
    const corporate = call.corporate(call.param('corporateId'));
    return unitsOf(call, corporate.id);
  });

  service.post('inventory/products/:categoryId/create', (call) => {
    const category = categoryOf(call, call.param('categoryId'));
    const { corporateId } = call.outlet(call.id('companyId'));
    const id = call.world.newId();
    // The fields from the body come last, over defaults that this form does not ask for. If
    // fieldsOf refuses, neither the product nor its place in the category has been stored yet.
    const product: ProductRecord = {
      id,
      corporateId,
      category: category.description,
      supplier: '',
      unitCost: 0,
      caseSize: 1,
      packSize: 1,
      ...fieldsOf(call, corporateId),
    };
    call.world.stock.products.set(id, product);
    category.productIds.push(id);
    return asProduct(product);
  });

  service.get('inventory/products/:productId', (call) => asProduct(productOf(call)));

  service.put('inventory/products/:productId', (call) => {
    const product = productOf(call);
    // Object.assign changes the stored record itself. The fields are checked before it runs, so a
    // refused body leaves the product as it was.
    return asProduct(Object.assign(product, fieldsOf(call, product.corporateId)));
  });

  service.delete('inventory/products/:productId', (call) => {
    const product = productOf(call);
    const { categories, stock } = call.world;
    // Has to come before the changes below, so that a refused product keeps its categories.
    if (stock.placements.some(({ productId }) => productId === product.id)) {
      throw new Refusal(409, 'This product stands in a stock location.');
    }
    // The record stays in the map, because supplier products still look up its description by id.
    product.discontinued = true;
    for (const category of categories) {
      category.productIds = category.productIds.filter((id) => id !== product.id);
    }
    return { success: true };
  });
}

/** What an outlet keeps in stock: of one category, or found by name. */
export function stockItems(call: Call, outlet: OutletRecord) {
  const categoryId = call.query('category');
  // Null means that no category was asked for and lets all products through, while a category
  // without products gives an empty list and so no items.
  const filed = categoryId ? categoryOf(call, categoryId).productIds : null;
  // Discontinued products are listed too, unless the query says exactly 'false'.
  return productsOf(call, outlet.corporateId, call.query('description'))
    .filter(({ id }) => !filed || filed.includes(id))
    .filter(({ discontinued }) => call.query('discontinued') !== 'false' || !discontinued)
    .map(asProduct);
}

/** As the service sends a product of the stock. */
export function asProduct(product: ProductRecord) {
  const { id, corporateId, code, description, unitId, unitPackSize, discontinued } = product;
  return {
    id,
    companyId: corporateId,
    stockCode: code,
    description,
    unitId,
    inventoryUnitPackSize: unitPackSize ?? 1,
    inventoryItem: true,
    discontinued: discontinued ?? false,
  };
}

/**
 * Many products may share a unit. The map keeps one entry per unitId, with the description of the
 * last product that has it.
 */
export function unitsOf(call: Call, corporateId: string) {
  const units = new Map<string, string>();
  for (const product of call.world.stock.products.values()) {
    if (product.corporateId === corporateId) units.set(product.unitId, product.unitDescription);
  }
  return [...units].map(([id, description]) => ({ id, description }));
}

export function unitOf(call: Call, corporateId: string, id: string) {
  const unit = unitsOf(call, corporateId).find((its) => its.id === id);
  if (!unit) throw new Refusal(400, 'There is no such unit.');
  return unit;
}

function productOf(call: Call): ProductRecord {
  const product = call.world.stock.products.get(call.param('productId'));
  if (!product) throw new Refusal(404, 'There is no such product.');
  call.corporate(product.corporateId);
  return product;
}

/**
 * The unit's description is copied onto the product along with its id, since unitsOf reads both
 * from there.
 */
function fieldsOf(call: Call, corporateId: string) {
  const { stockCode, description, inventoryUnitPackSize } = call.body;
  if (!stockCode || !description) throw new Refusal(400, 'A product needs a name and a code.');
  const unit = unitOf(call, corporateId, call.id('unitId'));
  return {
    code: String(stockCode),
    description: String(description),
    unitId: unit.id,
    unitDescription: unit.description,
    unitPackSize: Number(inventoryUnitPackSize),
  };
}
