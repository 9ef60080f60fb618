/*
 * Reads and writes the lines of local transaction copies in the table `transaction_line`. Records
 * and changes are brought into the form of a row first, then go to the table object
 * `transactionLines` together with the shared `SqliteService`. Updates find their line by its
 * local id, by the server's id, or by product, copy and local id together. Lists that filter by
 * quantity, sort by name or follow the shelves are SQL of their own, put together from shared
 * pieces; those about locations also read `product_location`, which must exist by then.
 */
import { inject } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import type { Id } from '../../core/database/local-ids';
import { toJson } from '../../core/database/rows';
import type { BindValue } from '../../core/database/sql-runner';
import { SqliteService } from '../../core/database/sqlite.service';
import { fieldsOf, importedLine } from './transaction-records';
import {
  type TransactionLine,
  type TransactionLineRecord,
  transactionLines,
} from './transaction-tables';

/** What an edited line writes anew. */
const EDITED = [
  'delivered',
  'deliveryTemperatureLimitId',
  'tempCompliant',
  'dirtyLine',
  'lineItemCode',
  'lineItemDescription',
  'netAmount',
  'newLine',
  'productId',
  'quantityDelivered',
  'quantityIn',
  'quantityOrdered',
  'quantityOut',
  'quantityReceived',
  'quantityWrittenOff',
  'stockUnitsPerTransactionUnit',
  'taxAmount',
  'taxCode',
  'taxGroupId',
  'transactionId',
  'transactionLineTypeId',
  'transactionUnitDescription',
  'transactionUnitId',
  'unitCostPrice',
  'unitSellPrice',
  'caseSize',
  'packSize',
  'uomString',
] as const;

/** A line is named by all three where a product's figures change. */
type LineOfProduct = [productId: Id, transactionId: Id, localId: Id];
/**
 * The keys are the columns of a line, so a misspelt column does not compile; a column that is left
 * out is not changed.
 */
type LineValues = Partial<Record<keyof TransactionLine, BindValue>>;
/** The delivery temperature comes as a record. */
export type LineChanges = Omit<LineValues, 'haccpTemperatureCheck'> & {
  /**
   * Leaving it out and giving null differ: without it the stored temperature stays, with null the
   * column is written.
   */
  haccpTemperatureCheck?: object | null;
};

/** Changes as the row of a line holds them. */
export function heldChanges({ haccpTemperatureCheck: check, ...changes }: LineChanges): LineValues {
  // The key may only be added when a check was given. Otherwise a change such as `{ batchCode:
  // 'B2' }` would write the temperature column as well.
  return check === undefined ? changes : { ...changes, haccpTemperatureCheck: toJson(check) };
}

/** Products with their place on the shelves; one that stands in several places counts at its first. */
const PLACED =
  'SELECT productId, min(CAST(itemOrder AS INTEGER)) AS position FROM product_location';
/**
 * Binds the location first and the copy second. Grouping leaves one row for each product, so a
 * line whose product stands at 9 and 11 comes once, at 9; lines of products without a place there
 * drop out. It ends in the condition so that an order can be appended.
 */
const LINES_OF_LOCATION = `SELECT line.* FROM transaction_line AS line
  JOIN (${PLACED} WHERE locationId = ? GROUP BY productId) AS placed USING (productId)
  WHERE line.transactionId = ?`;
/**
 * Positions are compared as numbers, so 9 comes before 10, and text that is no number counts as 0.
 * Lines at the same position keep the order in which they were stored, through `rowid`.
 */
const BY_SHELF = 'ORDER BY placed.position, line.rowid';
/**
 * Names the table as `line`, so a query that appends this must use that alias. Lines without a
 * description come first, as SQLite sorts null before text.
 */
const BY_DESCRIPTION = 'ORDER BY line.lineItemDescription, line.rowid';

/** The lines of the local copies. Every `transactionId` is the local id of a copy. */
export abstract class TransactionLines {
  /**
   * `inject` works only while the injector is creating the object, so a subclass must be obtained
   * from it and not built with `new`. Subclasses use this same service for their own tables.
   */
  protected readonly sqlite = inject(SqliteService);

  createTransactionLineTable(): Promise<SqlResult> {
    return transactionLines.create(this.sqlite);
  }

  /** Rejects when the lines cannot be read. */
  checkTransactionLineTable(): Promise<TransactionLine[]> {
    return this.sqlite.getItems('SELECT * FROM transaction_line LIMIT 1');
  }

  // Writing

  addTransactionLine(
    localId: Id,
    line: TransactionLineRecord & { lineDate?: BindValue },
  ): Promise<SqlResult> {
    // Writes into the caller's own record, so a frozen one would fail. Only null or undefined is
    // replaced; a date that is there stays.
    line.lineDate ??= ''; // the screen goes on with this record
    // What follows the spread wins over the record: the argument sets the local id, and a
    // temperature or weighed delivery that the record brings is dropped. `importTransactionLines`
    // keeps both.
    return transactionLines.insert(this.sqlite, {
      ...line,
      localId,
      haccpTemperatureCheck: null,
      weighedDelivery: null,
    });
  }

  /**
   * The record must bear its own `localId`; the cast keeps the compiler from noticing when it is
   * missing.
   */
  addTransactionLineInDB(line: TransactionLineRecord): Promise<SqlResult> {
    return this.addTransactionLine(line.localId as Id, line);
  }

  /** Many lines at once, all or none, each with its own `localId` and all its fields. */
  importTransactionLines(lines: readonly TransactionLineRecord[]): Promise<void> {
    return transactionLines.insertMany(this.sqlite, lines.map(importedLine));
  }

  /**
   * Expects the whole line, since a field of `EDITED` that the record lacks is emptied: an ordered
   * quantity of 2.5 becomes null. `transactionId` is such a field too, and without it the line
   * would no longer belong to its copy. Fields outside the list, such as `batchCode` or
   * `parLevel`, stay.
   */
  updateTransactionLine(localId: Id, line: TransactionLineRecord): Promise<SqlResult> {
    return this.changeTransactionLine(localId, fieldsOf(line, EDITED));
  }

  /** Some values of a line, together; the others stay. A delivery temperature and what it means are such. */
  changeTransactionLine(localId: Id, changes: LineChanges): Promise<SqlResult> {
    return transactionLines.update(this.sqlite, heldChanges(changes), { localId });
  }

  updateTransactionLineHaccpStatus(localId: Id, tempCompliant: BindValue): Promise<SqlResult> {
    return this.changeTransactionLine(localId, { tempCompliant });
  }

  updateTransactionBatchCode(localId: Id, batchCode: BindValue): Promise<SqlResult> {
    return this.changeTransactionLine(localId, { batchCode });
  }

  updateTransactionLineDate(localId: Id, lineDate: BindValue): Promise<SqlResult> {
    return this.changeTransactionLine(localId, { lineDate });
  }

  updateTransactionUnitDescription(localId: Id, description: BindValue): Promise<SqlResult> {
    return this.changeTransactionLine(localId, { transactionUnitDescription: description });
  }

  /** Takes the server's id of the line. */
  updateTransactionLineTempCompliant(tempCompliant: BindValue, id: Id): Promise<SqlResult> {
    // The copy is not asked for, so each row that bears this id changes.
    return transactionLines.update(this.sqlite, { tempCompliant }, { id });
  }

  /**
   * The three ids come last and in the order of `LineOfProduct`. They share one type, so swapped
   * ones compile and then match no row.
   */
  updateProductOrderedLine(quantityOrdered: BindValue, ...line: LineOfProduct): Promise<SqlResult> {
    return this.updateProductLine({ quantityOrdered }, line);
  }

  updateProductReceivedLine(
    quantityReceived: BindValue,
    ...line: LineOfProduct
  ): Promise<SqlResult> {
    return this.updateProductLine({ quantityReceived }, line);
  }

  updateQuantityWrittenOff(
    quantityWrittenOff: BindValue,
    ...line: LineOfProduct
  ): Promise<SqlResult> {
    return this.updateProductLine({ quantityWrittenOff }, line);
  }

  updateDelivered(delivered: BindValue, ...line: LineOfProduct): Promise<SqlResult> {
    return this.updateProductLine({ delivered }, line);
  }

  updateDirtyLine(dirtyLine: BindValue, ...line: LineOfProduct): Promise<SqlResult> {
    return this.updateProductLine({ dirtyLine }, line);
  }

  updateSplitPackBoolean(
    salesMode: BindValue,
    unitCostPrice: BindValue,
    transactionUnitDescription: BindValue,
    stockUnitsPerTransactionUnit: BindValue,
    ...line: LineOfProduct
  ): Promise<SqlResult> {
    return this.updateProductLine(
      { salesMode, unitCostPrice, transactionUnitDescription, stockUnitsPerTransactionUnit },
      line,
    );
  }

  /**
   * Takes the price fourth, where `updateSplitPackBoolean` takes it second; the types are alike,
   * so the compiler does not catch a mix-up. The net amount is stored as given, and the header's
   * `netTotal` does not follow until `reckonNetTotal` runs.
   */
  updateProductCostPrice(
    salesMode: BindValue,
    transactionUnitDescription: BindValue,
    stockUnitsPerTransactionUnit: BindValue,
    unitCostPrice: BindValue,
    quantityOrdered: BindValue,
    netAmount: BindValue,
    ...line: LineOfProduct
  ): Promise<SqlResult> {
    return this.updateProductLine(
      {
        salesMode,
        transactionUnitDescription,
        stockUnitsPerTransactionUnit,
        unitCostPrice,
        quantityOrdered,
        netAmount,
      },
      line,
    );
  }

  /**
   * Removes the row alone. `removeTransactionLine` of the subclass also clears its temperatures
   * and can keep the line for the submission.
   */
  deleteSingleTransactionLine(localId: Id): Promise<SqlResult> {
    return transactionLines.delete(this.sqlite, { localId });
  }

  deleteAllLinesForTransaction(transactionId: Id): Promise<SqlResult> {
    return transactionLines.delete(this.sqlite, { transactionId });
  }

  // Reading

  getTransactionLinesByTransaction(transactionId: Id): Promise<TransactionLine[]> {
    return transactionLines.find(this.sqlite, { transactionId });
  }

  getTransactionLine(
    ...[productId, transactionId, localId]: LineOfProduct
  ): Promise<TransactionLine[]> {
    return transactionLines.find(this.sqlite, { productId, transactionId, localId });
  }

  /**
   * A copy can hold several lines of one product, and all of them come back.
   */
  getTransactionLineByProductId(productId: Id, transactionId: Id): Promise<TransactionLine[]> {
    return transactionLines.find(this.sqlite, { productId, transactionId });
  }

  /** A quantity held as empty text counts as one above 0, as everywhere in SQLite. */
  getOrderedTransactionLines(transactionId: Id): Promise<TransactionLine[]> {
    // The brackets around OR matter: without them, received lines of other copies would come too.
    // A quantity of null is not above 0, so a line with null in both stays out.
    return this.sqlite.getItems(
      `SELECT * FROM transaction_line
       WHERE transactionId = ? AND (quantityOrdered > 0 OR quantityReceived > 0) ORDER BY rowid`,
      [transactionId],
    );
  }

  /** Capital letters come before small ones, as in every alphabetical list of lines. */
  getTransactionLinesByAlphabeticalOrder(transactionId: Id): Promise<TransactionLine[]> {
    return this.sqlite.getItems(
      `SELECT * FROM transaction_line AS line WHERE transactionId = ? ${BY_DESCRIPTION}`,
      [transactionId],
    );
  }

  /**
   * Gives the lines themselves; a caller that wants their number takes the length.
   */
  getTransactionLinesCountByAlphabeticalOrder(transactionId: Id): Promise<TransactionLine[]> {
    return this.getTransactionLinesByAlphabeticalOrder(transactionId);
  }

  /**
   * Sets no order, so callers must not rely on one.
   */
  getTransactionLinesByLocation(locationId: Id, transactionId: Id): Promise<TransactionLine[]> {
    return this.sqlite.getItems(LINES_OF_LOCATION, [locationId, transactionId]);
  }

  /** Of each location with lines, and of all lines under the id "0". */
  getLineTotalsByLocation(
    transactionId: Id,
  ): Promise<{ locationId: string; totalLines: number }[]> {
    // A line counts once in each location where its product stands, however many places it has
    // there. The counts need not add up to that of "0": oil in two locations counts twice, and a
    // product without a place only under "0". A copy without lines still gives the row "0" with 0.
    // `?1` is used twice but bound once.
    return this.sqlite.getItems(
      `SELECT locationId, count(DISTINCT line.localId) AS totalLines
       FROM transaction_line AS line JOIN product_location USING (productId)
       WHERE transactionId = ?1 GROUP BY locationId
       UNION ALL SELECT '0', count(*) FROM transaction_line WHERE transactionId = ?1`,
      [transactionId],
    );
  }

  getTransactionLinesByShelfOrder(locationId: Id, transactionId: Id): Promise<TransactionLine[]> {
    return this.sqlite.getItems(`${LINES_OF_LOCATION} ${BY_SHELF}`, [locationId, transactionId]);
  }

  getTransactionLinesByLocationAndAlphaOrder(
    locationId: Id,
    transactionId: Id,
  ): Promise<TransactionLine[]> {
    return this.sqlite.getItems(`${LINES_OF_LOCATION} ${BY_DESCRIPTION}`, [
      locationId,
      transactionId,
    ]);
  }

  /** Lines of products without a place come first. */
  getAllTransactionLinesByShelfOrder(transactionId: Id): Promise<TransactionLine[]> {
    // The left join keeps lines without a place; their position is null, which SQLite sorts first.
    // The position is the lowest over all locations, so a product at 10 in one and 12 in another
    // counts at 10.
    return this.sqlite.getItems(
      `SELECT line.* FROM transaction_line AS line
       LEFT JOIN (${PLACED} GROUP BY productId) AS placed USING (productId)
       WHERE line.transactionId = ? ${BY_SHELF}`,
      [transactionId],
    );
  }

  /**
   * All three ids must fit the same row; if one does not, nothing changes, and SQL does not treat
   * that as an error. The changes skip `heldChanges`, so they must already be values that can be
   * bound.
   */
  private updateProductLine(
    changes: LineValues,
    [productId, transactionId, localId]: LineOfProduct,
  ): Promise<SqlResult> {
    return transactionLines.update(this.sqlite, changes, { productId, transactionId, localId });
  }
}
