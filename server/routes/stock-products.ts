/*
 * Finds products for an outlet and manages their placements, the records that tie a product to a
 * stock location at a position. The outlet is looked up through call.outlet, and its corporate
 * decides which products belong to it. Placements are read together with the units and sizes that
 * emptyLine works out for them, and a new one is added to the stored list at once.
 */
import { covers, emptyLine } from '../count-lines';
import type { PlacementRecord } from '../sample/stock';
import { Refusal, type Call, type Service } from '../service';
import { countType } from './counts';
import { kitchenProducts } from './production-plans';
import { findProducts, productsOf } from './products';
import { stockItems } from './setup/products';

/** Products and their places in the stock locations. */
export function stockProductRoutes(service: Service): void {
  service.get('inventory/products/company/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // The order of these questions matters: stockItem goes before view, and view before recipe,
    // when a request sends more than one.
    if (call.query('stockItem') === 'true') return stockItems(call, outlet);
    if (call.query('view') === 'GENERIC') {
      return findProducts(call, outlet.id, call.query('description'));
    }
    return call.query('recipe') === 'true'
      ? kitchenProducts(call, outlet.id, call.query('description'))
      : productsOf(call, outlet.corporateId, call.query('description'));
  });

  service.get('inventory/counting/stock-take/products', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    const type = countType(call, call.query('stockCountType'), outlet.id);
    // The search covers the whole corporate; covers then keeps what the asked type of count
    // includes.
    return productsOf(call, outlet.corporateId, call.query('searchTerm')).filter((product) =>
      covers(type, product.category),
    );
  });

  service.get('inventory/productLocations/locations/:outletId', locationsOf);
  service.get('inventory/productLocations/locations/:outletId/checkNumber/:number', (call) => {
    // Answers true or false: whether the caller's number of locations is still the right one.
    // locationsOf reads the outlet from the path, so this path must name it outletId too.
    return locationsOf(call).length === Number(call.param('number'));
  });
  service.get('inventory/productLocations/company/:outletId', (call) =>
    placementsOf(call).map((placement) => {
      // The two descriptions are taken out by name and the sizes are renamed below, so
      // caseCountSize of a count line goes out as caseSize.
      const { caseDescription, packDescription, ...line } = emptyLine(call.world.stock, placement);
      return {
        ...placement,
        stockCountUnitId: line.stockUnitId,
        caseSize: line.caseCountSize,
        caseDescription,
        packSize: line.packCountSize,
        packDescription,
      };
    }),
  );
  service.get('inventory/productLocations/company/:outletId/checkNumber/:number', (call) => {
    return placementsOf(call).length === Number(call.param('number'));
  });

  service.post('inventory/productLocations/:locationId/products', (call) => {
    const { stock } = call.world;
    const location = stock.locations.find(({ id }) => id === call.param('locationId'));
    if (!location) throw new Refusal(404, 'There is no such location.');
    // The path names only a location, so the outlet to be checked is the one that owns it.
    const outlet = call.outlet(location.companyId);
    const product = stock.products.get(call.id('productId'));
    // An unknown product has no corporate and fails this comparison too, so it gets the same
    // answer as a product of another corporate. Below this line product is certain to exist.
    if (product?.corporateId !== outlet.corporateId) {
      throw new Refusal(404, 'There is no such product.');
    }
    const shelf = stock.placements.filter(({ locationId }) => locationId === location.id);
    // A missing or negative itemOrder means the end of the shelf. After places 0, 1 and 4 the next
    // is 5, and on an empty shelf the -1 in Math.max makes it 0. A sent place is stored as it is,
    // and the other placements don't move.
    const wanted = Number(call.body['itemOrder'] ?? -1);
    const placement: PlacementRecord = {
      id: call.world.newId(),
      companyId: outlet.id,
      locationId: location.id,
      productId: product.id,
      itemOrder: wanted < 0 ? Math.max(-1, ...shelf.map(({ itemOrder }) => itemOrder)) + 1 : wanted,
    };
    stock.placements.push(placement);
    return placement;
  });

  service.get('InventoryWebService/inventory/count/line', (call) => {
    const { stock } = call.world;
    // A productLocationId decides alone if it is sent. Otherwise product and location must both
    // fit, and the first such placement is taken.
    const placement = stock.placements.find((entry) =>
      call.query('productLocationId')
        ? entry.id === call.query('productLocationId')
        : entry.productId === call.query('productId') &&
          entry.locationId === call.query('locationId'),
    );
    if (!placement) throw new Refusal(404, 'This product has no place there.');
    // The outlet is known only once the placement is found, so it is checked here, before the line
    // is built.
    call.outlet(placement.companyId);
    return emptyLine(stock, placement);
  });
}

function locationsOf(call: Call) {
  const outlet = call.outlet(call.param('outletId'));
  return call.world.stock.locations.filter(({ companyId }) => companyId === outlet.id);
}

/**
 * Gives the stored records themselves, not copies, so callers should spread them before changing a
 * field.
 */
function placementsOf(call: Call): PlacementRecord[] {
  const outlet = call.outlet(call.param('outletId'));
  return call.world.stock.placements.filter(({ companyId }) => companyId === outlet.id);
}
