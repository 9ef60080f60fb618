/*
 * Manages the suppliers of an outlet and the supplier products under them, on paths that are built
 * up from one another, down to companies/supplier/:outletId/:supplierId/products/:recordId. The
 * helpers narrow down in the same way: known finds the supplier and ties it to the outlet,
 * productsOf takes that supplier's records, and recordOf picks one of them. What comes in passes
 * through fieldsOf or termsOf, and what goes out through asSent or withNames. Deleting a supplier
 * only marks it, while deleting a supplier product removes the record.
 */
import type { SupplierProductRecord } from '../../sample/purchasing/supplier-products';
import type { SupplierRecord } from '../../sample/purchasing/suppliers';
import { Refusal, type Call, type Service } from '../../service';
import { supplierOf } from '../purchasing/suppliers';
import { removeWhere } from './locations';
import { unitOf } from './products';

const SUPPLIER_TYPE = 3;

/** The suppliers of an outlet, and what they charge for their products. */
export function supplierSetupRoutes(service: Service): void {
  const suppliers = 'companies/supplier/:outletId';
  service.get(suppliers, (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // Only the exact text 'false' hides discontinued suppliers; without the parameter they are
    // included.
    const withAll = call.query('includeDiscontinued') !== 'false';
    return call.world.suppliers
      .filter(
        ({ companyId, discontinued }) => companyId === outlet.id && (withAll || !discontinued),
      )
      .map(asSent);
  });

  service.post(suppliers, (call) => {
    const { id: companyId, corporateId } = call.outlet(call.param('outletId'));
    const supplier: SupplierRecord = {
      id: call.world.newId(),
      companyId,
      corporateId,
      masterCompanyId: call.world.newId(),
      deliveryDays: [],
      reachable: true,
      ...fieldsOf(call),
    };
    call.world.suppliers.push(supplier);
    return asSent(supplier);
  });

  const supplier = `${suppliers}/:supplierId`;
  service.get(supplier, (call) => asSent(known(call)));
  // The body replaces the contact as a whole, so a phone number that is not sent again is gone
  // afterwards. A body without discontinued set to true also brings a deleted supplier back.
  service.put(supplier, (call) => asSent(Object.assign(known(call), fieldsOf(call))));
  service.delete(supplier, (call) => {
    known(call).discontinued = true;
    return { success: true };
  });

  const products = `${supplier}/products`;
  service.get(products, (call) => productsOf(call).map((record) => withNames(call, record)));

  service.post(products, (call) => {
    const { id: supplierId, corporateId } = known(call);
    const product = call.world.stock.products.get(call.id('productId'));
    // An unknown id gives undefined, which differs from the corporate's id, so this one test
    // refuses both a missing product and one of another corporate.
    if (product?.corporateId !== corporateId) throw new Refusal(404, 'There is no such product.');
    // The terms are checked while the record is built, so a refusal comes before anything is
    // stored.
    const record = {
      id: call.world.newId(),
      supplierId,
      productId: product.id,
      ...termsOf(call),
    };
    call.world.supplierProducts.push(record);
    return withNames(call, record);
  });

  const product = `${products}/:recordId`;
  service.get(product, (call) => withNames(call, recordOf(call)));
  // Both lookups run before the assignment. As termsOf returns neither id, supplierId nor
  // productId, a record cannot move to another supplier or product.
  service.put(product, (call) => withNames(call, Object.assign(recordOf(call), termsOf(call))));
  service.delete(product, (call) => {
    const { id } = recordOf(call);
    removeWhere(call.world.supplierProducts, (its) => its.id === id);
    return { success: true };
  });
}

function known(call: Call): SupplierRecord {
  const supplier = supplierOf(call, call.param('supplierId'));
  // The path names outlet and supplier separately, so a supplier reached under the wrong outlet is
  // refused as if it did not exist.
  if (supplier.companyId !== call.param('outletId')) {
    throw new Refusal(404, 'This outlet has no such supplier.');
  }
  return supplier;
}

function fieldsOf(call: Call) {
  const { code, email, phone, contactName, web, discontinued } = call.body;
  const { address1, address2, address3, address4, address5 } = call.body;
  const address = { address1, address2, address3, address4, address5 };
  return {
    name: call.text('name'),
    code: String(code ?? ''),
    contact: { email, phone, contactName, web, ...address },
    discontinued: discontinued === true,
  };
}

/**
 * The contact is stored as a nested object but sent flat, next to the name and code.
 */
function asSent({ id, name, code, contact, discontinued = false }: SupplierRecord) {
  return { id, name, code, ...contact, discontinued, typeId: SUPPLIER_TYPE };
}

function productsOf(call: Call): SupplierProductRecord[] {
  const { id } = known(call);
  return call.world.supplierProducts.filter(({ supplierId }) => supplierId === id);
}

function recordOf(call: Call): SupplierProductRecord {
  const record = productsOf(call).find(({ id }) => id === call.param('recordId'));
  if (!record) throw new Refusal(404, 'This supplier has no such product.');
  return record;
}

/**
 * In these bodies companyId means the supplier, not the outlet, and it has to agree with the
 * supplier in the path.
 */
function termsOf(call: Call) {
  const supplier = known(call);
  if (call.id('companyId') !== supplier.id) {
    throw new Refusal(400, '"companyId" has to name the supplier.');
  }
  const { caseSize, packSize, cost } = call.body;
  // A missing value becomes NaN and is refused, while a text such as '2.5' counts as a number.
  if ([caseSize, packSize, cost].some((value) => !Number.isFinite(Number(value)))) {
    throw new Refusal(400, 'Sizes and costs are numbers.');
  }
  const unitId = unitOf(call, supplier.corporateId, call.id('unitId')).id;
  return { unitId, caseSize, packSize, cost };
}

/**
 * Sends supplierId under the name companyId, as termsOf expects it back. The product is sure to be
 * found as long as deleting one only marks it as discontinued.
 */
function withNames(call: Call, { supplierId, ...record }: SupplierProductRecord) {
  const supplier = supplierOf(call, supplierId);
  return {
    ...record,
    companyId: supplierId,
    productDescription: call.world.stock.products.get(record.productId)!.description,
    unitDescription: unitOf(call, supplier.corporateId, record.unitId).description,
  };
}
