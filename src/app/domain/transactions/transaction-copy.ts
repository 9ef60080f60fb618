import {
  type Id,
  lineLocalId,
  orAnother,
  randomLocalId,
  transactionLocalId,
} from '../../core/database/local-ids';
import type { SqlRunner } from '../../core/database/sql-runner';
import { importedLine, storedHeader } from './transaction-records';
import {
  deletedTransactionLines,
  transactionHaccpChecks,
  type TransactionHaccpCheckRecord,
  type TransactionHeaderRecord,
  transactionHeaders,
  type TransactionLineRecord,
  transactionLines,
} from './transaction-tables';

/** An order or supplier document as the server sends it. */
export interface ReceivedTransaction {
  transactionHeader: TransactionHeaderRecord & { id?: Id; partnerCompanyId?: Id };
  transactionLines: readonly ReceivedLine[];
}
export type ReceivedLine = TransactionLineRecord & { id?: Id };
/** The server names the limit in one way or the other. */
type ReceivedCheck = TransactionHaccpCheckRecord & { tempLimitId?: Id };

/** A supplier document, whose lines can bring delivery temperatures. */
export interface ReceivedDocument extends ReceivedTransaction {
  deletedTransactionLines?: readonly ReceivedLine[];
}

/** They can be missing where nobody has listed orders yet. */
export async function createCopyTables(tx: SqlRunner): Promise<void> {
  await transactionHeaders.create(tx);
  await transactionLines.create(tx);
  await deletedTransactionLines.create(tx);
  await transactionHaccpChecks.create(tx);
}

/** Copies a transaction into the tables and tells its local id. Run it in a transaction of the database. */
export async function copyTransaction(
  tx: SqlRunner,
  { transactionHeader, transactionLines: lines }: ReceivedTransaction,
  now: number,
): Promise<string> {
  const localId = await insertHeader(
    tx,
    transactionLocalId(transactionHeader, now),
    transactionHeader,
  );
  await deleteBelongings(tx, localId); // what a removal that was cut short left behind
  await insertLines(tx, localId, lines, now);
  return localId;
}

/**
 * Copies a supplier document, with the temperatures of its lines and what was removed from it. Unlike an order's, values
 * that are missing stay so.
 */
export async function copyDocument(
  tx: SqlRunner,
  document: ReceivedDocument,
  now: number,
): Promise<string> {
  const { transactionHeader: header, deletedTransactionLines: removed = [] } = document;
  const transactionId = await insertHeader(tx, transactionLocalId(header, now), header);
  await deleteBelongings(tx, transactionId); // what a removal that was cut short left behind
  const placed = (line: ReceivedLine) => ({
    ...line,
    transactionId,
    localId: lineLocalId(line, now),
  });
  const lines = document.transactionLines.map(placed);
  await transactionLines.insertMany(
    tx,
    lines.map((line) => ({ ...line, lineDate: line.lineDate ?? '', haccpTemperatureCheck: null })),
  );
  await transactionHaccpChecks.insertMany(
    tx,
    lines.flatMap(({ haccpTemperatureCheck, localId }) => {
      const check = haccpTemperatureCheck as ReceivedCheck | null | undefined;
      if (!check) return [];
      return {
        ...check,
        tempLimit_ID: check.tempLimit_ID ?? check.tempLimitId,
        id: check.id ?? '',
        localId: randomLocalId(now),
        transactionID: transactionId,
        transactionLineId: localId,
      };
    }),
  );
  await deletedTransactionLines.insertMany(tx, removed.map(placed));
  return transactionId;
}

/** The copy of a new transaction gets another id when its own is taken; any other is refused then. */
export async function insertHeader(
  tx: SqlRunner,
  localId: string,
  header: TransactionHeaderRecord,
): Promise<string> {
  const id = header.id
    ? localId
    : await transactionHeaders.freeId(tx, 'localId', orAnother(localId));
  await transactionHeaders.insert(tx, {
    ...storedHeader(header),
    transactionDate: header.transactionDate || '',
    localId: id,
  });
  return id;
}

/**
 * Adds the lines that a copy lacks, those that had been removed from it included. Lines that the server has not stored
 * are known by their product.
 */
export async function addMissingLines(
  tx: SqlRunner,
  transactionId: string,
  lines: readonly ReceivedLine[],
  now: number,
): Promise<void> {
  const held = await transactionLines.find(tx, { transactionId });
  const ids = new Set(held.map(({ id }) => id));
  const products = new Set(held.map(({ productId }) => productId));
  const missing = lines.filter((line) =>
    line.id ? !ids.has(String(line.id)) : !products.has(String(line.productId)),
  );
  await insertLines(tx, transactionId, missing, now);
  for (const { id } of missing) {
    if (id) await deletedTransactionLines.delete(tx, { id, transactionId });
  }
}

export async function deleteTransaction(tx: SqlRunner, localId: Id): Promise<void> {
  await transactionHeaders.delete(tx, { localId });
  await deleteBelongings(tx, localId);
}

async function deleteBelongings(tx: SqlRunner, transactionId: Id): Promise<void> {
  await transactionLines.delete(tx, { transactionId });
  await deletedTransactionLines.delete(tx, { transactionId });
  await transactionHaccpChecks.delete(tx, { transactionID: transactionId });
}

function insertLines(
  tx: SqlRunner,
  transactionId: string,
  lines: readonly ReceivedLine[],
  now: number,
): Promise<void> {
  return transactionLines.insertMany(
    tx,
    lines.map((line) =>
      importedLine({
        ...line,
        salesMode: line.salesMode ?? false,
        tempCompliant: null, // of this delivery none has been taken yet
        transactionId,
        localId: lineLocalId(line, now),
      }),
    ),
  );
}
