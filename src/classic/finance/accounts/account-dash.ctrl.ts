/*
 * Loads two independent lists for the current outlet, bank accounts and invoice summaries, and
 * leads from a row of either to its details. Both are loaded on creation and again whenever the
 * outlet changes, and each can also be loaded alone. The invoice lines are split into receivable
 * and payable sections by a computed value that follows the loaded list. Failures of both lists
 * pass through one method, which keeps their alerts from piling up.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { listen } from '../../../app/core/event-bus';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import type { BankAccount, InvoiceSummary } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';

/** The balances of the current outlet's bank accounts, and its unpaid invoices by status. */
@Component({
  selector: 'account-dash',
  imports: [CurrencyPipe, FrameTitle, IonContent, IonItem, IonLabel, IonList, LoadState],
  templateUrl: './account-dash.view.html',
  styleUrl: '../finance.css',
  styles: `
    small {
      margin-inline-start: var(--space-1);
      color: var(--danger);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountDashCtrl {
  private readonly client = inject(BankingService);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  /**
   * True while the failure alert is open; shared by both lists.
   */
  private saysFailure = false;

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly accounts = new LoadedList<BankAccount>();
  protected readonly invoices = new LoadedList<InvoiceSummary>();
  protected readonly sections = computed(() => {
    const lines = this.invoices.entries();
    // Without loaded entries there are no sections at all. Once loaded, both sections exist, even
    // if one has no lines.
    if (!lines) return [];
    // Upper-casing lets "accounts_payable" match too, and a type that contains neither text
    // appears in no section.
    const ofType = (type: string) =>
      lines.filter(({ itemType }) => itemType.toUpperCase().includes(type));
    return [
      { name: 'Accounts Receivable', lines: ofType('ACCOUNTS_RECEIVABLE') },
      { name: 'Accounts Payable', lines: ofType('ACCOUNTS_PAYABLE') },
    ];
  });

  constructor() {
    listen('companyChanged', () => this.load());
    // The event reports only later changes, so the first load is started here.
    this.load();
  }

  protected loadAccounts(): void {
    // Read on every call, so a retry asks for the outlet that is current by then. The same id
    // labels the load and goes into the request.
    const outletId = this.outlets.current() ?? '';
    void this.sayFailure(this.accounts.load(outletId, () => this.client.getAccounts(outletId)));
  }

  protected loadInvoices(): void {
    const outletId = this.outlets.current() ?? '';
    void this.sayFailure(
      this.invoices.load(outletId, () => this.client.getInvoiceSummary(outletId)),
    );
  }

  protected openAccount({ id }: BankAccount): void {
    void this.states.go('tab.account-details', { id });
  }

  protected openInvoices({ itemType, itemStatus }: InvoiceSummary): void {
    // The type is passed on as the server wrote it, not in the upper case used for grouping.
    void this.states.go('tab.invoices', { type: itemType, status: itemStatus });
  }

  private load(): void {
    this.loadAccounts();
    this.loadInvoices();
  }

  /** Once for both lists. */
  private async sayFailure(load: Promise<boolean>): Promise<void> {
    // If both lists fail together, the first sets the flag before it waits on the alert, and the
    // second returns here.
    if ((await load) || this.saysFailure) return;
    this.saysFailure = true;
    await this.dialogs.alert({ text: 'GET failed!' });
    // Cleared only after the alert has ended, so a later failed retry is announced again.
    this.saysFailure = false;
  }
}
