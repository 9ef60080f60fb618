import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../common/storage/work-settings';
import type {
  DeliveryTemperatureCheck,
  TransactionLine,
} from '../../../common/transactions/transaction-records';
import type { BindValue } from '../../core/database/sql-runner';
import { SupplierMgmtService } from '../../domain/transactions/supplier-mgmt.service';
import type {
  TransactionHeader as HeaderRow,
  TransactionLine as LineRow,
} from '../../domain/transactions/transaction-tables';

/**
 * Writes changes into the copies of orders and documents, and notes down those on their way: a page that closes right
 * after a tap takes the database with it before the figure is there.
 */
abstract class ChangeJournal<Changes extends object> {
  private readonly storage = inject(LocalStorageService);
  private readonly changes = new Map<string, Changes>();
  private readonly failed = new Set<string>();
  private isNoting = false;

  /** The setting that holds the notes. */
  protected abstract readonly key: WorkSetting;
  protected abstract store(id: string, changes: Changes): Promise<unknown>;

  /** What has been changed of a record and is not stored yet. */
  unsaved(id: string): Changes | undefined {
    return this.changes.get(id);
  }

  /** The device could not take the latest change of the record. */
  hasFailed(id: string): boolean {
    return this.failed.has(id);
  }

  async write(id: string, changes: Changes): Promise<void> {
    const all = { ...this.unsaved(id), ...changes };
    this.changes.set(id, all);
    this.failed.delete(id);
    this.note();
    const isLatest = () => this.unsaved(id) === all;
    try {
      await this.store(id, all);
    } catch (error) {
      if (isLatest()) {
        this.failed.add(id);
        throw error;
      }
    }
    if (!isLatest()) return; // a later change holds this one too
    this.changes.delete(id);
    // Until then the figures already stored stay noted too, which does no harm.
    if (this.changes.size === this.failed.size) this.note();
  }

  /** Writes what could not be written before, on this page or an earlier one. */
  async catchUp(): Promise<void> {
    // All stay noted until each is written.
    for (const [id, changes] of Object.entries(this.noted())) {
      this.changes.set(id, { ...changes, ...this.unsaved(id) });
    }
    for (const [id, changes] of this.changes) await this.write(id, changes);
  }

  /** For records that are about to be copied anew: what an earlier copy missed must not get into this one. */
  forget(ids: readonly string[]): void {
    const noted = this.noted();
    for (const id of ids) {
      this.changes.delete(id);
      this.failed.delete(id);
      delete noted[id];
    }
    this.storage.set(this.key, noted);
  }

  private noted(): Record<string, Changes> {
    return this.storage.getObject(this.key);
  }

  /** Once for all records that change together: there may be a thousand of them. */
  private note(): void {
    if (this.isNoting) return;
    this.isNoting = true;
    queueMicrotask(() => {
      this.isNoting = false;
      this.storage.set(this.key, Object.fromEntries(this.changes));
    });
  }
}

/** What can be changed of a line: all that its row holds. */
export type LineChanges = Partial<
  Pick<TransactionLine & { localId: string; tempCompliant?: string | null }, keyof LineRow>
>;

/** The temperature of a document's line lies in a row of its own. */
export type DocumentLineChanges = LineChanges & { checkOfLine?: DeliveryTemperatureCheck };

@Injectable({ providedIn: 'root' })
export class LineJournal extends ChangeJournal<DocumentLineChanges> {
  private readonly copies = inject(SupplierMgmtService);
  protected override readonly key = 'unsavedOrderLines';

  protected override store(
    localId: string,
    { checkOfLine, ...changes }: DocumentLineChanges,
  ): Promise<unknown> {
    return checkOfLine
      ? this.copies.changeMeasuredLine(localId, changes, { ...checkOfLine })
      : this.copies.changeTransactionLine(localId, changes);
  }
}

/** As its row holds them. */
export type HeaderChanges = Partial<Record<keyof HeaderRow, BindValue>>;

@Injectable({ providedIn: 'root' })
export class HeaderJournal extends ChangeJournal<HeaderChanges> {
  private readonly copies = inject(SupplierMgmtService);
  protected override readonly key = 'unsavedHeaders';

  protected override store(localId: string, changes: HeaderChanges): Promise<unknown> {
    return this.copies.changeTransactionHeader(localId, changes);
  }
}
