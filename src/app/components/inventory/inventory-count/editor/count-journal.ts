import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { WorkSetting } from '../../../../../common/storage/work-settings';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';

const KEY: WorkSetting = 'unsavedQuantities';

/** Cases, units and packs of a line; null is not counted. */
export type Quantities = [number | null, number | null, number | null];

/**
 * Writes quantities into the local copy, and notes down those on their way: a page that closes right after a tap takes
 * the database with it before the figure is there.
 */
@Injectable({ providedIn: 'root' })
export class CountJournal {
  private readonly storage = inject(LocalStorageService);
  private readonly store = inject(StockTakes);
  private readonly unsaved = new Map<string, Quantities>();

  async write(lineId: string, quantities: Quantities): Promise<void> {
    this.unsaved.set(lineId, quantities);
    this.note();
    const isLatest = () => this.unsaved.get(lineId) === quantities;
    try {
      await this.store.updateCountLine(...quantities, lineId);
    } catch (error) {
      if (isLatest()) throw error;
    }
    if (!isLatest()) return; // a later figure takes its place
    this.unsaved.delete(lineId);
    this.note();
  }

  /** Writes what could not be written before, on this page or an earlier one. */
  async catchUp(): Promise<void> {
    // All stay noted until each is written.
    for (const [lineId, quantities] of Object.entries(this.noted())) {
      if (!this.unsaved.has(lineId)) this.unsaved.set(lineId, quantities);
    }
    for (const [lineId, quantities] of this.unsaved) await this.write(lineId, quantities);
  }

  /** For lines that are about to be copied anew: what an earlier copy missed must not get into this one. */
  forget(lineIds: readonly string[]): void {
    const noted = this.noted();
    for (const lineId of lineIds) {
      this.unsaved.delete(lineId);
      delete noted[lineId];
    }
    this.storage.set(KEY, noted);
  }

  private noted(): Record<string, Quantities> {
    return this.storage.getObject(KEY);
  }

  private note(): void {
    this.storage.set(KEY, Object.fromEntries(this.unsaved));
  }
}
