/*
 * Keeps the category trees by which outlets sort their products. The categories lie in one flat
 * list, linked by `parentCategoryId`, with "0" as the parent of the topmost. Access goes through
 * `categoryOf` for a single category and `treeOf` for a whole tree, and both tie it to the outlets
 * of the person who calls. `asSent` shapes a record for the answer.
 */
import { categoryTreeOf, type CategoryRecord } from '../../sample/category-trees';
import { Refusal, type Call, type Service } from '../../service';

/** How outlets sort their products. */
export function categorySetupRoutes(service: Service): void {
  service.get('inventory/productLocations/config/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return { companyId: outlet.id, categoryTreeId: categoryTreeOf(outlet.id) };
  });

  service.get('inventory/categories/tree/:treeId', (call) => {
    const tree = treeOf(call, call.param('treeId'));
    const text = call.query('description').trim().toLowerCase();
    const parentId = call.query('parent') || '0';
    // A search text looks through the whole tree and disregards the parent; without one, only the
    // direct children of the parent are listed.
    return tree
      .filter(({ parentCategoryId, description }) =>
        text ? description.toLowerCase().includes(text) : parentCategoryId === parentId,
      )
      .map(({ id, description }) => ({ id, description }));
  });

  service.post('inventory/categories/create', (call) => {
    const outlet = call.outlet(call.id('companyId'));
    const treeId = call.id('treeId');
    // A category can be added only to the tree that the outlet itself uses.
    if (treeId !== categoryTreeOf(outlet.id)) throw new Refusal(404, 'There is no such tree.');
    const parentCategoryId = call.id('parentCategoryId');
    // Looking up the parent also refuses one that does not exist. Its path becomes the start of
    // the new one: "Wine" under "/Drinks" gets "/Drinks/Wine", and at the top "/Wine".
    const parent = parentCategoryId === '0' ? null : categoryOf(call, parentCategoryId);
    const description = String(call.body['description'] ?? '');
    const category: CategoryRecord = {
      id: call.world.newId(),
      treeId,
      companyId: outlet.id,
      parentCategoryId,
      description,
      code: String(call.body['code'] ?? ''),
      path: `${parent?.path ?? ''}/${description}`,
      productIds: [],
    };
    call.world.categories.push(category);
    return asSent(category);
  });

  service.get('inventory/categories/:categoryId', (call) =>
    asSent(categoryOf(call, call.param('categoryId'))),
  );

  service.put('inventory/categories/:categoryId', (call) => {
    const category = categoryOf(call, call.param('categoryId'));
    const { description, code } = call.body;
    // Changes the stored record in place; its id, tree and parent stay as they are.
    Object.assign(category, { description, code });
    return asSent(category);
  });

  service.delete('inventory/categories/:categoryId', (call) => {
    const category = categoryOf(call, call.param('categoryId'));
    const { categories } = call.world;
    // Both products and subcategories block a deletion, as either would be left pointing to a
    // category that is gone.
    const isEmpty =
      !category.productIds.length &&
      !categories.some(({ parentCategoryId }) => parentCategoryId === category.id);
    if (!isEmpty) throw new Refusal(409, 'This category is not empty.');
    categories.splice(categories.indexOf(category), 1);
    return { success: true };
  });
}

/** A category of an outlet that the signed-in person may use. */
export function categoryOf(call: Call, id: string): CategoryRecord {
  const category = call.world.categories.find((its) => its.id === id);
  if (!category) throw new Refusal(404, 'There is no such category.');
  // Called for its check of the outlet alone; the result is not needed.
  call.outlet(category.companyId);
  return category;
}

function treeOf(call: Call, treeId: string): CategoryRecord[] {
  // A tree has no owner of its own: it may be read when at least one of the person's outlets uses
  // it.
  const owner = call.person.outletIds.find((outletId) => categoryTreeOf(outletId) === treeId);
  if (!owner) throw new Refusal(404, 'There is no such category tree.');
  return call.world.categories.filter((category) => category.treeId === treeId);
}

/**
 * `productIds` serves the check for emptiness and is not sent. The rest is a copy, so the stored
 * record keeps its list.
 */
function asSent({ productIds: _, ...category }: CategoryRecord) {
  return category;
}
