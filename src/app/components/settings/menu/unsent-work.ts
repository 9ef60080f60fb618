/*
 * Counts the work that exists only on this device, for the warning before it is cleared. find()
 * lists the tables once, reads those that exist side by side, and takes away what the stored notes
 * mark as sent. Readings and photos kept outside those tables are added in. A failed read makes
 * its own kind null and leaves the others as they are.
 */
import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../common/storage/work-settings';
import type { TableName } from '../../../core/database/tables';
import { UnsentPhotos } from '../../../core/documents/unsent-photos';
import { SQLClockInService } from '../../../domain/clocking/sql-clock-in.service';
import { BodyCheckSQLService } from '../../../domain/haccp/body-check-sql.service';
import { HACCPService } from '../../../domain/haccp/haccp.service';
import { StockTakes } from '../../../domain/inventory/stock-takes.service';
import { SupplierMgmtService } from '../../../domain/transactions/supplier-mgmt.service';

/**
 * Some of these names are also shown to people: the warning writes the amount before them and adds
 * an s, as in "2 temperature checks".
 */
export type WorkKind =
  'count' | 'transaction' | 'clock event' | 'temperature check' | 'body check' | 'photo';

/** How much there is of each kind, of every outlet; null where that cannot be read. */
export type UnsentWork = Record<WorkKind, number | null>;

/** Finds what the service does not have yet: nobody could bring it back. */
@Injectable({ providedIn: 'root' })
export class UnsentWorkFinder {
  private readonly storage = inject(LocalStorageService);
  private readonly photos = inject(UnsentPhotos);
  private readonly counts = inject(StockTakes);
  private readonly transactions = inject(SupplierMgmtService);
  private readonly clocking = inject(SQLClockInService);
  private readonly checks = inject(HACCPService);
  private readonly bodyChecks = inject(BodyCheckSQLService);

  /** Never rejects. */
  async find(): Promise<UnsentWork> {
    // One promise serves all six reads. If it rejects, each of them fails and becomes null.
    const names = this.checks.getAllTableNames().then(({ rows }) => rows.map(({ name }) => name));
    // A table that was never created holds no work and counts as 0. Reading it regardless would
    // fail and look like unknown work.
    const rowsOf = async (table: TableName, read: () => Promise<readonly unknown[]>) =>
      (await names).includes(table) ? (await read()).length : 0;
    // The names on the left follow the order of the reads below, so a new read needs its place in
    // both. Each read has its own catch, as Promise.all would otherwise reject at the first
    // failure.
    const [count, transaction, clocked, food, equipment, body] = await Promise.all(
      [
        rowsOf('stock_take', () => this.unsentCounts()),
        rowsOf('transaction_header', () => this.unsentTransactions()),
        rowsOf('clock_in_event', () => this.clocking.getClockInEvents()),
        rowsOf('food_temp_checks', () => this.checks.getNonUploadedFoodChecks()),
        rowsOf('equip_temp_checks', () => this.checks.getNonUploadedEquipChecks()),
        rowsOf('body_checks', () => this.bodyChecks.getUnsentBodyChecks()),
      ].map((found) => found.catch(() => null)),
    );
    // For a list the keys are its indexes, so their number is its length: [{}] gives ['0'], which
    // is 1.
    const measuredForTasks = this.noted('unsavedReadings').length;
    return {
      count,
      transaction,
      'clock event': clocked,
      'temperature check':
        food === null || equipment === null ? null : food + equipment + measuredForTasks,
      'body check': body,
      photo: this.photos.all().length,
    };
  }

  /** Without the copies of those that the service has. */
  private async unsentCounts(): Promise<readonly unknown[]> {
    // The notes are objects keyed by id: {"3":true} gives ['3'], and the count with id '3' is left
    // out.
    const sent = this.noted('savedCounts');
    return (await this.counts.getInProgressCounts()).filter(({ id }) => !sent.includes(id));
  }

  private async unsentTransactions(): Promise<readonly unknown[]> {
    // Orders and documents are noted apart but held in the same table, so a localId in either note
    // counts as sent.
    const sent = [...this.noted('sentOrders'), ...this.noted('sentDocuments')];
    const held = await this.transactions.getInProgressTransactions();
    return held.filter(({ localId }) => !sent.includes(localId));
  }

  private noted(key: WorkSetting): string[] {
    return Object.keys(this.storage.getObject<object>(key));
  }
}
