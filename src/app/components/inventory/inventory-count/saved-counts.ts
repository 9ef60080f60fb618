/*
 * Ties stock counts into the inherited handling of sent copies: the marks are kept under the key
 * savedCounts, deleting a copy removes the count from the device's tables, and a deletion that
 * fails is logged without telling the user.
 */
import { inject, Injectable } from '@angular/core';
import { TrackService } from '../../../core/log/track.service';
import { SentCopies } from '../../../core/server/sent-copies';
import { StockTakes } from '../../../domain/inventory/stock-takes.service';
import { failureText, LOG_PAGE } from './count-failures';

@Injectable({ providedIn: 'root' })
export class SavedCounts extends SentCopies {
  private readonly store = inject(StockTakes);
  private readonly track = inject(TrackService);

  protected override readonly key = 'savedCounts';

  protected override deleteCopy(countId: string): Promise<void> {
    return this.store.removeCount(countId);
  }

  protected override logFailure(error: unknown): void {
    const text = 'Error while deleting the copy of a saved count';
    this.track.error(LOG_PAGE, text, failureText(error));
  }
}
