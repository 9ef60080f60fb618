/*
 * Stores the lines of counts and answers questions about them, mostly in SQL. One shared
 * condition, COUNTED, decides throughout whether a line has been counted, and a few private
 * methods build the queries for which the public ones supply location, order or condition. Most
 * figures are worked out afresh from the lines. The number of complete locations is different: it
 * compares figures stored on the locations, so those must be written through the inherited update
 * methods first.
 */
import type { SqlResult } from '../../../platform/ports';
import { type Id, orAnother } from '../../core/database/local-ids';
import type { BindValue } from '../../core/database/sql-runner';
import { StockLocations } from './stock-locations';
import { type StockTakeLine, type StockTakeLineRecord, stockTakeLines } from './stock-take-tables';

type Quantity = string | number | null;

/** A product of a count, its quantities summed over all locations. */
export type ProductTotals = Pick<
  StockTakeLine,
  | 'id'
  | 'productDescription'
  | 'caseDescription'
  | 'caseCountSize'
  | 'packDescription'
  | 'packCountSize'
  | 'unitDescription'
> &
  Record<'caseCountQuantity' | 'packCountQuantity' | 'unitCountQuantity', number | null>;

/** True for lines with any quantity; 0 is one. */
const COUNTED = `(ifnull(caseCountQuantity, '') <> '' OR ifnull(packCountQuantity, '') <> ''
  OR ifnull(unitCountQuantity, '') <> '')`;

/** The lines of the counts in progress: a product in a location each. */
export abstract class StockTakeLines extends StockLocations {
  /** Stands for every location of a count; no stored location has it. */
  readonly allLocationsId = -1;

  createStockTakeLineTable(): Promise<SqlResult> {
    return stockTakeLines.create(this.sqlite);
  }

  checkIfStockTakeLineTableExists(): Promise<{ name: string }[]> {
    return stockTakeLines.lookUp(this.sqlite);
  }

  addStockTakeLine(line: StockTakeLineRecord & { Id?: BindValue }): Promise<SqlResult> {
    // An id spelled Id wins over id. It is used as given, without looking for a free one.
    return stockTakeLines.insert(this.sqlite, { ...addedLine(line), id: line.Id ?? line.id });
  }

  /** Adds a line made on the device; when its id is taken, it gets one that begins with it. */
  addNewStockTakeLine(line: StockTakeLineRecord): Promise<SqlResult> {
    // One transaction holds both steps, so that no other write can take the id between finding and
    // using it.
    return this.sqlite.transaction(async (tx) => {
      // With l1 taken, the line may become l11.
      const id = await stockTakeLines.freeId(tx, 'id', orAnother(String(line.id)));
      // addedLine sets newProduct to null, so it is put back after the spread; without it the line
      // would lose its place at the top of getAllCountLinesByShelfOrder.
      return stockTakeLines.insert(tx, { ...addedLine(line), id, newProduct: line.newProduct });
    });
  }

  /**
   * Mind the order: case, unit, pack. The three share a type, so the compiler does not notice a
   * swap.
   */
  updateCountLine(
    caseCountQuantity: Quantity,
    unitCountQuantity: Quantity,
    packCountQuantity: Quantity,
    lineId: Id,
  ): Promise<SqlResult> {
    const quantities = { caseCountQuantity, unitCountQuantity, packCountQuantity };
    // All three quantities are overwritten, so pass the old value of one that should stay. The
    // line is marked as edited even when they are cleared.
    return stockTakeLines.update(this.sqlite, { edited: true, ...quantities }, { id: lineId });
  }

  getAllCountLines(countId: Id): Promise<StockTakeLine[]> {
    return stockTakeLines.find(this.sqlite, { stockTakeId: countId });
  }

  getCountLinesByShelfOrder(countId: Id, locationId: Id): Promise<StockTakeLine[]> {
    return this.linesIn(countId, this.storedLocation(locationId), 'itemOrder');
  }

  getCountLinesByAlphabeticalOrder(countId: Id, locationId?: Id): Promise<StockTakeLine[]> {
    return this.linesIn(countId, this.storedLocation(locationId), 'productDescription');
  }

  /** Lines added on the device come first. */
  getAllCountLinesByShelfOrder(countId: Id, locationId?: Id): Promise<StockTakeLine[]> {
    // Flags are stored as text, so descending order puts 'true' before 'false' and null last.
    return this.linesIn(countId, locationId, 'newProduct DESC');
  }

  getOverallTotalsCountLinesByAlphabetically(countId: Id): Promise<ProductTotals[]> {
    return this.productTotals(countId, 'ORDER BY productDescription');
  }

  getOverallTotalsCountLinesByShelfOrder(countId: Id): Promise<ProductTotals[]> {
    return this.productTotals(countId, '');
  }

  /** Of stock and waste counts alike. */
  getCountedWasteCountLines(countId: Id): Promise<StockTakeLine[]> {
    return this.sqlite.getItems(
      `SELECT * FROM stock_take_line WHERE stockTakeId = ? AND ${COUNTED} ORDER BY rowid`,
      [countId],
    );
  }

  getNonCountedItemsForLocation(
    countId: Id,
    locationId: Id,
  ): Promise<Pick<StockTakeLine, 'id' | 'productDescription'>[]> {
    // NOT works here because COUNTED replaces null before comparing. A bare comparison with null
    // would give null, NOT would leave it null, and lines without quantities would be missing.
    return this.sqlite.getItems(
      `SELECT id, productDescription FROM stock_take_line
       WHERE stockTakeId = ? AND locationId = ? AND NOT ${COUNTED} ORDER BY rowid`,
      [countId, locationId],
    );
  }

  deleteLocalCountLines(countId: Id): Promise<SqlResult> {
    return stockTakeLines.delete(this.sqlite, { stockTakeId: countId });
  }

  dropWasteCountStockTakeLineTable(countId: Id): Promise<SqlResult> {
    // Deletes the lines of this count only; the table stays.
    return this.deleteLocalCountLines(countId);
  }

  dropStockTakeLineTable(): Promise<SqlResult> {
    return stockTakeLines.drop(this.sqlite);
  }

  // Figures

  getTotalItemsByLocation(
    countId: Id,
  ): Promise<{ id: string | null; name: string | null; totalItems: number }[]> {
    return this.linesByLocation(countId, 'totalItems', '');
  }

  getTotalCountedItemsByLocation(
    countId: Id,
  ): Promise<{ id: string | null; name: string | null; countedItems: number }[]> {
    // A location without a counted line gives no row, so read a missing one as 0. COUNTED can go
    // without a table prefix, since the joined location table has no columns of those names.
    return this.linesByLocation(countId, 'countedItems', `AND ${COUNTED}`);
  }

  getTotalCountedItemsForLocation(countId: Id, locationId: Id) {
    const condition = `stockTakeId = ? AND locationId = ? AND ${COUNTED}`;
    return this.numberOfLines('countedItems', condition, countId, locationId);
  }

  /** How many of the outlet's locations that hold lines of the count are counted to the last line. */
  getLocationCountStatus(countId: Id): Promise<{ locationsComplete: number }[]> {
    // Figures not yet written are null, and null = null is not true in SQL, so such a location is
    // not complete. With 1 of 1 lines counted in one location and 1 of 2 in another, the result is
    // 1.
    return this.sqlite.getItems(
      `SELECT count(*) AS locationsComplete FROM location
       WHERE companyId = (SELECT companyId FROM stock_take WHERE id = ?)
       AND id IN (SELECT locationId FROM stock_take_line WHERE stockTakeId = ?)
       AND countedItems = totalItems`,
      [countId, countId],
    );
  }

  getLinesCounted(countId: Id) {
    return this.numberOfLines('allLinesCounted', `stockTakeId = ? AND ${COUNTED}`, countId);
  }

  getLinesNotCounted(countId: Id) {
    // Lines without a product are left out, so this number and that of getLinesCounted need not
    // add up to all lines.
    const condition = `stockTakeId = ? AND productId <> '' AND NOT ${COUNTED}`;
    return this.numberOfLines('allLinesNotCounted', condition, countId);
  }

  getTotalProductsOfCountTypeFromDB(countId: Id) {
    return this.numberOfLines('totalProductsOfCountType', 'stockTakeId = ?', countId);
  }

  getTotalProductsOfLocation(locationId: Id) {
    // Spans all stored counts: a location that appears in two of them has the lines of both
    // counted.
    return this.numberOfLines('totalProductsOfLocation', 'locationId = ?', locationId);
  }

  getTotalProductsFromDB() {
    return this.numberOfLines('totalProducts', 'true');
  }

  getTotalStockTakeLineCount() {
    // The name becomes the key of the result, so callers read it as row['COUNT(*)'].
    return this.numberOfLines('COUNT(*)', 'true');
  }

  /**
   * The name and the condition become part of the statement, so they must be fixed text; values
   * are bound to the question marks in order. Without a GROUP BY there is one row, even when the
   * number is 0.
   */
  private numberOfLines<Name extends string>(
    name: Name,
    condition: string,
    ...values: Id[]
  ): Promise<Record<Name, number>[]> {
    return this.sqlite.getItems(
      `SELECT count(*) AS "${name}" FROM stock_take_line WHERE ${condition}`,
      values,
    );
  }

  private storedLocation(locationId?: Id): Id {
    // The comparison is strict: the text '-1' passes through as an ordinary location id.
    return locationId === this.allLocationsId ? null : locationId;
  }

  private linesIn(countId: Id, locationId: Id, order: string): Promise<StockTakeLine[]> {
    // Null, undefined and empty text mean no filter, while 0 is still a location. The bound values
    // below must match this choice, or their number would differ from that of the question marks.
    const inLocation = (locationId ?? '') !== '' ? 'AND locationId = ?' : '';
    // The rowid settles ties, so two lines with the same description stay in the order they were
    // stored.
    return this.sqlite.getItems(
      `SELECT * FROM stock_take_line WHERE stockTakeId = ? ${inLocation} ORDER BY ${order}, rowid`,
      inLocation ? [countId, locationId] : [countId],
    );
  }

  /**
   * Sums skip nulls and stay null when no line has that quantity. Columns that are not summed, the
   * id among them, come from one line of the group, so the id does not stand for the product.
   */
  private productTotals(countId: Id, order: string): Promise<ProductTotals[]> {
    // Rounding takes away what adding fractions leaves behind: 0.1 + 0.2 is 0.3.
    return this.sqlite.getItems(
      `SELECT id, productDescription, caseDescription, caseCountSize, packDescription, packCountSize,
         unitDescription, round(sum(caseCountQuantity), 9) AS caseCountQuantity,
         round(sum(packCountQuantity), 9) AS packCountQuantity,
         round(sum(unitCountQuantity), 9) AS unitCountQuantity
       FROM stock_take_line WHERE stockTakeId = ? AND ${COUNTED} GROUP BY productId ${order}`,
      [countId],
    );
  }

  /** Lines in a location that is not stored form one row without id and name. */
  private linesByLocation<T>(countId: Id, figure: string, condition: string): Promise<T[]> {
    // Grouping goes by the joined id and not by the line's own, which is why lines of different
    // vanished locations fall into one group.
    return this.sqlite.getItems(
      `SELECT location.id, location.name, count(*) AS ${figure}
       FROM stock_take_line AS line LEFT JOIN location ON location.id = line.locationId
       WHERE line.stockTakeId = ? ${condition} GROUP BY location.id`,
      [countId],
    );
  }
}

/** The columns that lines added one by one leave out. */
function addedLine(line: StockTakeLineRecord): StockTakeLineRecord {
  // The nulls come after the spread and win over the line's values. A caller that wants to keep
  // one has to set it again on the result.
  return { ...line, locationName: null, productCategory: null, edited: null, newProduct: null };
}
