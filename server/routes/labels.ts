/*
 * Answers requests for label templates, label categories and the products filed under them, and
 * records which labels were printed. The product list and the search both pick categories first
 * and then let productsIn collect the products of those categories. What a person may reach is
 * settled on the way: through the outlet in the path, through the person's own outlets, or through
 * the corporate of the person's home. Retiring and printing change call.world.labels in place, so
 * later requests see the result.
 */
import type { LabelCategory, LabelProduct } from '../sample/labels';
import { Refusal, type Call, type Service } from '../service';
import { mayDo } from './permissions';
import { productOf } from './products';

export function labelRoutes(service: Service): void {
  service.get('printing/templates', (call) => call.world.labels.templates);

  service.get('inventory/labels/categories/:outletId', categoriesOf);

  service.get('inventory/labels/products/:outletId', (call) => {
    const wanted = call.query('categoryId');
    // An unknown category is refused, but a known one that categoriesOf leaves out, such as one
    // that holds inventory when includeInventory is not "true", gives an empty list.
    if (wanted && !call.world.labels.categories.some(({ id }) => id === wanted)) {
      throw new Refusal(404, 'There is no such label category.');
    }
    // Another outlet's category is empty here.
    return productsIn(
      call,
      categoriesOf(call).filter(({ id }) => !wanted || id === wanted),
    );
  });

  service.get('inventory/labels/search/:treeId', (call) => {
    const tree = call.world.labels.categories.filter(
      ({ treeId, companyId }) => treeId === call.param('treeId') && isMine(call, companyId),
    );
    // Unknown trees and trees of outlets that the person lacks get the same answer. The check must
    // also stay ahead of tree[0], which needs at least one category.
    if (!tree.length) throw new Refusal(404, 'There is no such category tree.');
    const { corporateId } = tree[0];
    const searched =
      call.query('everywhere') === 'true'
        ? call.world.labels.categories.filter((category) => category.corporateId === corporateId)
        : tree;
    // An empty term is contained in any text, so it finds all products of the searched categories.
    const text = call.query('searchTerm').trim().toLowerCase();
    // The line break between name and code keeps a term from matching across the end of one and
    // the start of the other.
    const found = productsIn(call, searched).filter((product) =>
      `${product.description}\n${product.stockCode}`.toLowerCase().includes(text),
    );
    // Outlets have products of the same name.
    const byName = new Map(found.reverse().map((product) => [product.description, product]));
    // A Map keeps the last value set for a key, so the reversal lets the first product found win.
    // Of Soup from outlet 1, Bread, and Soup from outlet 2, the Soup of outlet 1 and Bread remain.
    // The reversed array is the fresh one from filter, not the stored list.
    return { products: [...byName.values()] };
  });

  service.delete('inventory/labels/products/:productId', (call) => {
    const product = known(call, call.param('productId'));
    if (!mayDo(call.person, 'Product Management')) {
      throw new Refusal(403, 'You may not retire labels.');
    }
    // The record stays in the list with this mark, since printed labels go on naming it by its id.
    product.discontinued = true;
    return { success: true };
  });

  service.get('inventory/v2/products/:productId', (call) => {
    // Type and cost come from productOf in either case. The other fields come from the label
    // record where there is one, because it holds label data that the general product form need
    // not have.
    const { productType, unitCost, ...product } = productOf(call, call.param('productId'));
    const label = call.world.labels.products.find(({ id }) => id === product.id);
    return { ...(label ?? product), productType, costPrice: unitCost };
  });

  service.post('printing/printedLabels', (call) => {
    const outlet = call.outlet(call.id('companyID'));
    const product = known(call, call.id('productID'));
    call.staff(call.id('userID'));
    for (const field of ['printed', 'expired']) {
      // This checks the written form, as in 2025-03-09, and not the calendar.
      if (!/^\d{4}-\d\d-\d\d$/.test(call.text(field))) {
        throw new Refusal(400, `"${field}" is no day.`);
      }
    }
    const { labelNr, batchNr } = call.body;
    // Number.isFinite does not convert, so "12" sent as text is refused just like a missing
    // number.
    if (!Number.isFinite(labelNr) || !Number.isFinite(batchNr)) {
      throw new Refusal(400, 'The numbers of the label are missing.');
    }
    // The body is spread first, so that an id sent along cannot replace the new one.
    const label = {
      ...call.body,
      id: call.world.newId(),
      companyID: outlet.id,
      productID: product.id,
      labelNr,
      batchNr,
    };
    call.world.labels.printed.push(label);
    return { id: label.id };
  });
}

function categoriesOf(call: Call): LabelCategory[] {
  const outlet = call.outlet(call.param('outletId'));
  const withInventory = call.query('includeInventory') === 'true';
  return call.world.labels.categories.filter(
    ({ companyId, holdsInventory }) =>
      companyId === outlet.id && (withInventory || !holdsInventory),
  );
}

function productsIn(call: Call, categories: LabelCategory[]): LabelProduct[] {
  const ids = new Set(categories.map(({ id }) => id));
  return call.world.labels.products.filter(({ categoryId }) => ids.has(categoryId));
}

function isMine(call: Call, outletId: string): boolean {
  return call.person.outletIds.includes(outletId);
}

function known(call: Call, id: string): LabelProduct {
  const { corporateId } = call.world.homeOf(call.person);
  const product = call.world.labels.products.find((entry) => entry.id === id);
  // A product that was not found has an undefined corporate, which differs from the person's, so
  // one comparison covers both the unknown and the foreign product.
  if (product?.corporateId !== corporateId) throw new Refusal(404, 'There is no such product.');
  return product;
}
