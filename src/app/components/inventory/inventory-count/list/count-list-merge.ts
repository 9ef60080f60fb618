/*
 * Turns the marked counts into one new count on the server. Taps gather ids in `marked`; the popup
 * step then reads these counts in full, asks for a date and passes what it read on to the save.
 * The count tapped last supplies the header, and the documents read supply the lines, the user and
 * the note. Marks are cleared only after a successful save, so a failed one can be tried again.
 */
import { inject, Injectable, Injector, signal } from '@angular/core';
import type { CountDocument, CountLine } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { ListedCount } from '../count-hand-over';
import { CountList } from './count-list';
import { COUNT_DATE, MergeCountsPopup } from './count-list-merge.popup';

/** What the marked counts hold together. */
interface Collected {
  /**
   * The document whose answer arrived last.
   */
  latest: CountDocument;
  lines: CountLine[];
}

/** Makes one submitted count of several. */
@Injectable()
export class CountMerge {
  private readonly list = inject(CountList);
  private readonly client = inject(InventoryCountClient);
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);
  /**
   * Read once, when the service is created.
   */
  private readonly today = inject(Clock).today();
  private readonly here = inject(CURRENT_SCREEN);

  /** Taps mark counts. */
  readonly mergeCount = signal(false);
  readonly marked = signal<readonly string[]>([]);
  /** Lends the merged count its name, its type and its period. */
  private lastTapped: ListedCount | null = null;

  checkMerge(): void {
    this.mergeCount.update((on) => !on);
  }

  /**
   * A second tap on a marked count takes its mark away.
   */
  countChecked(count: ListedCount): void {
    this.lastTapped = count;
    this.marked.update((marked) =>
      marked.includes(count.id) ? marked.filter((id) => id !== count.id) : [...marked, count.id],
    );
  }

  /** Merges only what has arrived whole. */
  async showMergeCountsPopup(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    try {
      const counts = await this.collect();
      // Nothing opens when no count was marked, or when the user left during the download.
      if (counts && this.here.shown()) this.mergeCountsConfirmatinPopup(counts);
    } catch {
      void this.dialogs.alert({
        title: 'Error Downloading Counts',
        text: 'Please check your connection and try again.\nError Code: 105',
      });
    } finally {
      // The alert is not awaited, so the overlay goes while the alert is still open.
      hideLoading();
    }
  }

  private async collect(): Promise<Collected | null> {
    const lines: CountLine[] = [];
    let latest: CountDocument | null = null;
    // One failed read rejects the whole, so an incomplete set of lines never reaches the popup.
    await Promise.all(
      this.marked().map(async (id) => {
        latest = await this.client.count(id);
        lines.push(...latest.countLines);
      }),
    );
    // Without marks no document was read, and the result is null.
    return latest && { latest, lines };
  }

  private mergeCountsConfirmatinPopup(counts: Collected): void {
    // A fresh signal for each popup, shared with it through the child injector.
    const countDate = signal(this.today);
    this.dialogs.open({
      title: 'Merge Counts',
      component: MergeCountsPopup,
      injector: Injector.create({
        providers: [{ provide: COUNT_DATE, useValue: countDate }],
        parent: this.injector,
      }),
      buttons: [
        { text: 'Cancel' },
        {
          text: 'Merge Counts',
          main: true,
          // The date is read at the tap, after the user's changes.
          tapped: () => void this.saveMergedCounts(counts, countDate()),
        },
      ],
    });
  }

  /**
   * Lines are sent without `newProduct`; their other fields stay as read.
   */
  private async saveMergedCounts({ latest, lines }: Collected, countDate: string): Promise<void> {
    // Set by the same tap that marks a count, and without a mark no popup leads here.
    const named = this.lastTapped!;
    const hideLoading = this.dialogs.showLoading();
    try {
      await this.client.saveMergedCount({
        id: '',
        corporateId: named.corporateId,
        companyId: named.companyId,
        typeId: named.typeId,
        description: named.description,
        status: named.status,
        userId: latest.userId,
        counterName: named.counterName,
        countDate,
        beforeTrading: named.beforeTrading,
        forceFullCount: named.forceFullCount,
        note: latest.note,
        wasteEntry: named.wasteEntry,
        countLines: lines.map(({ newProduct: _newProduct, ...line }) => line),
      });
      this.mergeCount.set(false);
      this.marked.set([]);
      // `getCounts` handles a failed read itself, so that is not reported as a failed save.
      await this.list.getCounts();
    } catch {
      void this.dialogs.alert({
        title: 'Error Saving Count',
        text: 'Error saving count to server\nError Code: 106',
      });
    } finally {
      hideLoading();
    }
  }
}
