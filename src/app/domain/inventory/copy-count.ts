import type { SqlResult } from '../../../platform/ports';
import { isTrue } from '../../core/database/rows';
import type { BindValue, SqlRunner } from '../../core/database/sql-runner';
import {
  type StockLocationRecord,
  stockLocations,
  type StockTakeLineRecord,
  stockTakeLines,
  type StockTakeRecord,
  stockTakes,
} from './stock-take-tables';

/** A count as the server sends it, its date as the tables keep it. */
export interface ReceivedCount {
  header: StockTakeRecord;
  locations: readonly StockLocationRecord[];
  lines: readonly StockTakeLineRecord[];
}

/** Copies a count into the tables and tells its local id. Run it in a transaction. */
export async function copyCount(
  tx: SqlRunner,
  { header, locations, lines }: ReceivedCount,
  now: number,
): Promise<string> {
  const isNew = isTrue(header.isNewCount);
  const id = isNew ? await newCountId(tx, now) : String(header.id);
  await insertStockTake(tx, { ...header, id });

  const { companyId } = header;
  const rows = locations.map(withoutFigures);
  if (isNew) {
    const overallTotals = await stockLocations.find(tx, { id: '0', companyId }); // orders list them too
    await stockLocations.delete(tx, { companyId });
    rows.push(...overallTotals.map(withoutFigures));
  } else {
    await deleteLocationsAndOverallTotal(tx, companyId);
    rows.push({ id: '0', companyId, code: 'OVERALL TOTALS', name: 'OVERALL TOTALS' });
  }
  await stockLocations.insertMany(tx, rows, 'IGNORE');

  const firstLineId = isNew ? await newLineIds(tx, now, lines.length) : 0;
  const copies = lines.map((line, index) => ({
    ...withDefaults(line),
    stockTakeId: id,
    id: isNew ? String(firstLineId + index) : line.id,
  }));
  await stockTakeLines.delete(tx, { stockTakeId: id }); // what a removal that was cut short left behind
  await stockTakeLines.insertMany(tx, firstOfEachId(copies.filter(canBeCounted)));
  return id;
}

export function insertStockTake(db: SqlRunner, count: StockTakeRecord): Promise<SqlResult> {
  return stockTakes.insert(db, {
    ...count,
    countedDateTime: count.countedDateTime ?? '',
    countedDateTimeString: count.countedDateTimeString ?? '',
  });
}

/** The overall totals go with every outlet: there is one row of them for all. */
export function deleteLocationsAndOverallTotal(
  db: SqlRunner,
  outletId: BindValue,
): Promise<SqlResult> {
  return db.executeSql("DELETE FROM location WHERE companyId = ? OR id = '0'", [outletId]);
}

export function withoutFigures(location: StockLocationRecord): StockLocationRecord {
  const { id, companyId, code, name } = location;
  // The table takes none without them, and the lines that lie there would not be listed.
  return { id, companyId, code: code ?? '', name: name ?? code ?? '' };
}

function newCountId(tx: SqlRunner, now: number): Promise<string> {
  return stockTakes.freeId(tx, 'id', (attempt) => String(now + attempt));
}

/** The first of so many consecutive numbers that no line bears. */
async function newLineIds(tx: SqlRunner, now: number, lines: number): Promise<number> {
  for (let first = now; ; first += lines) {
    const taken = await tx.getItems(
      'SELECT id FROM stock_take_line WHERE id BETWEEN ? AND ? LIMIT 1',
      [String(first), String(first + lines - 1)],
    );
    if (!taken.length) return first;
  }
}

function withDefaults(line: StockTakeLineRecord): StockTakeLineRecord {
  return {
    ...line,
    locationName: line.locationName ?? 'none',
    productCategory: line.productCategory ?? '',
    productCode: line.productCode ?? '',
    productDescription: line.productDescription ?? '',
    itemOrder: line.itemOrder || 0,
    caseDescription: line.caseDescription ?? '',
    caseCountSize: orNull(line.caseCountSize),
    caseCountQuantity: orNull(line.caseCountQuantity),
    packDescription: line.packDescription ?? '',
    packCountSize: line.packCountSize || 1,
    packCountQuantity: orNull(line.packCountQuantity),
    unitDescription: line.unitDescription ?? '',
    unitCountQuantity: orNull(line.unitCountQuantity),
    stockUnitId: line.stockUnitId ?? '',
    stockUnitSize: line.stockUnitSize || 1,
    productCostPrice: line.productCostPrice ?? '',
    edited: line.edited ?? '',
    newProduct: false,
  };
}

/** A line without one of these could be neither listed nor changed. */
function canBeCounted({ id, productId, locationId }: StockTakeLineRecord): boolean {
  return [id, productId, locationId].every((key) => (key ?? '') !== '');
}

/** Repeated lines are left out here, for the database could not tell them from lines of another count. */
function firstOfEachId(lines: readonly StockTakeLineRecord[]): StockTakeLineRecord[] {
  const seen = new Set<string>();
  return lines.filter(({ id }) => {
    const isFirst = !seen.has(String(id));
    seen.add(String(id));
    return isFirst;
  });
}

function orNull<T>(value: T): T | null {
  return value === '' ? null : value;
}
