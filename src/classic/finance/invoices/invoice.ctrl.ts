/*
 * Lists the invoices of the current outlet by month, for one kind of account, and leads on to a
 * single invoice or a new one. The kind, the first status and the partner come from the address. A
 * load notes the outlet and then fetches partners and invoices separately, so one can fail without
 * the other. Status and search text work on the loaded entries: changing them recomputes months
 * without a new request. The noted outlet is what beforeEnter compares to find out whether the
 * list is out of date.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { listen } from '../../../app/core/event-bus';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import type { ScreenMoments } from '../../../app/core/navigation/screen-state';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { NameChooser } from '../../../app/core/widgets/name-chooser/name-chooser';
import { ListSearch } from '../../../app/core/widgets/search-bar/list-search';
import { SearchBar } from '../../../app/core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../app/core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import { type InvoiceEntry, InvoicesService } from '../../../common/transactions/invoices.service';
import {
  type CustomerPartner,
  SuppliersService,
} from '../../../common/transactions/suppliers.service';
import { FinanceHandOver } from '../finance-hand-over';
import { invoiceMonths, type StatusFilter } from './invoice-months';

addIcons({ addOutline });

/** The invoices of the outlet that wait for payment: to its suppliers, or from its customers. */
@Component({
  selector: 'invoice-list',
  imports: [
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSegment,
    IonSegmentButton,
    LoadState,
    NameChooser,
    SearchBar,
    SearchButton,
    UserLocaleDatePipe,
  ],
  templateUrl: './invoice.view.html',
  styleUrl: '../finance.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvoiceCtrl implements ScreenMoments {
  private readonly client = inject(InvoicesService);
  private readonly partners = inject(SuppliersService);
  private readonly outlets = inject(OutletChoice);
  private readonly handOver = inject(FinanceHandOver);
  private readonly states = inject(StateService);
  private readonly params = inject(CURRENT_SCREEN).params as {
    type: string;
    status: string;
    partnerId: string;
  };
  /**
   * The outlet of the last load, empty before the first one or when none is chosen.
   */
  private outletId = '';

  /** Of another kind there are no invoices. */
  protected readonly isKnownKind = ['ACCOUNTS_PAYABLE', 'ACCOUNTS_RECEIVABLE'].includes(
    this.params.type,
  );
  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly search = new ListSearch('Search', true);
  protected readonly title = computed(() =>
    this.isKnownKind && !this.search.isOpen() ? 'Invoices' : '',
  );
  protected readonly statuses = [
    { name: 'Overdue', status: 'OVERDUE' },
    { name: 'Due', status: 'DUE' },
    { name: 'Recurring', status: 'RECURRING' },
  ];

  /** The status that the list was opened with, until another one is chosen. */
  protected readonly filters = signal<StatusFilter>(this.params.status);
  /**
   * The status from the address is a plain string, which may match any field of an invoice, so it
   * does not count as chosen. Opened with DUE this is empty; after setStatus('DUE') it is DUE.
   */
  protected readonly chosenStatus = computed(() => {
    const filter = this.filters();
    return typeof filter === 'string' ? '' : filter.transactionStatus;
  });
  protected readonly invoices = new LoadedList<InvoiceEntry>();
  /**
   * An unknown kind gets an empty list at once, as nothing will ever be loaded for it. Otherwise a
   * list that is not there yet passes through as it is, which keeps "not loaded" apart from "no
   * invoices".
   */
  protected readonly months = computed(() => {
    const invoices = this.isKnownKind ? this.invoices.entries() : [];
    return invoices && invoiceMonths(invoices, this.filters(), this.search.text());
  });
  /**
   * A month can stay with no invoices when the search finds none in it, so it is not enough to
   * count months. No months at all also means empty, but a list not yet loaded does not.
   */
  protected readonly isEmpty = computed(
    () => this.months()?.every(({ invoices }) => !invoices.length) ?? false,
  );
  protected readonly customers = new LoadedList<CustomerPartner>();
  protected readonly isChoosing = signal(false);

  constructor() {
    // Without this an unknown kind would send requests, now and after a change of outlet.
    if (!this.isKnownKind) return;
    listen('companyChanged', () => this.load());
    this.load();
  }

  /** After a change of outlet that another screen has seen, the list is as if it were opened anew. */
  beforeEnter(): void {
    // If the event has already reloaded the list, the outlets are equal and the chosen status and
    // search text survive.
    if (!this.isKnownKind || (this.outlets.current() ?? '') === this.outletId) return;
    this.filters.set(this.params.status);
    this.search.text.set('');
    this.load();
  }

  protected setStatus(transactionStatus: string): void {
    // An object instead of a string makes the filter compare the status alone: an invoice that has
    // DUE in some other field no longer passes.
    this.filters.set({ transactionStatus });
  }

  protected loadInvoices(): void {
    const { type, partnerId } = this.params;
    // Taken once, so that the key and the request name the same outlet even if the field changes
    // later.
    const { outletId } = this;
    // 0 stands for all partners.
    void this.invoices.load(outletId, () =>
      this.client.getInvoices(outletId, type, partnerId || 0),
    );
  }

  protected loadPartners(): void {
    const { outletId } = this;
    // Suppliers are cut down to id and name, so that both kinds fill the same list of partners.
    void this.customers.load(outletId, () =>
      this.params.type === 'ACCOUNTS_PAYABLE'
        ? this.partners
            .getSuppliers(outletId)
            .then((all) => all.map(({ id, name }) => ({ id, name })))
        : this.partners.getCustomers(outletId),
    );
  }

  protected chooseCustomer(customer: CustomerPartner): void {
    this.handOver.openNewInvoice(customer, 'PURCHASE');
  }

  protected open({ id }: InvoiceEntry): void {
    void this.states.go('tab.invoice-detail', { transactionId: id });
  }

  private load(): void {
    // Must come first, since both loads below read the field.
    this.outletId = this.outlets.current() ?? '';
    this.loadPartners();
    // Stays last: the spec takes the last request for the one that asks for invoices.
    this.loadInvoices();
  }
}
