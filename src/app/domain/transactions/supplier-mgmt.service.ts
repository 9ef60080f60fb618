import { inject, Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import { Clock } from '../../core/clock';
import { dropTable } from '../../core/database/catalogue';
import { type Id, randomLocalId } from '../../core/database/local-ids';
import type { BindValue } from '../../core/database/sql-runner';
import {
  addMissingLines,
  copyDocument,
  copyTransaction,
  createCopyTables,
  deleteTransaction,
  insertHeader,
  type ReceivedDocument,
  type ReceivedLine,
  type ReceivedTransaction,
} from './transaction-copy';
import { heldChanges, type LineChanges, TransactionLines } from './transaction-lines';
import { fieldsOf, storedHeader, heldJson } from './transaction-records';
import {
  type DeletedTransactionLine,
  deletedTransactionLines,
  type TransactionHaccpCheck,
  type TransactionHaccpCheckRecord,
  transactionHaccpChecks,
  type TransactionHeader,
  type TransactionHeaderRecord,
  transactionHeaders,
  type TransactionLine,
  type TransactionLineRecord,
  transactionLines,
} from './transaction-tables';

/** What an edited header writes anew. */
const EDITED = [
  'altRef',
  'dueDate',
  'hasDeletedLines',
  'hasDeletedPaymentLines',
  'hasDirtyLines',
  'hasDirtyPaymentLines',
  'hasNewLines',
  'hasNewPaymentLines',
  'netTotal',
  'ourRef',
  'outletId',
  'partnerCode',
  'partnerCompanyId',
  'partnerName',
  'partnerNetTransactionTotal',
  'partnerTaxTransactionTotal',
  'sent',
  'taxTotal',
  'transactionDate',
  'transactionNote',
  'transactionStatus',
  'typeId',
  'yourRef',
  'refundReason',
  'ediHeaderId',
] as const;

/** What a temperature that is taken again writes anew. */
const MEASURED = [
  'company_ID',
  'tempLimit_ID',
  'correctiveAction_ID',
  'transactionID',
  'check_Time_Date',
  'temperature',
  'food_Record_ID',
  'transactionLineId',
] as const;

export interface DocumentCopy {
  header: TransactionHeader;
  lines: TransactionLine[];
  deletedLines: DeletedTransactionLine[];
  checks: TransactionHaccpCheck[];
}

/**
 * The local copies of the orders and supplier documents that are being worked on: a header with its lines, the
 * lines removed from it and the delivery temperatures of its lines.
 */
@Injectable({ providedIn: 'root' })
export class SupplierMgmtService extends TransactionLines {
  private readonly clock = inject(Clock);

  createTransactionHeaderTable(): Promise<SqlResult> {
    return transactionHeaders.create(this.sqlite);
  }

  createTransactionDeletedLineTable(): Promise<SqlResult> {
    return deletedTransactionLines.create(this.sqlite);
  }

  createTransactionHaccpCheckTable(): Promise<SqlResult> {
    return transactionHaccpChecks.create(this.sqlite);
  }

  checkIfTransactionHeaderTableExists(): Promise<{ name: string }[]> {
    return transactionHeaders.lookUp(this.sqlite);
  }

  dropTable(tableName: string): Promise<SqlResult> {
    return dropTable(this.sqlite, tableName);
  }

  // A transaction with all that belongs to it

  /**
   * Copies a transaction, whole or not at all, and tells its local id, which each of its lines names. A second copy of a
   * transaction of the server is refused. The copy that it replaces goes in the same step, or stays when it fails.
   */
  copyTransaction(transaction: ReceivedTransaction, replacedId?: Id): Promise<string> {
    return this.sqlite.transaction(async (tx) => {
      await createCopyTables(tx);
      if (replacedId) await deleteTransaction(tx, replacedId);
      return copyTransaction(tx, transaction, this.clock.now());
    });
  }

  /** Does the same for a supplier document, which comes with temperatures and removed lines. */
  copyDocument(document: ReceivedDocument, replacedId?: Id): Promise<string> {
    return this.sqlite.transaction(async (tx) => {
      await createCopyTables(tx);
      if (replacedId) await deleteTransaction(tx, replacedId);
      return copyDocument(tx, document, this.clock.now());
    });
  }

  /** The copy of a supplier document with all that belongs to it, of any outlet; null when there is none. */
  getDocumentCopy(localId: string): Promise<DocumentCopy | null> {
    return this.sqlite.transaction(async (tx) => {
      await createCopyTables(tx);
      const [header] = await transactionHeaders.find(tx, { localId });
      if (!header) return null;
      return {
        header,
        lines: await transactionLines.find(tx, { transactionId: localId }),
        deletedLines: await deletedTransactionLines.find(tx, { transactionId: localId }),
        checks: await transactionHaccpChecks.find(tx, { transactionID: localId }),
      };
    });
  }

  /** Deletes a copy with all that belongs to it, or nothing. */
  removeTransaction(localId: Id): Promise<void> {
    return this.sqlite.transaction(async (tx) => {
      await createCopyTables(tx);
      await deleteTransaction(tx, localId);
    });
  }

  /** Adds those of the server's lines that the copy lacks, all or none; removed ones come back. */
  addMissingLines(localId: string, lines: readonly ReceivedLine[]): Promise<void> {
    return this.sqlite.transaction((tx) => addMissingLines(tx, localId, lines, this.clock.now()));
  }

  /** Takes a line out of its copy, and keeps it for the submission to report when the server still has it. */
  removeTransactionLine(localId: Id, isStillOnServer: boolean): Promise<void> {
    return this.sqlite.transaction(async (tx) => {
      const [line] = await transactionLines.find(tx, { localId });
      if (!line) return;
      if (isStillOnServer) {
        await deletedTransactionLines.insert(tx, {
          ...line,
          transactionId: line.transactionId,
        });
      }
      await transactionLines.delete(tx, { localId });
      await transactionHaccpChecks.delete(tx, { transactionLineId: localId });
    });
  }

  // Headers

  /**
   * Resolves with the local id of the copy, which its lines must name. The copy of a new transaction gets
   * another id when its own is taken; a second copy of a transaction of the server is refused.
   */
  addTransactionHeader(localId: string, transaction: TransactionHeaderRecord): Promise<string> {
    return this.sqlite.transaction((tx) => insertHeader(tx, localId, transaction));
  }

  updateTransactionHeader(localId: Id, transaction: TransactionHeaderRecord): Promise<SqlResult> {
    return this.changeTransactionHeader(localId, fieldsOf(storedHeader(transaction), EDITED));
  }

  /** Some fields of a copy, the others stay. */
  changeTransactionHeader(
    localId: Id,
    changes: Partial<Record<keyof TransactionHeader, BindValue>>,
  ): Promise<SqlResult> {
    return transactionHeaders.update(this.sqlite, changes, { localId });
  }

  updateTransactionNote(transactionNote: BindValue, localId: Id): Promise<SqlResult> {
    return this.changeTransactionHeader(localId, { transactionNote });
  }

  updateTransactionHeaderNetTotal(netTotal: BindValue, localId: Id): Promise<SqlResult> {
    return this.changeTransactionHeader(localId, { netTotal });
  }

  /** The sum of all lines of the copy. */
  reckonNetTotal(localId: Id): Promise<SqlResult> {
    // Rounding takes away what adding fractions leaves behind.
    return this.sqlite.executeSql(
      `UPDATE transaction_header SET netTotal =
         (SELECT round(total(netAmount), 9) FROM transaction_line WHERE transactionId = ?1)
       WHERE localId = ?1`,
      [localId],
    );
  }

  updateRefundReason(refundReason: unknown, localId: Id): Promise<SqlResult> {
    return this.changeTransactionHeader(localId, { refundReason: heldJson(refundReason) });
  }

  updateDueDate(dueDate: BindValue, localId: Id): Promise<SqlResult> {
    return this.changeTransactionHeader(localId, { dueDate });
  }

  deleteTransactionHeader(localId: Id): Promise<SqlResult> {
    return transactionHeaders.delete(this.sqlite, { localId });
  }

  getTransactionHeaders(outletId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { outletId });
  }

  getTransactionByType(companyId: Id, typeId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { typeId, outletId: companyId });
  }

  getTransactionById(companyId: Id, localId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { localId, outletId: companyId });
  }

  /** Of any outlet. */
  getInProgressOrders(localId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { localId });
  }

  /** The copy of a transaction of the server, which bears the server's id. */
  ifExistingInprogress(id: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { localId: id });
  }

  /** Takes the server's id; of any outlet. */
  getTransactionByTransactionId(transactionId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { id: transactionId });
  }

  checkExistingOrderForSupplier(
    outletId: Id,
    partnerCompanyId: Id,
    id: Id,
  ): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { outletId, partnerCompanyId, id });
  }

  /** Of every outlet. */
  getInProgressTransactions(): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, {});
  }

  // Removed lines

  addDeletedTransactionLine(localId: Id, line: TransactionLineRecord): Promise<SqlResult> {
    return deletedTransactionLines.insert(this.sqlite, { ...line, localId });
  }

  getDeletedTransactionLinesByTransaction(transactionId: Id): Promise<DeletedTransactionLine[]> {
    return deletedTransactionLines.find(this.sqlite, { transactionId });
  }

  deleteAllDeletedLinesForTransaction(transactionId: Id): Promise<SqlResult> {
    return deletedTransactionLines.delete(this.sqlite, { transactionId });
  }

  deleteSingleDeletedTransactionLine(localId: Id): Promise<SqlResult> {
    return deletedTransactionLines.delete(this.sqlite, { localId });
  }

  // Delivery temperatures

  /** Changes a line together with its one temperature, or neither: what the line tells of it must not stand alone. */
  changeMeasuredLine(
    localId: Id,
    changes: LineChanges,
    check: TransactionHaccpCheckRecord,
  ): Promise<void> {
    return this.sqlite.transaction(async (tx) => {
      // Its draft can have gone while this waited to be stored.
      if (!(await transactionLines.find(tx, { localId })).length) return;
      await transactionLines.update(tx, heldChanges(changes), { localId });
      const [earlier] = await transactionHaccpChecks.find(tx, { transactionLineId: localId });
      if (earlier) {
        const { localId: checkId } = earlier;
        await transactionHaccpChecks.update(tx, fieldsOf(check, MEASURED), { localId: checkId });
      } else {
        const checkId = randomLocalId(this.clock.now());
        await transactionHaccpChecks.insert(tx, { ...check, localId: checkId, id: check.id ?? '' });
      }
    });
  }

  addTransactionHaccpCheck(localId: Id, check: TransactionHaccpCheckRecord): Promise<SqlResult> {
    return transactionHaccpChecks.insert(this.sqlite, { ...check, localId, id: check.id ?? '' });
  }

  updateTransactionHaccpCheck(localId: Id, check: TransactionHaccpCheckRecord): Promise<SqlResult> {
    return transactionHaccpChecks.update(this.sqlite, fieldsOf(check, MEASURED), { localId });
  }

  getHaccpChecksByTransaction(transactionID: Id): Promise<TransactionHaccpCheck[]> {
    return transactionHaccpChecks.find(this.sqlite, { transactionID });
  }

  getHaccpCheckByTransactionLine(transactionLineId: Id): Promise<TransactionHaccpCheck[]> {
    return transactionHaccpChecks.find(this.sqlite, { transactionLineId });
  }

  deleteAllHaccpChecksForTransactionLine(transactionLineId: Id): Promise<SqlResult> {
    return transactionHaccpChecks.delete(this.sqlite, { transactionLineId });
  }

  deleteAllHaccpChecksForTransaction(transactionId: Id): Promise<SqlResult> {
    return transactionHaccpChecks.delete(this.sqlite, { transactionID: transactionId });
  }
}
