/*
 * Lists, adds, changes and deletes the sample items, which live in one array of the world that all
 * callers share. Changes are made to that array in place.
 */
import type { World } from '../sample/world';
import { Refusal, type Call, type Service } from '../service';

/** Items with which sample screens show how to add, change and delete. */
export function sampleItemRoutes(service: Service): void {
  service.get('RestWebServiceManager/itemsListJSON', (call) => ({
    items: call.world.sampleItems,
  }));

  service.post('RestWebServiceManager/items/add', (call) => {
    call.world.sampleItems.push({ id: call.world.newId(), ...sentItem(call) });
  });

  service.put('RestWebServiceManager/items/update', (call) => {
    // The stored item is overwritten in place and keeps its id, since `sentItem` returns none.
    Object.assign(itemOf(call, call.id('id')), sentItem(call));
  });

  service.delete('RestWebServiceManager/items/:id', (call) => {
    const { sampleItems } = call.world;
    // `itemOf` refuses an unknown id first; otherwise `indexOf` could give -1 and `splice` would
    // remove the last item.
    sampleItems.splice(sampleItems.indexOf(itemOf(call, call.param('id'))), 1);
  });
}

function sentItem(call: Call): { description: string; price: string } {
  // The price is kept as text: 0 becomes "0", a missing one "".
  return { description: call.text('description'), price: String(call.body['price'] ?? '') };
}

function itemOf(call: Call, id: string): World['sampleItems'][number] {
  const item = call.world.sampleItems.find((one) => one.id === id);
  if (!item) throw new Refusal(404, 'There is no such item.');
  return item;
}
