/*
 * Answers the questions that come up while a supplier document is written: who may do what, which
 * partners, products and units can be chosen, and what a unit costs. The routes only read from the
 * world and store nothing; new lines and tax lines are handed out as proposals marked newLine.
 * Costs start from the product's unitCost, which holds for one of its stock units, and costOf
 * converts it where waste is weighed in grams. Outlets and products are looked up through the call
 * or productOf before anything about them is answered.
 */
import { TRANSACTION_TYPE } from '../../../src/common/transactions/transaction-records';
import { OUTLET_TYPE } from '../../sample/corporates';
import { rounded } from '../../sample/purchasing/order-lines';
import { documentLine, proposedTax, taxLine } from '../../sample/purchasing/supplier-documents';
import { Refusal, type Service } from '../../service';
import { productOf, productsOf } from '../products';
import { productsSoldBy } from './suppliers';
import type { ProductRecord } from '../../sample/stock';

/** How a product's cost is found: from the latest prices, or set by the corporate. */
const COST_METHOD = { latest: 1600001, standard: 1600005 };
/**
 * Products of these categories are reported with the standard cost method, all others with the
 * latest prices.
 */
const standardCostCategories = ['Coffee & Tea', 'Frozen'];
/** How far from a standard cost a price may lie. */
const TOLERANCE = 0.05;

/** In which waste can be weighed, too, of what is kept by the kilogram. */
const GRAM = 'G';

const refundReasons = ['Wrong product', 'Damaged', 'Past its date', 'Too warm', 'Not ordered'];

/** What people need while they write a supplier document. */
export function supplierDocumentRoutes(service: Service): void {
  service.get('TransactionServiceManager/configuration/:outletId/:personId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    // One managing role among several is enough for all four permissions below.
    const manages = call.staff(call.param('personId')).roles.some((role) => role.manages);
    const settings = call.world.settings[outlet.id];
    // One setting drives both answers, so the totals of the partner are shown exactly when they
    // are enforced. Anything but the text "true" counts as off.
    const wantsTotals = settings['PURCHASING_ENFORCE_PARTNER_NET_GROSS_MATCH'] === 'true';
    return {
      purchasingCanSeePricing: manages,
      purchasingCanApproveDelivery: manages,
      purchasingCanApproveReturn: manages,
      purchasingCanApproveTransferOut: manages,
      purchasingShowPartnerNetGross: wantsTotals,
      purchasingEnforcePartnerNetGrossMatch: wantsTotals,
    };
  });

  service.get('refundReason/by-supplier/:corporateId/:masterCompanyId', (call) => {
    call.corporate(call.param('corporateId'));
    // The ids follow the position in the list, from 5601 for the first reason to 5605 for the
    // fifth. Inserting or moving a reason would therefore change the meaning of ids already handed
    // out.
    return refundReasons.map((reason, index) => ({ id: String(5601 + index), reason }));
  });

  service.get('InventoryWebService/partners/outlets', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    // Leaves the other outlets of the same corporate, without the asking outlet itself and without
    // head offices.
    return call.world.outlets
      .filter(({ corporateId }) => corporateId === outlet.corporateId)
      .filter(({ id, typeId }) => id !== outlet.id && Number(typeId) !== OUTLET_TYPE.headOffice)
      .map(({ id, name }) => ({ id, name }));
  });

  service.get('inventory/products/company/v2/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    const supplier = call.world.suppliers.find(({ id }) => id === call.query('supplierId'));
    // Stays undefined when no supplier matches the query, and then the filter below lets all
    // products found through. A supplier that sells nothing gives an empty set instead, and so an
    // empty list.
    const sold = supplier && new Set(productsSoldBy(call, supplier).map(({ id }) => id));
    return productsOf(call, outlet.corporateId, call.query('description'))
      .filter(({ id }) => !sold || sold.has(id))
      .map(({ id, description }) => ({ id, description }));
  });

  service.get('inventory/products/:productId', (call) => {
    const { id, description, category } = productOf(call, call.param('productId'));
    const isSet = standardCostCategories.includes(category);
    return {
      id,
      description,
      costCalculationMethod: isSet ? COST_METHOD.standard : COST_METHOD.latest,
    };
  });

  service.get('InventoryWebService/product/costs/:productId', (call) => {
    const product = productOf(call, call.param('productId'));
    // What a unit costs at present, when no price is given to test.
    if (call.query('unitId') && !call.query('unitCost')) {
      // For a product kept by the kilogram at 8.00, the unit G and a pack size of 250 give 8 /
      // 1000 * 250 = 2.
      return {
        calculatedStandardCost: rounded(
          costOf(product, call.query('unitId')) * Number(call.query('packSize')),
          4,
        ),
      };
    }
    const units = Number(call.query('caseSize')) * Number(call.query('packSize'));
    // Written as a negation so that NaN is caught along with zero and negative sizes, before the
    // division.
    if (!(units > 0)) throw new Refusal(400, 'The size is missing.');
    const cost = Number(call.query('unitCost')) / units;
    // A case of 6 packs of 2 at 24.00 holds 12 units, so one costs 2.00. Against a unitCost of
    // 1.95 the difference of 0.05 lies within 5 percent (0.0975); against 1.80 the difference of
    // 0.20 exceeds 0.09. The comparison uses the unrounded cost.
    return {
      withinTolerance: Math.abs(cost - product.unitCost) <= product.unitCost * TOLERANCE,
      calculatedStandardCost: rounded(cost, 4),
      stockUnitSize: 1,
      stockUnitName: product.unitDescription,
    };
  });

  service.get('TransactionServiceManager/transaction/line/new', (call) => {
    const outlet = call.outlet(call.query('companyId'));
    const product = productOf(call, call.query('productId'));
    return { ...documentLine(product, outlet.id), newLine: true };
  });

  service.get('TransactionServiceManager/transaction/line/casepackunits', (call) => {
    const product = productOf(call, call.query('productId'));
    // Only goods are bought by the case.
    if (product.productType !== 'INVENTORY') return [];
    const outletId = call.query('companyId') || call.world.homeOf(call.person).id;
    const { caseSize, packSize } = documentLine(product, call.outlet(outletId).id);
    // A whole case, a single pack and a single unit. With 6 packs of 2 at a unit cost of 1.50 they
    // come to 18.00, 3.00 and 1.50.
    const sizes = [
      [caseSize, packSize],
      [1, packSize],
      [1, 1],
    ].map(([cases, packs]) => ({
      caseSize: cases,
      packSize: packs,
      stockUnitId: product.unitId,
      stockUnitDescription: product.unitDescription,
      defaultCost: rounded(product.unitCost * (cases ?? 1) * (packs ?? 1), 4),
    }));
    if (
      product.unitId === 'KG' &&
      call.query('transactionTypeId') === TRANSACTION_TYPE.wasteAdjustment
    ) {
      // Added after the others because its cost is a thousandth of the kilogram's, not a multiple
      // of it. It is left unrounded: 8.00 a kilogram gives 0.008.
      sizes.push({
        caseSize: 1,
        packSize: 1,
        stockUnitId: GRAM,
        stockUnitDescription: 'gram',
        defaultCost: costOf(product, GRAM),
      });
    }
    // Keeps the first size of each cost. When a pack holds one unit, the pack and the single unit
    // cost the same, and only one of them is offered.
    return sizes.filter(
      (size, index) =>
        sizes.findIndex(({ defaultCost }) => defaultCost === size.defaultCost) === index,
    );
  });

  service.get('TransactionServiceManager/transaction/line/productunits', (call) => {
    const { unitId, unitDescription } = productOf(call, call.query('productId'));
    // The map drops duplicates: a product kept in KG yields two entries, with KG still first but
    // described as "kg" by the later entry.
    const units = new Map([
      [unitId, unitDescription],
      ['KG', 'kg'],
      ['EACH', 'Each'],
    ]);
    return [...units].map(([id, description]) => ({ id, description }));
  });

  service.get('TransactionServiceManager/transaction/taxline/new', (call) => {
    call.outlet(call.query('companyId'));
    const taxAmount = proposedTax(Number(call.query('transactionNetAmount')));
    return { ...taxLine(taxAmount), newLine: true };
  });
}

/**
 * Only the step from kilogram to gram is converted; for any other pair of units the cost comes
 * back as it stands.
 */
function costOf({ unitId, unitCost }: ProductRecord, wantedUnitId: string): number {
  return unitId === 'KG' && wantedUnitId === GRAM ? unitCost / 1000 : unitCost;
}
