import { inject, Injectable } from '@angular/core';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { TrackService } from '../../../core/log/track.service';
import { StockTakes } from '../../../core/stores/stock-takes.service';
import { failureText, LOG_PAGE } from './count-failures';

const KEY = 'savedCounts';

/**
 * Counts that the service has saved and whose copies are still on the device, because they could not be deleted or the
 * app ended first. Such a copy is no work in progress: it is neither listed nor opened, and goes as soon as it can.
 */
@Injectable({ providedIn: 'root' })
export class SavedCounts {
  private readonly storage = inject(LocalStorageService);
  private readonly store = inject(StockTakes);
  private readonly track = inject(TrackService);

  readonly isUnsent = ({ id }: { id: string }): boolean => !(id in this.saved());

  /** Takes a count that has just been saved. */
  add(countId: string): Promise<void> {
    this.storage.set(KEY, { ...this.saved(), [countId]: true });
    return this.removeCopies();
  }

  /** A copy that still cannot be deleted waits for the next time. */
  async removeCopies(): Promise<void> {
    const removals = Object.keys(this.saved()).map((id) => this.removeCopy(id));
    for (const { reason } of (await Promise.allSettled(removals)).filter(isRejected)) {
      const text = 'Error while deleting the copy of a saved count';
      this.track.error(LOG_PAGE, text, failureText(reason));
    }
  }

  async removeCopy(countId: string): Promise<void> {
    await this.store.removeCount(countId);
    const { [countId]: _, ...others } = this.saved();
    this.storage.set(KEY, others);
  }

  private saved(): Record<string, true> {
    return this.storage.getObject(KEY);
  }
}

function isRejected(result: PromiseSettledResult<void>): result is PromiseRejectedResult {
  return result.status === 'rejected';
}
