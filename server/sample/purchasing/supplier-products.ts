import type { Stock } from '../stock';
import { productsOfSupplier } from './order-lines';
import type { SupplierRecord } from './suppliers';

/** What a supplier charges an outlet for a product. Sizes and cost are kept as they were sent. */
export interface SupplierProductRecord {
  id: string;
  supplierId: string;
  productId: string;
  unitId: string;
  caseSize: number | string;
  packSize: number | string;
  cost: number | string;
}

export function sampleSupplierProducts(
  suppliers: SupplierRecord[],
  stock: Stock,
): SupplierProductRecord[] {
  return suppliers
    .flatMap((supplier) =>
      productsOfSupplier(stock, supplier).map((product) => ({
        supplierId: supplier.id,
        productId: product.id,
        unitId: product.unitId,
        caseSize: product.caseSize,
        packSize: product.packSize,
        cost: product.unitCost,
      })),
    )
    .map((record, index) => ({ id: String(8_100_001 + index), ...record }));
}
