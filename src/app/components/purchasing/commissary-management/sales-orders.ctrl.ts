/*
 * Shows the sales orders of the current outlet in two tabs, one for those to be dispatched and one
 * for those already dispatched. Both lists are requested together on entering the screen and
 * whenever the outlet changes, so changing tabs only chooses which loaded list is shown. The rows
 * pass through the shared search text before they reach the page. Opening a row hands its id to
 * the dispatch screen, which loads the order itself.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline, informationCircleOutline } from 'ionicons/icons';
import type { TransactionHeader } from '../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../common/transactions/transaction.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { underBriefOverlay } from '../../../core/dialogs/brief-overlay';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/event-bus';
import { FrameEnd, FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../core/widgets/row-actions/row-action';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { latestOrders } from '../../../domain/transactions/latest-orders';
import { OrderSearch } from '../order-search';
import { OrderSummary } from '../order-summary';

// The icons are registered by name when the module is loaded, before the template refers to them.
addIcons({
  arrowBackOutline,
  informationCircleOutline,
});

/** What other outlets have ordered from this one: still to be dispatched, and dispatched. */
@Component({
  selector: 'sales-orders',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    IonSegment,
    IonSegmentButton,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    OrderSummary,
    RowAction,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './sales-orders.view.html',
  styleUrl: '../order-rows.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalesOrdersCtrl implements ScreenMoments {
  private readonly client = inject(TransactionService);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  /**
   * Each tab has a list of its own, so one can be shown while the other is still loading, and a
   * switch needs no request.
   */
  private readonly ordersToDispatch = new LoadedList<TransactionHeader>();
  private readonly ordersDispatched = new LoadedList<TransactionHeader>();
  /**
   * One search serves both tabs: text typed in one also filters the other.
   */
  protected readonly search = new OrderSearch();
  protected readonly tab = signal<'pending' | 'dispatched'>('pending');
  /** The list of the tab. */
  protected readonly shown = computed(() =>
    this.tab() === 'pending' ? this.ordersToDispatch : this.ordersDispatched,
  );
  /**
   * There are no entries before the first load, which gives an empty result and not an error. The
   * result follows the tab, the loaded entries and the typed text.
   */
  protected readonly found = computed(() =>
    matching(this.shown().entries() ?? [], this.search.text()),
  );

  constructor() {
    // Listens from creation on, so a change of outlet reloads the lists without the screen being
    // entered again.
    listen('companyChanged', () => this.loadOrders());
  }

  /**
   * The first load waits for this call, as the constructor only subscribes. Entering again asks
   * the service anew, so an order dispatched in the meantime can move to the other tab.
   */
  beforeEnter(): void {
    this.loadOrders();
  }

  protected loadOrders(): void {
    // Read once, so that both lists belong to the same outlet even if it changes while they load.
    // Each list also receives the id, which tells it whose entries are being loaded; a late answer
    // for an earlier outlet must not show. Without an outlet the id is an empty text.
    const outletId = this.outlets.current() ?? '';
    const loads = [
      this.ordersToDispatch.load(outletId, async () =>
        latestOrders(await this.client.getSalesOrders(outletId)),
      ),
      this.ordersDispatched.load(outletId, async () =>
        latestOrders(await this.client.getSalesOrders(outletId, true)),
      ),
    ];
    // One overlay covers both requests, and the caller does not wait for them.
    void underBriefOverlay(this.dialogs, Promise.all(loads));
  }

  /**
   * The value comes untyped from the segment's event. Anything other than "pending", even a
   * missing value, selects the dispatched orders.
   */
  protected setTab(tab: unknown): void {
    this.tab.set(tab === 'pending' ? tab : 'dispatched');
  }

  /** The dashboard takes the place of this list, so that the back button does not return here. */
  protected goToDashboard(): void {
    void this.states.go('tab.commissaryManagement', {}, { location: 'replace' });
  }

  /**
   * Only the id is passed on, since the header in this list has no need to carry the lines.
   */
  protected openDispatch({ id }: TransactionHeader): void {
    void this.states.go('tab.orderDispatch', { id });
  }
}
