/*
 * Keeps transaction headers, removed lines and temperature checks in three local tables, reached
 * through the table objects and the inherited `sqlite`. The class declares no fields of its own,
 * so what one call leaves for the next lies in the database. A header is added first, because the
 * id it resolves with is the one its lines must name. Later header changes all go through
 * `updateHeader`, which picks the row by `localId`. Two ids run side by side: `localId` names the
 * local row, while `id` is the server's.
 */
import { Injectable } from '@angular/core';
import type { SqlResult } from '../../../platform/ports';
import type { BindValue } from '../database/sql-runner';
import { dropTable } from './catalogue';
import { type Id, orAnother } from './local-ids';
import { TransactionLines } from './transaction-lines';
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
  type TransactionLineRecord,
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

/**
 * The local copies of the orders and supplier documents that are being worked on: a header with its lines, the
 * lines removed from it and the delivery temperatures of its lines.
 */
@Injectable({ providedIn: 'root' })
export class SupplierMgmtService extends TransactionLines {
  createTransactionHeaderTable(): Promise<SqlResult> {
    return transactionHeaders.create(this.sqlite);
  }

  createTransactionDeletedLineTable(): Promise<SqlResult> {
    return deletedTransactionLines.create(this.sqlite);
  }

  createTransactionHaccpCheckTable(): Promise<SqlResult> {
    return transactionHaccpChecks.create(this.sqlite);
  }

  /**
   * Gives rows, not a boolean. An array is truthy even when empty, so a caller must look at its
   * length.
   */
  checkIfTransactionHeaderTableExists(): Promise<{ name: string }[]> {
    return transactionHeaders.lookUp(this.sqlite);
  }

  /**
   * Inside the method the bare name `dropTable` means the imported function, so the call does not
   * come back to this method.
   */
  dropTable(tableName: string): Promise<SqlResult> {
    return dropTable(this.sqlite, tableName);
  }

  // Headers

  /**
   * Resolves with the local id of the copy, which its lines must name. The copy of a new transaction gets
   * another id when its own is taken; a second copy of a transaction of the server is refused.
   */
  addTransactionHeader(localId: string, transaction: TransactionHeaderRecord): Promise<string> {
    // The search for a free id and the insert share one transaction, so both must go through `tx`.
    // Run apart, another write could take the id between the two steps.
    return this.sqlite.transaction(async (tx) => {
      // A transaction with a server id keeps the local id it was given, even when that is taken,
      // so the insert can be refused. One whose `id` is empty, null or 0 counts as new and goes
      // through `freeId`.
      const id = transaction.id
        ? localId
        : await transactionHeaders.freeId(tx, 'localId', orAnother(localId));
      // The keys after the spread win: a null or missing date is stored as an empty string, and
      // the id settled above replaces whatever local id the record carried.
      await transactionHeaders.insert(tx, {
        ...storedHeader(transaction),
        transactionDate: transaction.transactionDate || '',
        localId: id,
      });
      // May differ from the `localId` passed in, so callers must go on with this value and not
      // with their own.
      return id;
    });
  }

  /**
   * `EDITED` names neither `id` nor `localId`, so neither is among the fields asked for when an
   * edit is written.
   */
  updateTransactionHeader(localId: Id, transaction: TransactionHeaderRecord): Promise<SqlResult> {
    return this.updateHeader(localId, fieldsOf(storedHeader(transaction), EDITED));
  }

  /**
   * Takes the new value first and the id second, the other way round from
   * `updateTransactionHeader`. The updates of a single field below share this order.
   */
  updateTransactionNote(transactionNote: BindValue, localId: Id): Promise<SqlResult> {
    return this.updateHeader(localId, { transactionNote });
  }

  updateTransactionHeaderNetTotal(netTotal: BindValue, localId: Id): Promise<SqlResult> {
    return this.updateHeader(localId, { netTotal });
  }

  /**
   * Accepts any value and passes it through `heldJson` first, where the other updates of a single
   * field hand theirs on as it is.
   */
  updateRefundReason(refundReason: unknown, localId: Id): Promise<SqlResult> {
    return this.updateHeader(localId, { refundReason: heldJson(refundReason) });
  }

  updateDueDate(dueDate: BindValue, localId: Id): Promise<SqlResult> {
    return this.updateHeader(localId, { dueDate });
  }

  /**
   * Issues one delete, on the header table. Removed lines and temperature checks have delete
   * methods of their own further down.
   */
  deleteTransactionHeader(localId: Id): Promise<SqlResult> {
    return transactionHeaders.delete(this.sqlite, { localId });
  }

  getTransactionHeaders(outletId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { outletId });
  }

  /**
   * What is called `companyId` here is compared with the `outletId` column, as it is in
   * `getTransactionById`.
   */
  getTransactionByType(companyId: Id, typeId: Id): Promise<TransactionHeader[]> {
    return transactionHeaders.find(this.sqlite, { typeId, outletId: companyId });
  }

  /**
   * Both the local id and the outlet have to match, and the answer is a list even though a single
   * copy is asked for.
   */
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

  /**
   * Here `id` is the server's id, as in `getTransactionByTransactionId`, but the outlet and the
   * supplier must match too.
   */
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

  /**
   * The keys of `changes` are tied to the fields of `TransactionHeader`, so a misspelt column
   * written out by a caller fails to compile.
   */
  private updateHeader(
    localId: Id,
    changes: Partial<Record<keyof TransactionHeader, BindValue>>,
  ): Promise<SqlResult> {
    return transactionHeaders.update(this.sqlite, changes, { localId });
  }

  // Removed lines

  addDeletedTransactionLine(localId: Id, line: TransactionLineRecord): Promise<SqlResult> {
    // The `localId` argument replaces one held by the line. `transactionId` can come from the line
    // alone, and the two methods below that work on a whole transaction find removed lines by it.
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

  addTransactionHaccpCheck(localId: Id, check: TransactionHaccpCheckRecord): Promise<SqlResult> {
    // A check without an id is stored with an empty string. `??` replaces null and undefined only,
    // so an id of 0 would stay 0.
    return transactionHaccpChecks.insert(this.sqlite, { ...check, localId, id: check.id ?? '' });
  }

  /**
   * Asks for the eight listed fields. `id` is not among them, so the one written at insertion is
   * left out of the update.
   */
  updateTransactionHaccpCheck(localId: Id, check: TransactionHaccpCheckRecord): Promise<SqlResult> {
    return transactionHaccpChecks.update(
      this.sqlite,
      fieldsOf(check, [
        'company_ID',
        'tempLimit_ID',
        'correctiveAction_ID',
        'transactionID',
        'check_Time_Date',
        'temperature',
        'food_Record_ID',
        'transactionLineId',
      ]),
      { localId },
    );
  }

  getHaccpCheckByTransactionLine(transactionLineId: Id): Promise<TransactionHaccpCheck[]> {
    return transactionHaccpChecks.find(this.sqlite, { transactionLineId });
  }

  deleteAllHaccpChecksForTransactionLine(transactionLineId: Id): Promise<SqlResult> {
    return transactionHaccpChecks.delete(this.sqlite, { transactionLineId });
  }

  /**
   * The column is spelt `transactionID` in this table, unlike `transactionId` in the table of
   * removed lines.
   */
  deleteAllHaccpChecksForTransaction(transactionId: Id): Promise<SqlResult> {
    return transactionHaccpChecks.delete(this.sqlite, { transactionID: transactionId });
  }
}
