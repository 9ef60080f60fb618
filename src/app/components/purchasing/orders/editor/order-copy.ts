import { inject, Injectable } from '@angular/core';
import type {
  Transaction,
  TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import type { BindValue } from '../../../../core/database/sql-runner';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import type { TransactionLine as TransactionLineRow } from '../../../../domain/transactions/transaction-tables';
import { LineJournal } from '../../change-journal';
import {
  type LineChanges,
  orderHeader,
  type OrderHeader,
  orderLine,
  type OrderLine,
} from './order-records';

/** Which lines of the copy a list shows, and how it sorts them; all of them by name unless said. */
export interface Listing {
  /** A stock location; none for all lines. */
  locationId?: string | null;
  byShelf?: boolean;
}

/**
 * The copies of orders on the device. An order that is written or received lives there: every change goes into the copy
 * at once, and what is sent comes from it. Each is named by its `localId`: the service's id, or one made here for an
 * order that the service does not know yet.
 */
@Injectable({ providedIn: 'root' })
export class OrderCopy {
  private readonly store = inject(SupplierMgmtService);
  private readonly journal = inject(LineJournal);

  /**
   * Copies an order with all its lines, or nothing of it, and tells its `localId`. The copy that it replaces goes in
   * the same step. Rejects while there is a copy of the same order: go on with that one.
   */
  async make(order: Transaction, replacedId?: string | null): Promise<string> {
    const localId = await this.store.copyTransaction(order, replacedId);
    // These lines bear the ids of every earlier copy.
    this.journal.forget(order.transactionLines.flatMap(({ id }) => id ?? []));
    return localId;
  }

  /** Null when the device has no such copy. */
  async header(localId: string): Promise<OrderHeader | null> {
    const [row] = await this.store.getInProgressOrders(localId);
    return row ? orderHeader(row) : null;
  }

  /**
   * The lines of the copy: all of them unless a location is named, whatever the screen shows. They hold each change made
   * before the answer, also one that is not stored yet.
   */
  async lines(localId: string, listing: Listing = {}): Promise<OrderLine[]> {
    const rows = await this.read(localId, listing);
    return rows.map((row) => ({ ...orderLine(row), ...this.journal.unsaved(row.localId) }));
  }

  /** Rejects when it cannot be stored. */
  async storeHeader(
    localId: string,
    changes: Partial<Record<keyof OrderHeader, BindValue>>,
  ): Promise<void> {
    await this.store.changeTransactionHeader(localId, changes);
  }

  /** Rejects when the change could not be stored; it is kept for `storeAgain`. */
  storeLine(localId: string, changes: LineChanges): Promise<void> {
    return this.journal.write(localId, changes);
  }

  /** The device could not take the latest change of the line. */
  hasFailed({ localId }: OrderLine): boolean {
    return this.journal.hasFailed(localId);
  }

  /** Tries once more to store what could not be stored. While that is false, the copy is not what the person typed. */
  storeAgain(): Promise<boolean> {
    return this.journal.catchUp().then(
      () => true,
      () => false,
    );
  }

  /** How many lines lie in each stock location, and under the id of "OVERALL TOTALS" how many there are. */
  async lineTotals(localId: string): Promise<ReadonlyMap<string, number>> {
    const totals = await this.store.getLineTotalsByLocation(localId);
    return new Map(totals.map((its) => [its.locationId, its.totalLines]));
  }

  /** Brings the header's net total up to date with the lines. */
  async storeNetTotal(localId: string): Promise<void> {
    await this.store.reckonNetTotal(localId);
  }

  /** Adds those of the service's lines that the copy lacks, all or none. Removed ones come back. */
  addMissingLines(localId: string, lines: readonly TransactionLine[]): Promise<void> {
    return this.store.addMissingLines(localId, lines);
  }

  /** Takes a line out; the submission reports it when the service still has it. */
  async removeLine({ localId }: OrderLine, isStillOnServer: boolean): Promise<void> {
    await this.store.removeTransactionLine(localId, isStillOnServer);
    this.journal.forget([localId]);
  }

  /** What was taken out while the service still had it. */
  async removedLines(localId: string): Promise<OrderLine[]> {
    return (await this.store.getDeletedTransactionLinesByTransaction(localId)).map(orderLine);
  }

  /** Deletes the copy with all that belongs to it, or nothing. */
  delete(localId: string): Promise<void> {
    return this.store.removeTransaction(localId);
  }

  private read(localId: string, { locationId, byShelf }: Listing): Promise<TransactionLineRow[]> {
    if (locationId) {
      return byShelf
        ? this.store.getTransactionLinesByShelfOrder(locationId, localId)
        : this.store.getTransactionLinesByLocationAndAlphaOrder(locationId, localId);
    }
    return byShelf
      ? this.store.getAllTransactionLinesByShelfOrder(localId)
      : this.store.getTransactionLinesByAlphabeticalOrder(localId);
  }
}
