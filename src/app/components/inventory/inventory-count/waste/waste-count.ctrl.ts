/*
 * Shows an outlet's waste counts in two tabs and lets people begin, resume and remove them.
 * WasteCountList does the loading and holds the lists; this class picks the outlet and type to
 * show, filters and sorts the rows, and asks the questions. Entering the screen or a change of
 * company shows the current outlet, and sent work refreshes the lists. ScreenWork is shared with
 * the list, so both can tell when the screen is over and stop after a wait.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import { addOutline, informationCircleOutline } from 'ionicons/icons';
import type { CountType, WasteCount } from '../../../../../common/inventory/count-records';
import { isRefused } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { AppLocale } from '../../../../core/format/app-locale';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import { codedFailure } from '../count-failures';
import { CountHandOver } from '../count-hand-over';
import { removeLocalCount, resumeOrOverwrite } from '../count-questions';
import { SavedCounts } from '../saved-counts';
import { wasteDetails } from '../waste-details';
import { WasteCountLinks } from './waste-count-links';
import { WasteCountList } from './waste-count-list';

// The template can name these icons only once they are registered.
addIcons({ addOutline, informationCircleOutline });

/** An outlet's waste counts of one type: those submitted, and those in progress on the device. */
@Component({
  selector: 'waste-count',
  imports: [
    ActionsButton,
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    LoadState,
    LongList,
    NotLoaded,
    OutletSelect,
    RowAction,
    SearchBar,
    SearchButton,
  ],
  providers: [ScreenWork, WasteCountList],
  templateUrl: './waste-count.view.html',
  styleUrl: '../list/inventory-count-list.view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WasteCountCtrl implements ScreenMoments {
  private readonly transactions = inject(TransactionService);
  private readonly stockTakes = inject(StockTakes);
  private readonly savedCounts = inject(SavedCounts);
  private readonly handOver = inject(CountHandOver);
  private readonly outlets = inject(OutletChoice);
  private readonly locale = inject(AppLocale);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  protected readonly links = inject(WasteCountLinks);
  protected readonly list = inject(WasteCountList);
  protected readonly search = new ListSearch('Search waste');
  protected readonly allowedOutlets = this.outlets.withStock();
  protected readonly tab = signal<'completed' | 'in-progress'>('completed');
  /**
   * The entry for no type is offered only where there are types, so a corporate without them gets
   * an empty field rather than a lone placeholder.
   */
  protected readonly typeChoices = computed(() => {
    const types = this.list.types.entries() ?? [];
    return types.length ? [{ countTypeId: '', description: 'Select Waste Type' }, ...types] : [];
  });
  /**
   * Searches first and sorts what is left. toSorted makes a new array, so the loaded entries keep
   * the server's order.
   */
  protected readonly completed = computed(() =>
    matching(this.list.completed.entries() ?? [], this.search.text()).toSorted(latestFirst),
  );
  /** The ids of the counts whose details are shown in full. */
  protected readonly wrapped = signal<ReadonlySet<string>>(new Set());
  /**
   * Covers the time from the tap until the question is closed or the editor is opened.
   */
  private isAsking = false;

  constructor() {
    listen('companyChanged', () => this.showOutlet());
    // A count can be left while it is being sent.
    listen('workSent', () => void this.list.refresh());
  }

  beforeEnter(): void {
    this.showOutlet();
  }

  protected showOutlet(): void {
    // No type is passed, so the one on show is kept if the corporate has it. Without an outlet the
    // id is ''.
    void this.list.showOutlet(this.outlets.currentWithStock() ?? '');
  }

  /** Goes on with the type of which a count was begun last. */
  protected setCurrentCompanyId(outletId: string): void {
    this.outlets.choose(outletId);
    void this.list.showOutlet(outletId, this.handOver.selected());
  }

  protected setTab(tab: unknown): void {
    // Whatever is not exactly 'completed' selects the other tab, so the signal holds one of its
    // two values whatever the segment sends.
    this.tab.set(tab === 'completed' ? tab : 'in-progress');
  }

  protected toggleListDetail({ id }: WasteCount): void {
    // The set is copied because a signal compares by identity: changing the old set in place would
    // not redraw the row.
    const wrapped = new Set(this.wrapped());
    // delete returns false when the id was not there, and in that case it is added.
    if (!wrapped.delete(id)) wrapped.add(id);
    this.wrapped.set(wrapped);
  }

  protected detailOf(count: WasteCount): string {
    return wasteDetails(this.locale.getLocale(), count);
  }

  /** One of its type at a time: what is in progress is resumed, or gives way to the new one once that has come. */
  protected async addCount(type: CountType): Promise<void> {
    // A second tap, before the first one's popup shows, does not ask again.
    if (this.isAsking) return;
    this.isAsking = true;
    try {
      const outletId = this.list.outletId();
      const stored = await this.stockTakes.getLocalWasteCounts(outletId, type.countTypeId);
      // The screen may have been left while the device was read; neither the editor nor a question
      // should open then.
      if (this.work.isOver) return;
      // isUnsent leaves out copies that are saved and only wait to be deleted. Of several unsent
      // counts the last is taken.
      const count = stored.findLast(this.savedCounts.isUnsent);
      if (!count) {
        // setCurrentCompanyId reads this when another outlet is chosen.
        this.handOver.selected.set(type.countTypeId);
        return this.links.openNew(type);
      }
      const question = resumeOrOverwrite('Waste Count', {
        // Nothing is deleted at this point: the old id goes to the editor along with the new
        // count.
        overwrite: () => this.links.openNew(type, count.id),
        resume: () => this.links.openLocal(count.id, type.description),
      });
      // Waiting for the close keeps isAsking set while the question is open. It closes with the
      // screen, so it cannot be answered from another one.
      await this.dialogs.open({ ...question, closesWithScreen: true }).closed;
    } catch (error) {
      this.list.localCountsFailed(error);
    } finally {
      this.isAsking = false;
    }
  }

  protected removeLocalWasteCountPopup(count: StockTake): void {
    // Handed to the dialog as its action, so the count is removed only if the user agrees.
    // Failures are caught inside, hence the void.
    const remove = () => void this.removeLocalCountById(count.id);
    this.dialogs.open(removeLocalCount('Waste Count', count, remove));
  }

  protected async removeWasteCount({ id }: WasteCount): Promise<void> {
    const question = {
      title: 'Remove Waste Count',
      text: 'Are you sure you wish to remove waste count?',
      closesWithScreen: true,
    };
    // Anything but a yes ends here, before the server has been asked.
    if (!(await this.dialogs.confirm(question, { no: 'No', yes: 'Yes', destructive: true })))
      return;
    // Both a refusal in the answer and a failed request become false, so cover never sees an error
    // and the list is read in either case.
    const isRemoved = await this.work.cover(() =>
      this.transactions.deleteTransaction(id).then(
        (answer) => !isRefused(answer),
        () => false,
      ),
    );
    if (!this.work.isOver) await this.list.getCounts();
    // Without an answer, or by somebody else, it may be gone all the same: the list tells.
    const { completed } = this.list;
    // Absence proves something only when the list did load. After a 404, a list without the id
    // counts as removed and stays silent, while a list that failed as well leads to the message.
    const isGone = !completed.failed() && !completed.entries()?.some((count) => count.id === id);
    if (isRemoved || isGone) return;
    void this.dialogs.alert(codedFailure('Error Removing Waste Count', 103));
  }

  private async removeLocalCountById(countId: string): Promise<void> {
    try {
      await this.stockTakes.removeCount(countId);
      // The row goes when the device is read again, so a failed removal leaves it in place.
      await this.list.getInProgressWasteCounts();
    } catch (error) {
      this.list.localCountsFailed(error);
    }
  }
}

/** Days come as "yyyy-MM-dd", instants as numbers. */
function latestFirst(a: WasteCount, b: WasteCount): number {
  // Numeric comparison puts "2024-03-05" before "2024-03-04", and an instant of 1000 before one of
  // 999, which plain text order would turn round. A count without a date becomes '' and sorts
  // last.
  const moment = ({ transactionDate }: WasteCount) => String(transactionDate ?? '');
  return moment(b).localeCompare(moment(a), 'en', { numeric: true });
}
