/*
 * Stores and lists the locations of the outlets in one table. Inserts here strip the figures, so a
 * new row has none until the two update methods write them; nothing in this class works them out
 * from count lines. One row may hold the overall totals instead of a real location, and several
 * methods treat it apart. The class is abstract, and its subclasses share its database.
 */
import { inject } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import type { Id } from '../../core/database/local-ids';
import { SqliteService } from '../../core/database/sqlite.service';
import { deleteLocationsAndOverallTotal, withoutFigures } from './copy-count';
import { type StockLocation, type StockLocationRecord, stockLocations } from './stock-take-tables';

/** The stock locations of the outlets. Their figures are those of the count that was opened last. */
export abstract class StockLocations {
  protected readonly sqlite = inject(SqliteService);

  createLocationTable(): Promise<SqlResult> {
    return stockLocations.create(this.sqlite);
  }

  checkIfLocationTableExists(): Promise<{ name: string }[]> {
    return stockLocations.lookUp(this.sqlite);
  }

  addLocation(location: StockLocationRecord): Promise<SqlResult> {
    return stockLocations.insert(this.sqlite, withoutFigures(location));
  }

  /** Those stored already stay as they are. */
  addMissingLocations(locations: readonly StockLocationRecord[]): Promise<void> {
    // With IGNORE a row whose key is taken is skipped instead of failing the insert.
    return stockLocations.insertMany(this.sqlite, locations.map(withoutFigures), 'IGNORE');
  }

  addOverallTotalsLocation(id: Id, companyId: Id, code: string, name: string): Promise<SqlResult> {
    // Pass '0' as id and OVERALL TOTALS as name: deleting finds this row by the id, and
    // getLocationsExceptOverallTotals leaves it out by the name.
    return this.addLocation({ id, companyId, code, name });
  }

  /** With the overall totals, when they are stored for this outlet. */
  getLocations(outletId: Id): Promise<StockLocation[]> {
    return stockLocations.find(this.sqlite, { companyId: outletId });
  }

  getLocationsExceptOverallTotals(outletId: Id): Promise<StockLocation[]> {
    return stockLocations.select(
      this.sqlite,
      "WHERE companyId = ? AND name <> 'OVERALL TOTALS' ORDER BY rowid",
      [outletId],
    );
  }

  /** Those that hold lines of the count. */
  getLocationsLocal(outletId: Id, countId: Id): Promise<StockLocation[]> {
    // A location without lines in this count drops out, and so does the overall totals row unless
    // a line names its id.
    return stockLocations.select(
      this.sqlite,
      `WHERE companyId = ?
       AND id IN (SELECT locationId FROM stock_take_line WHERE stockTakeId = ?) ORDER BY rowid`,
      [outletId, countId],
    );
  }

  getLocation(locationId: Id): Promise<StockLocation[]> {
    return stockLocations.find(this.sqlite, { id: locationId });
  }

  getLocationsAndTotalProducts(
    outletId: Id,
  ): Promise<Pick<StockLocation, 'id' | 'name' | 'totalItems'>[]> {
    // Reads the stored figure and counts nothing, so totalItems is null until updateLocationTotal
    // has run for the location.
    return this.sqlite.getItems(
      'SELECT id, name, totalItems FROM location WHERE companyId = ? ORDER BY rowid',
      [outletId],
    );
  }

  updateLocationTotal(locationId: Id, totalItems: number): Promise<SqlResult> {
    return stockLocations.update(this.sqlite, { totalItems }, { id: locationId });
  }

  updateLocationCountedTotal(locationId: Id, countedItems: number): Promise<SqlResult> {
    return stockLocations.update(this.sqlite, { countedItems }, { id: locationId });
  }

  deleteLocations(outletId: Id): Promise<SqlResult> {
    // Takes the overall totals along only when their row bears this outlet's id.
    return stockLocations.delete(this.sqlite, { companyId: outletId });
  }

  deleteLocationsAndOverallTotal(outletId: Id): Promise<SqlResult> {
    // Calls the imported function of the same name, not this method.
    return deleteLocationsAndOverallTotal(this.sqlite, outletId);
  }

  /**
   * Called without an outlet, empties the table. With one it deletes nothing, for the outlet's other counts
   * need its locations.
   */
  async deleteLocalCountLocations(...outletId: [] | [Id]): Promise<void> {
    // The number of arguments decides, not their value: a call with undefined has one argument and
    // deletes nothing, so a missing id cannot empty the table.
    if (!outletId.length) await stockLocations.delete(this.sqlite, {});
  }

  dropLocationTable(): Promise<SqlResult> {
    return stockLocations.drop(this.sqlite);
  }
}
