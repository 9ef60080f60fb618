import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { StockTakes } from '../../../core/stores/stock-takes.service';

const KEY = 'unsavedQuantities';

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

  /** Writes what an earlier page could not. */
  async catchUp(): Promise<void> {
    const noted = this.storage.getObject<Record<string, Quantities>>(KEY);
    const missed = Object.entries(noted).filter(([lineId]) => !this.unsaved.has(lineId));
    // All stay noted until each is written.
    for (const [lineId, quantities] of missed) this.unsaved.set(lineId, quantities);
    for (const [lineId, quantities] of missed) await this.write(lineId, quantities);
  }

  private note(): void {
    this.storage.set(KEY, Object.fromEntries(this.unsaved));
  }
}
