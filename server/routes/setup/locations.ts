/*
 * Registers the routes that list, add and delete stock locations, and that read, reorder and clear
 * what stands on them. A route with a location in its path resolves it through locationOf and then
 * mostly reads the placements through shelfOf. A shelf has no list of its own: it is filtered out
 * of the shared placements on each call and sorted by itemOrder. That array is temporary but holds
 * the stored records, so setting a field on a record lasts, while removing a record has to happen
 * on the shared list.
 */
import type { LocationRecord, PlacementRecord } from '../../sample/stock';
import { Refusal, type Call, type Service } from '../../service';
import { mayDo } from '../permissions';
import { asProduct } from './products';

/** The stock locations of an outlet, and the order on their shelves. */
export function locationSetupRoutes(service: Service): void {
  service.get('InventoryWebService/locations', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    return call.world.stock.locations.filter(({ companyId }) => companyId === outlet.id);
  });

  service.post('InventoryWebService/locations', (call) => {
    const location: LocationRecord = {
      id: call.world.newId(),
      companyId: call.outlet(call.id('companyId')).id,
      code: call.text('code'),
      name: call.text('name'),
    };
    call.world.stock.locations.push(location);
    return location;
  });

  service.delete('inventory/productLocations/locations/:outletId/:locationId', (call) => {
    const { stock } = call.world;
    const location = locationOf(call);
    const isEmpty = !shelfOf(call, location).length;
    if (!isEmpty && !mayDo(call.person, 'CAN_DELETE_NON_EMPTY_STOCK_LOCATIONS')) {
      return { result: 'FAIL', message: 'There are products in this location.' };
    }
    stock.locations.splice(stock.locations.indexOf(location), 1);
    // Goes with the location, or its placements would stay behind under an id that locationOf no
    // longer finds.
    removeWhere(stock.placements, ({ locationId }) => locationId === location.id);
    return { result: 'SUCCESS' };
  });

  service.get('inventory/productLocations/v2/:locationId/products', (call) =>
    withProducts(call, shelfOf(call, locationOf(call))),
  );

  service.get('inventory/productLocations/:locationId/products', (call) =>
    shelfOf(call, locationOf(call)),
  );

  service.put('inventory/productLocations/:locationId/products/reorder', (call) => {
    const shelf = shelfOf(call, locationOf(call));
    const from = shelf.findIndex(({ id }) => id === call.id('productLocationId'));
    const to = Number(call.body['newPosition']);
    if (from < 0) throw new Refusal(404, 'This product has no place here.');
    // Positions count from 0, so a shelf of 3 products accepts 0, 1 and 2.
    if (!Number.isInteger(to) || to < 0 || to >= shelf.length) {
      throw new Refusal(400, '"newPosition" is no place of this shelf.');
    }
    // The inner splice runs first and takes the record out, so the outer one inserts into the
    // shortened list: moving 0 to 2 in [A, B, C] leaves [B, C] and ends as [B, C, A].
    shelf.splice(to, 0, ...shelf.splice(from, 1));
    // This saves the new order, as the shelf array itself is thrown away.
    for (const [itemOrder, placement] of shelf.entries()) placement.itemOrder = itemOrder;
    return withProducts(call, shelf);
  });

  service.delete('inventory/productLocations/:locationId/products/:id', (call) => {
    const placement = shelfOf(call, locationOf(call)).find(({ id }) => id === call.param('id'));
    if (!placement) throw new Refusal(404, 'This product has no place here.');
    const { placements } = call.world.stock;
    // The gap left in itemOrder does no harm, since shelfOf only compares the numbers.
    placements.splice(placements.indexOf(placement), 1);
    return { success: true };
  });
}

function locationOf(call: Call): LocationRecord {
  const id = call.param('locationId');
  const location = call.world.stock.locations.find((its) => its.id === id);
  if (!location) throw new Refusal(404, 'There is no such location.');
  call.outlet(location.companyId);
  return location;
}

/**
 * The filter makes a new array, so sorting it leaves the shared list in its own order.
 */
function shelfOf(call: Call, location: LocationRecord): PlacementRecord[] {
  return call.world.stock.placements
    .filter(({ locationId }) => locationId === location.id)
    .sort((a, b) => a.itemOrder - b.itemOrder);
}

function withProducts(call: Call, shelf: PlacementRecord[]) {
  const { products } = call.world.stock;
  return shelf.map((placement) => ({
    ...placement,
    product: asProduct(products.get(placement.productId)!),
  }));
}

/**
 * Empties and refills the same array, so whoever holds a reference to the list sees the change.
 */
export function removeWhere<T>(list: T[], isGone: (entry: T) => boolean): void {
  list.splice(0, list.length, ...list.filter((entry) => !isGone(entry)));
}
