/*
 * Keeps the shelf places of products in a local table and answers questions about them by outlet.
 * A download replaces the whole table in one transaction, while single placements can be added or
 * removed between downloads. It also looks into the tables of transaction headers and lines, which
 * are defined elsewhere and not created here.
 */
import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import type { Id } from '../../core/database/local-ids';
import { type RecordOf, required, type RowOf, StoredTable, text } from '../../core/database/rows';
import { SqliteService } from '../../core/database/sqlite.service';
import { type TransactionLine, transactionHeaders, transactionLines } from './transaction-tables';

/** Where a product stands: the lower its `itemOrder`, the earlier it comes on the shelf. */
const placements = new StoredTable('product_location', {
  id: required.text(),
  companyId: required.text(),
  productId: required.text(),
  locationId: required.text(),
  itemOrder: required.numeric(),
  stockCountUnitId: text(),
  caseSize: text(),
  packSize: text(),
  caseDescription: text(),
  packDescription: text(),
});
export type ProductLocation = RowOf<typeof placements>;
/**
 * The form that is handed in for storing; the columns declared with plain `text()` may be left out
 * of it.
 */
export type ProductLocationRecord = RecordOf<typeof placements>;

/** Where the products of an outlet stand, as the server told last. */
@Injectable({ providedIn: 'root' })
export class OfflineOrdersService {
  private readonly sqlite = inject(SqliteService);

  createProductLocationTable(): Promise<SqlResult> {
    return placements.create(this.sqlite);
  }

  /**
   * An empty array means that the table is missing; otherwise its one row carries the table's
   * name.
   */
  checkIfProductLocationTableExists(): Promise<{ name: string }[]> {
    return placements.lookUp(this.sqlite);
  }

  checkIfTransactionHeaderTableExists(): Promise<{ name: string }[]> {
    return transactionHeaders.lookUp(this.sqlite);
  }

  checkIfTransactionLineTableExists(): Promise<{ name: string }[]> {
    return transactionLines.lookUp(this.sqlite);
  }

  /** Puts a download in the place of all that is stored, of every outlet; creates the table when it is missing. */
  replaceProductLocations(productLocations: readonly ProductLocationRecord[]): Promise<void> {
    // Both steps go through `tx`, so a failure midway rolls back and the earlier placements stay.
    return this.sqlite.transaction(async (tx) => {
      await placements.create(tx);
      // The empty condition matches every row; `{ companyId }` would spare the other outlets.
      await placements.replace(tx, {}, productLocations);
    });
  }

  /**
   * Needs the table to exist, and rejects when the id is already stored.
   */
  addProductLocation(productLocation: ProductLocationRecord): Promise<SqlResult> {
    // Only null and undefined turn into empty text; a case size of 12 is kept.
    return placements.insert(this.sqlite, {
      ...productLocation,
      stockCountUnitId: productLocation.stockCountUnitId ?? '',
      caseSize: productLocation.caseSize ?? '',
      packSize: productLocation.packSize ?? '',
      caseDescription: productLocation.caseDescription ?? '',
      packDescription: productLocation.packDescription ?? '',
    });
  }

  getProductLocations(companyId: Id): Promise<ProductLocation[]> {
    return placements.find(this.sqlite, { companyId });
  }

  /**
   * Gives one row even for an outlet without placements, with a total of 0.
   */
  getProductLocationsCount(companyId: Id): Promise<{ totalProductsInDB: number }[]> {
    return this.sqlite.getItems(
      'SELECT count(id) AS totalProductsInDB FROM product_location WHERE companyId = ?',
      [companyId],
    );
  }

  deleteItemsFromProductLocation(companyId: Id): Promise<SqlResult> {
    return placements.delete(this.sqlite, { companyId });
  }

  /**
   * All three must match: removing gin from the cellar leaves gin at the bar.
   */
  deleteProductByProductAndLocationId(
    companyId: Id,
    productId: Id,
    locationId: Id,
  ): Promise<SqlResult> {
    return placements.delete(this.sqlite, { companyId, productId, locationId });
  }

  /**
   * Gives the lines themselves, not their number; a caller that wants the total takes the length.
   */
  getTotalTransactionLinesFromDB(transactionId: Id): Promise<TransactionLine[]> {
    return transactionLines.find(this.sqlite, { transactionId });
  }
}
