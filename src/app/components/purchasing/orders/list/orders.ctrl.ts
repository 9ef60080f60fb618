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
import { addIcons } from 'ionicons';
import {
  addOutline,
  informationCircleOutline,
  paperPlaneOutline,
  refreshOutline,
} from 'ionicons/icons';
import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import { isTrue } from '../../../../core/database/rows';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';
import { DocumentStart } from '../../document-start';
import { OrderSearch } from '../../order-search';
import { OrderSummary } from '../../order-summary';
import { OrderLinks } from './order-links';
import { OrderList } from './order-list';
import { canBeSent, copyOf, newOrderFor } from './order-list-rules';
import { OrderRemoval } from './order-removal';
import { OrderSending } from './order-sending';
import { SupplierChooser } from './supplier-chooser';

addIcons({
  addOutline,
  informationCircleOutline,
  paperPlaneOutline,
  refreshOutline,
});

/** An outlet's purchase orders: those that the service has, and those in progress on the device. */
@Component({
  selector: 'order-list',
  imports: [
    ActionsButton,
    DocumentStart,
    FrameEnd,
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
    OutletSelect,
    RowAction,
    SearchBar,
    SearchButton,
    SupplierChooser,
  ],
  providers: [OrderList, OrderRemoval, OrderSending],
  templateUrl: './orders.view.html',
  styleUrl: '../../order-rows.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrdersCtrl implements ScreenMoments {
  private readonly outlets = inject(OutletChoice);
  protected readonly links = inject(OrderLinks);
  private readonly dialogs = inject(Dialogs);

  protected readonly list = inject(OrderList);
  protected readonly sending = inject(OrderSending);
  protected readonly removal = inject(OrderRemoval);
  protected readonly search = new OrderSearch();
  protected readonly allowedOutlets = this.outlets.withStock();
  protected readonly isChoosingSupplier = signal(false);
  /** The supplier chosen where there is one outlet alone. */
  protected readonly selected = signal<string | null>(null);

  protected readonly orders = computed(() =>
    matching(this.list.orders.entries() ?? [], this.search.text()),
  );
  protected readonly inProgress = computed(() =>
    matching(this.list.localInProgressOrders.entries() ?? [], this.search.text()),
  );

  protected readonly canBeSent = canBeSent;
  protected readonly isTrue = isTrue;

  constructor() {
    listen('companyChanged', () => this.showOutlet());
    // An order can be left while it is being sent.
    listen('workSent', () => {
      void this.list.getInProgressOrders();
      void this.list.reloadOrders();
    });
  }

  beforeEnter(): void {
    this.showOutlet();
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.outlets.choose(outletId);
    this.selected.set(null);
    void this.list.chooseOutlet(outletId);
  }

  protected setTab(tab: unknown): void {
    this.list.tab.set(tab === 'completed' ? tab : 'in-progress');
  }

  /** What was changed on the device is gone on with. */
  protected goToOrderDetail(order: TransactionHeader): void {
    const copy = copyOf(order, this.list.localInProgressOrders.entries() ?? []);
    if (copy) this.links.openInProgress(copy);
    else this.links.openSubmitted(order);
  }

  protected addOrder(supplierId: string): void {
    const begun = newOrderFor(supplierId, this.list.localInProgressOrders.entries() ?? []);
    if (!begun) return this.openNew(supplierId);
    this.dialogs.open({
      title: 'Resuming Order',
      text: 'You already have a order of this supplier in progress.\n\nWould you like to resume previous order or overwrite previous data with a new order?',
      buttons: [
        { text: 'Overwrite', tapped: () => this.openNew(supplierId, begun.localId) },
        { text: 'Resume', main: true, tapped: () => this.resume(begun) },
      ],
    });
  }

  private openNew(supplierId: string, replacedOrder?: string): void {
    this.isChoosingSupplier.set(false);
    this.links.openNew(supplierId, replacedOrder);
  }

  private resume(order: OrderInProgress): void {
    this.isChoosingSupplier.set(false);
    this.links.openInProgress(order);
  }

  private showOutlet(): void {
    this.selected.set(null);
    void this.list.showOutlet(this.outlets.currentWithStock() ?? '');
  }
}
