import { inject, Injectable } from '@angular/core';
import { TrackService } from '../../../core/log/track.service';
import type { StockTake } from '../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../domain/inventory/stock-takes.service';
import { SavedCounts } from './saved-counts';

interface FoundCounts {
  counts: StockTake[];
  /** Of the last one; null without any. */
  locationsComplete: number | null;
}

/** The counts on the device that the service does not have yet. */
@Injectable({ providedIn: 'root' })
export class CountsInProgress {
  private readonly stockTakes = inject(StockTakes);
  private readonly savedCounts = inject(SavedCounts);
  private readonly track = inject(TrackService);

  /** A list can be the first screen that needs them. */
  async createTables(): Promise<void> {
    try {
      await Promise.all([
        this.stockTakes.createLocationTable(),
        this.stockTakes.createStockTakeTable(),
        this.stockTakes.createStockTakeLineTable(),
      ]);
    } catch (error) {
      this.track.error('Inventory Counts', 'Error while creating the count tables', String(error));
    }
  }

  async read(find: (store: StockTakes) => Promise<StockTake[]>): Promise<FoundCounts> {
    await this.savedCounts.removeCopies();
    const counts = (await find(this.stockTakes)).filter(this.savedCounts.isUnsent);
    const last = counts.at(-1);
    const [status] = last ? await this.stockTakes.getLocationCountStatus(last.id) : [];
    return { counts, locationsComplete: status?.locationsComplete ?? null };
  }
}
