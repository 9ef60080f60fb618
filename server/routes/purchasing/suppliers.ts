/*
 * Answers which suppliers, delivery days and par lists an outlet has, and gives the other
 * purchasing code its lookups of suppliers and partners. Those lookups also guard access:
 * supplierOf goes through call.outlet, and partnerOf builds on it with a check against one
 * particular outlet. What a supplier sells comes back as product records with the supplier's own
 * sizes and price laid over them, so callers can treat them like any other product.
 */
import { parLevels } from '../../sample/purchasing/order-lines';
import type { SupplierRecord } from '../../sample/purchasing/suppliers';
import type { ProductRecord } from '../../sample/stock';
import { Refusal, type Call, type Service } from '../../service';
import { unitsOf } from '../setup/products';

/** Who delivers to an outlet and when, and how much the outlet wants to hold. */
export function supplierRoutes(service: Service): void {
  service.get('InventoryWebService/partners/suppliers', (call) => {
    const outlet = call.outlet(call.query('ownerCompanyId'));
    // Discontinued suppliers are left out of this list only; supplierOf still finds them, so that
    // their existing orders can be read.
    return call.world.suppliers
      .filter(({ companyId, discontinued }) => companyId === outlet.id && !discontinued)
      .map(({ id, name, code, masterCompanyId }) => ({ id, name, code, masterCompanyId }));
  });

  service.get('inventory/deliverySchedule/supplier/:supplierId', (call) => {
    const { id, deliveryDays } = supplierOf(call, call.param('supplierId'));
    return { partnerCompanyId: id, days: deliveryDays.map((dayOfWeek) => ({ dayOfWeek })) };
  });

  service.get('inventory/parLists/company/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return call.world.parLists
      .filter(({ companyId }) => companyId === outlet.id)
      .map(({ id, name }) => ({ id, name }));
  });

  service.get('inventory/parLists/:listId', (call) => {
    const { parLists, stock } = call.world;
    const list = parLists.find(({ id }) => id === call.param('listId'));
    if (!list) throw new Refusal(404, 'There is no such par list.');
    // The list names its outlet, so access can be checked only after the list is found.
    const outlet = call.outlet(list.companyId);
    const placed = stock.placements.filter(({ companyId }) => companyId === outlet.id);
    // A product may be placed in several spots of an outlet; the set makes it appear once.
    const products = [...new Set(placed.map(({ productId }) => productId))].map((productId) => {
      // The list's share scales both levels alike: a parLevel of 20 and a reorderLevel of 8 with a
      // share of 0.5 become 10 and 4.
      const { parLevel, reorderLevel } = parLevels(stock.products.get(productId)!);
      return {
        productId,
        maxLevel: parLevel * list.share,
        reorderLevel: reorderLevel * list.share,
      };
    });
    return { id: list.id, name: list.name, products };
  });
}

/** What a supplier has for its outlet, in the sizes and at the price agreed. */
export function productsSoldBy(call: Call, { id, corporateId }: SupplierRecord): ProductRecord[] {
  const { supplierProducts, stock } = call.world;
  // Collected once, so that each product below finds its unit's description without another
  // search.
  const units = new Map(unitsOf(call, corporateId).map((unit) => [unit.id, unit.description]));
  return supplierProducts
    .filter(({ supplierId }) => supplierId === id)
    .map(({ productId, unitId, caseSize, packSize, cost }) => {
      const product = stock.products.get(productId)!;
      // The product's id and its other fields stay, so the result can still be matched with order
      // lines by product. Unit, sizes and cost come from the supplier's entry, with the numbers
      // converted for the reckoning that follows. A unit without a description of its own falls
      // back to the product's.
      return {
        ...product,
        unitId,
        unitDescription: units.get(unitId) ?? product.unitDescription,
        caseSize: Number(caseSize),
        packSize: Number(packSize),
        unitCost: Number(cost),
      };
    });
}

/** Found by the id that it has for one of the signed-in person's outlets. */
export function supplierOf(call: Call, id: string): SupplierRecord {
  const supplier = call.world.suppliers.find((its) => its.id === id);
  if (!supplier) throw new Refusal(404, 'There is no such supplier.');
  // The result is not needed; the call makes sure that the supplier's outlet is open to this
  // person.
  call.outlet(supplier.companyId);
  return supplier;
}

/** A supplier of the outlet, or another outlet that gives to it or takes from it. */
export function partnerOf(call: Call, id: string, outletId: string) {
  const outlet = call.outlet(outletId);
  const other = call.world.outlet(id);
  // The outlet itself, or one of another corporate, does not count as a partner and falls through
  // to the search among suppliers, which ends in a 404 unless the id is found there.
  if (other && other.id !== outlet.id && other.corporateId === outlet.corporateId) return other;
  const supplier = supplierOf(call, id);
  // A person may have several outlets, so having access to the supplier does not yet mean that it
  // delivers to this one.
  if (supplier.companyId !== outlet.id) {
    throw new Refusal(400, 'This supplier does not deliver to the outlet.');
  }
  return supplier;
}
