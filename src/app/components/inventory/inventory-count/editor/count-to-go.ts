/*
 * Finds a line that has no count yet in the selected location and publishes it as the target to
 * bring into view, closing the location chooser on the way. When none is left there, it asks the
 * user to switch location and renews the offer after the alert.
 */
import { inject, Injectable, signal } from '@angular/core';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import type { ListedLine } from './count-fields';
import { CountLocations } from './count-locations';
import { CountSheet } from './count-sheet';

const SWITCH_LOCATION = {
  title: 'Switch Location',
  text: 'Please go to location which has items remaining to count.',
};

/** Leads to the lines that are still to be counted. */
@Injectable()
export class CountToGo {
  private readonly dialogs = inject(Dialogs);
  private readonly locations = inject(CountLocations);
  private readonly sheet = inject(CountSheet);

  /** Offers "Go to Item". */
  readonly goToItemToCount = signal(false);
  /** The line to bring into view. */
  readonly target = signal<ListedLine | null>(null);

  async goTo(): Promise<void> {
    this.goToItemToCount.set(false);
    if (!this.locations.selectedLocation()) return;
    this.locations.isChoosing.set(false);
    const line = this.sheet.firstUncounted();
    if (line) {
      // A search that hides the line is cleared first, so that the target is among the shown
      // lines.
      if (!this.sheet.shownLines().includes(line)) this.sheet.searchText.set('');
      this.target.set(line);
    } else {
      await this.dialogs.alert(SWITCH_LOCATION);
      this.goToItemToCount.set(true);
    }
  }
}
