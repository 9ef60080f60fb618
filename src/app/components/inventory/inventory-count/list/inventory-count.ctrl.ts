/*
 * Connects the list's template to CountList, which loads and holds the counts, and to the helpers
 * for new counts, merging and links. Entering the screen, a companyChanged event and the user's
 * choice of an outlet all end in showOutlet, which hands the current outlet to the list. A
 * submitted count is opened after a check of the counts on the device; a local one is removed
 * after a question, and the list is then read again. Failures in either path go to the list's
 * localCountsFailed.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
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
import { addOutline, informationCircleOutline, lockClosedOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { listen } from '../../../../core/event-bus';
import { ConvertToTrueDatePipe, UserLocaleDatePipe } from '../../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import type { StockTake } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import type { ListedCount } from '../count-hand-over';
import { canBeChanged, isLocked } from '../count-list-marks';
import { removeLocalCount } from '../count-questions';
import { SavedCounts } from '../saved-counts';
import { CountList } from './count-list';
import { CountLinks } from './count-list-links';
import { CountMerge } from './count-list-merge';
import { NewCount } from './new-count';

// Registers the icons by name when the module loads, so that ion-icon can find them without
// fetching a file.
addIcons({
  addOutline,
  informationCircleOutline,
  lockClosedOutline,
});

/** An outlet's stock counts of one type: those submitted, and those in progress on the device. */
@Component({
  selector: 'inventory-count',
  imports: [
    ActionsButton,
    ChoiceField,
    ConvertToTrueDatePipe,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonCheckbox,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    OutletSelect,
    RowAction,
    UserLocaleDatePipe,
  ],
  providers: [CountList, CountMerge, NewCount],
  templateUrl: './inventory-count-list.view.html',
  styleUrl: './inventory-count-list.view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryCountCtrl implements ScreenMoments {
  private readonly stockTakes = inject(StockTakes);
  private readonly savedCounts = inject(SavedCounts);
  private readonly outlets = inject(OutletChoice);
  private readonly dialogs = inject(Dialogs);

  /**
   * The list, newCount and merge are provided by this component: every screen has its own
   * instances, which go when it is destroyed. CountLinks is not among them.
   */
  protected readonly list = inject(CountList);
  protected readonly newCount = inject(NewCount);
  protected readonly merge = inject(CountMerge);
  protected readonly links = inject(CountLinks);
  protected readonly allowedOutlets = this.outlets.withStock();
  protected readonly tab = signal<'completed' | 'in-progress'>('completed');
  /** The counts whose details are shown in full. */
  protected readonly wrapped = signal<readonly string[]>([]);

  /**
   * A template reaches members of its class and not imports, so the two functions are repeated as
   * fields.
   */
  protected readonly isLocked = isLocked;
  protected readonly canBeChanged = canBeChanged;

  constructor() {
    // The outlet in the event is not used; showOutlet asks OutletChoice for the current one, which
    // must be up to date by then.
    listen('companyChanged', () => this.showOutlet());
    // A count can be left while it is being sent.
    listen('workSent', () => void this.list.refresh());
  }

  beforeEnter(): void {
    this.showOutlet();
  }

  protected showOutlet(): void {
    // Not awaited, so a second outlet can be asked for while the first is still loading.
    void this.list.showOutlet(this.outlets.currentWithStock());
  }

  protected setCurrentCompanyId(outletId: string): void {
    // Chosen first, because showOutlet reads the current outlet back from the same service.
    this.outlets.choose(outletId);
    this.showOutlet();
  }

  protected setTab(tab: unknown): void {
    // Every value other than 'completed', undefined included, selects the counts in progress.
    this.tab.set(tab === 'completed' ? tab : 'in-progress');
  }

  protected toggleListDetail({ id }: ListedCount): void {
    // Builds a new array, since a signal takes the same reference for no change. With ['8', '9'],
    // toggling 9 gives ['8'], and toggling it again ['8', '9'].
    this.wrapped.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }

  /** One count at a time is worked on: neither a count of the type nor a waste count may be in progress. */
  protected async goToEditPastCount(count: ListedCount): Promise<void> {
    // The list already holds these counts, so this refusal needs no read of the database.
    if (this.list.localCounts().length) {
      return this.dialogs.alert({
        title: 'Existing Count',
        text: "You already have a count of this type in progress.\n\nPlease Save or Remove the Count from 'In Progress'.",
      });
    }
    try {
      const waste = await this.stockTakes.checkIfLocalWasteCount();
      // A waste count that has been saved may still have its copy here and must not block. The
      // function is passed without its object, so isUnsent cannot rely on the caller for its this.
      if (!waste.some(this.savedCounts.isUnsent)) {
        // The description is undefined while no type is known, so the link must do without it
        // then.
        this.links.openSubmitted(count.id, this.list.selected()?.description);
      } else {
        await this.dialogs.alert({
          title: 'Local Waste Count Exist',
          text: 'You already have a waste count in progress.\n\nPlease save it or delete it from waste count in progress tab before you create a new stock take count.',
        });
      }
    } catch (error) {
      this.list.localCountsFailed(error);
    }
  }

  protected removeLocalCountPopup(count: StockTake): void {
    // The popup gets the removal as a callback; nothing is deleted by opening it.
    const remove = () => void this.removeLocalCountById(count.id);
    this.dialogs.open(removeLocalCount('Count', count, remove));
  }

  private async removeLocalCountById(countId: string): Promise<void> {
    try {
      await this.stockTakes.removeCount(countId);
      // Read again after the removal, so the row goes once the record is gone. If the removal
      // fails this is skipped, and the list stays as it was.
      await this.list.getInProgressCounts();
    } catch (error) {
      this.list.localCountsFailed(error);
    }
  }
}
