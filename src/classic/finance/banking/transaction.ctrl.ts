/*
 * Shows one bank transaction and leads on to what explains it: a new expense for a payment, a new
 * sales invoice for a receipt, or a match with open invoices. The transaction comes from the id in
 * the address, the customers from the current outlet, and both are loaded on construction and
 * again on companyChanged. From there the buttons of the view call add(), find() or
 * chooseCustomer(), which navigate or hand over and change no record themselves.
 */
import { CurrencyPipe, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../../app/core/dialogs/screen-work';
import { listen } from '../../../app/core/event-bus';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { NameChooser } from '../../../app/core/widgets/name-chooser/name-chooser';
import { SlideBox } from '../../../app/core/widgets/slide-box';
import { SlideDots } from '../../../app/core/widgets/slide-dots';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import type { BankTransaction } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';
import {
  type CustomerPartner,
  SuppliersService,
} from '../../../common/transactions/suppliers.service';
import { FinanceHandOver } from '../finance-hand-over';

// Registered once, when this module is loaded, and not for each screen.
addIcons({ checkmarkCircle });

/** One movement of a bank account, and ways to say what it was for. */
@Component({
  selector: 'bank-transaction',
  imports: [
    CurrencyPipe,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LoadState,
    NameChooser,
    NgTemplateOutlet,
    SlideBox,
    SlideDots,
  ],
  providers: [ScreenWork],
  templateUrl: './transaction.view.html',
  styleUrls: ['../finance.css', './transaction.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TransactionController {
  private readonly client = inject(BankingService);
  private readonly partners = inject(SuppliersService);
  private readonly outlets = inject(OutletChoice);
  private readonly handOver = inject(FinanceHandOver);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  /**
   * Fixed for the life of the screen: a change of outlet reads the same transaction again.
   */
  private readonly transactionId = inject(CURRENT_SCREEN).params['id'] as string;
  protected readonly states = inject(StateService);

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly transaction = new LoadedRecord<BankTransaction>();
  protected readonly customers = new LoadedList<CustomerPartner>();
  /**
   * Set by add() for a receipt, which needs a customer before an invoice can be opened.
   */
  protected readonly isChoosing = signal(false);
  protected readonly slide = signal(0);

  constructor() {
    listen('companyChanged', () => {
      this.loadCustomers();
      void this.load();
    });
    this.loadCustomers();
    void this.load();
  }

  protected async load(): Promise<void> {
    // Handed to ScreenWork instead of being called at once: while a match is still being sent, the
    // read waits and then shows the result of the match.
    const read = () => this.client.getTransaction(this.transactionId);
    // Who has gone back during a match is not offered the payment again.
    const isLoaded = await this.transaction.load(this.transactionId, () =>
      this.work.read(read, { covers: false }),
    );
    if (!isLoaded) void this.dialogs.alert({ text: 'GET failed!' });
  }

  protected loadCustomers(): void {
    // Read once, so that the key of the list and the request name the same outlet, with '' when
    // none is chosen.
    const outletId = this.outlets.current() ?? '';
    void this.customers.load(outletId, () => this.partners.getCustomers(outletId));
  }

  /**
   * Other types, such as a TRANSFER, match neither line and nothing happens.
   */
  protected add({ bankTransactionType }: BankTransaction): void {
    if (bankTransactionType === 'PAYMENT') void this.states.go('tab.createExpense');
    if (bankTransactionType === 'RECEIPT') this.isChoosing.set(true);
  }

  protected find({ id, amount }: BankTransaction): void {
    // The whole amount goes into the address as the balance, and the match screen counts down from
    // it. An amount of 100 with an invoice of 60 chosen there leaves 40.
    void this.states.go('tab.payment-match', { id, balance: amount });
  }

  protected chooseCustomer(customer: CustomerPartner): void {
    // 'SALE' because the money came in: the partner is a customer and not a supplier.
    this.handOver.openNewInvoice(customer, 'SALE');
  }
}
