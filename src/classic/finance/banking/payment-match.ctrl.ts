/*
 * Shows the open invoices of the current outlet, lets people choose those that a payment has
 * settled, and posts the match. The payment's id and balance come from the address. The selection
 * holds only ids; the chosen invoices, the amount left and whether it is small enough are computed
 * from it and the loaded list. submitMatch() sends through SendOnce, so that a repeated try first
 * asks whether the payment is matched already, and then opens the account in place of this screen.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../../app/core/dialogs/screen-work';
import { listen } from '../../../app/core/event-bus';
import { totalOf } from '../../../app/core/format/amounts';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { FrameEnd, FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { askAboutChanges } from '../../../app/core/navigation/form-changes';
import { isRefusal } from '../../../app/core/server/refusal';
import { SendOnce } from '../../../app/core/server/send-once';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { ListSearch } from '../../../app/core/widgets/search-bar/list-search';
import { matching } from '../../../app/core/widgets/search-bar/matching';
import { SearchBar } from '../../../app/core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../app/core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import type { OpenInvoice } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';
import { FinanceHandOver } from '../finance-hand-over';

/** A payment and its invoices may differ by this much. */
const TOLERANCE = 0.01;

/** Says which open invoices a bank payment has paid. */
@Component({
  selector: 'payment-match',
  imports: [
    CurrencyPipe,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonCheckbox,
    IonContent,
    IonItem,
    IonList,
    LoadState,
    SearchBar,
    SearchButton,
  ],
  providers: [ScreenWork],
  templateUrl: './payment-match.view.html',
  styleUrls: ['../finance.css', './payment-match.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMatchController {
  private readonly client = inject(BankingService);
  private readonly outlets = inject(OutletChoice);
  private readonly sendOnce = inject(SendOnce);
  private readonly handOver = inject(FinanceHandOver);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  /**
   * Both are texts, as they come from the address; the balance becomes a number in amountToMatch.
   */
  private readonly payment = inject(CURRENT_SCREEN).params as { id: string; balance: string };

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly search = new ListSearch('Search', true);
  protected readonly title = computed(() => (this.search.isOpen() ? '' : 'Payment Match'));

  protected readonly invoices = new LoadedList<OpenInvoice>();
  /**
   * Stays without a value until the invoices are loaded, which differs from an empty list, where
   * the search finds nothing.
   */
  protected readonly found = computed(() => {
    const invoices = this.invoices.entries();
    return invoices && matching(invoices, this.search.text());
  });
  /** The ids of the chosen invoices, in the order of choosing. */
  protected readonly selection = signal<readonly string[]>([]);
  /**
   * Looks in all loaded invoices and not in the found ones, so a search hides chosen invoices
   * without taking them out of the sum. Ids that are not in the list are dropped.
   */
  private readonly chosen = computed(() =>
    this.selection().flatMap((id) => this.invoices.entries()?.find((its) => its.id === id) ?? []),
  );
  /**
   * A balance of '100' with invoices of 60 and 39.99 leaves 0.01; the result is negative when the
   * invoices exceed the payment.
   */
  protected readonly amountToMatch = computed(() => {
    const paid = totalOf(this.chosen().map(({ netAmount }) => netAmount));
    return totalOf([parseFloat(this.payment.balance), -paid]);
  });
  /** Something is left to match. */
  protected readonly valueMatch = computed(() => !(Math.abs(this.amountToMatch()) <= TOLERANCE));

  constructor() {
    askAboutChanges(() => this.selection(), { endsWithOutlet: true });
    listen('companyChanged', () => {
      // The chosen ids belong to the former outlet's invoices and must not be carried into the new
      // list.
      this.selection.set([]);
      void this.load();
    });
    void this.load();
  }

  protected async load(): Promise<void> {
    const outletId = this.outlets.current() ?? '';
    const read = () => this.client.getOpenInvoices(outletId);
    const isLoaded = await this.invoices.load(outletId, () =>
      this.work.read(read, { covers: false }),
    );
    if (!isLoaded) void this.dialogs.alert({ text: 'GET failed!' });
  }

  protected toggleSelection({ id }: OpenInvoice): void {
    // Choosing an invoice again takes it out: 1, 2, then 1 leaves only 2.
    this.selection.update((ids) =>
      ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id],
    );
  }

  protected async submitMatch(): Promise<void> {
    await this.work.change(
      () => this.match(),
      (error) => ({ text: isRefusal(error) ? 'POST(add) failed!' : NO_ANSWER }),
      () => this.openAccount(),
    );
  }

  /** The answer to an earlier try may have been lost: then the payment is matched, perhaps with other invoices. */
  private async match(): Promise<void> {
    const { id } = this.payment;
    // Taken before the first wait, so the invoices sent are those chosen when the match began.
    const invoices = this.chosen();
    // The key names the payment and not the invoices, so a second try with another selection still
    // counts as the same match.
    await this.sendOnce.send(`match of payment ${id}`, {
      mark: {},
      find: async () => {
        const transaction = await this.client.getTransaction(id);
        // null means that the earlier try did not arrive, and post() then sends the match.
        return transaction?.matched ? transaction : null;
      },
      post: async (matched) => {
        if (matched) void this.dialogs.alert({ text: 'The payment was matched already.' });
        else await this.client.matchPayment(id, invoices);
        // Also reported for a payment found matched, so the screen moves on to the account instead
        // of offering it again.
        return { isSaved: true };
      },
    });
  }

  /** Nothing leads back here, where the payment would be offered again. After a reload its account is not known. */
  private async openAccount(): Promise<void> {
    const { currentBankAccountId } = this.handOver;
    // The hand-over knows the account only when an earlier screen has left it there; otherwise the
    // payment's own page is the nearest place.
    const [state, id] = currentBankAccountId
      ? ['tab.account-details', currentBankAccountId]
      : ['tab.transaction-detail', this.payment.id];
    await this.states.go(state, { id }, { location: 'replace' });
  }
}

const NO_ANSWER = 'The service did not answer. The payment may have been matched.';
