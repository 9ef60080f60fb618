/*
 * Loads the statement of the bank account named by the route and shows its transactions grouped by
 * month. The groups are computed from the loaded record, so they follow every reload without
 * further calls. On creation the account id is also left in a shared hand-over object, and opening
 * a row passes only the transaction's id to the next screen.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import { LoadedRecord } from '../../../app/core/async/loaded-record';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { listen } from '../../../app/core/event-bus';
import { CurrencyLoadService } from '../../../app/core/format/currency-load.service';
import { UserLocaleDatePipe } from '../../../app/core/format/display.pipes';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../app/core/navigation/current-screen';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import type { BankStatement, BankTransaction } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';
import { FinanceHandOver } from '../finance-hand-over';

// Registers the icon when the module loads, so that an ion-icon can find it by name.
addIcons({ checkmarkCircle });

/** What went in and out of a bank account, by month. */
@Component({
  selector: 'bank-statement',
  imports: [
    CurrencyPipe,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    LoadState,
    UserLocaleDatePipe,
  ],
  templateUrl: './bank-statement.view.html',
  styleUrl: '../finance.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BankStatementController {
  private readonly client = inject(BankingService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly accountId = inject(CURRENT_SCREEN).params['id'] as string;

  protected readonly symbol = inject(CurrencyLoadService).symbol;
  protected readonly statement = new LoadedRecord<BankStatement>();
  /**
   * Before a record is there, this yields an empty list.
   */
  protected readonly months = computed(() => byMonth(this.statement.record()?.bankTransactions));

  constructor() {
    // Stored before the first load starts, so the id is handed over even if loading fails.
    inject(FinanceHandOver).currentBankAccountId = this.accountId;
    // The account id is fixed at creation, so a change of outlet asks for the same account again.
    listen('companyChanged', () => void this.load());
    void this.load();
  }

  protected async load(): Promise<void> {
    const isLoaded = await this.statement.load(this.accountId, () =>
      this.client.getStatement(this.accountId),
    );
    if (!isLoaded) void this.dialogs.alert({ text: 'GET failed!' });
  }

  protected open({ id }: BankTransaction): void {
    void this.states.go('tab.transaction-detail', { id });
  }
}

/** In the order of the statement. Each month is named by the day of its first row. */
function byMonth(transactions: readonly BankTransaction[] | null | undefined) {
  // A Map keeps the order of first insertion. Rows dated 2026-12-30, 2026-11-02 and 2026-12-01
  // give December with two rows, then November with one.
  const months = new Map<string, { day?: string | null; rows: BankTransaction[] }>();
  for (const row of transactions ?? []) {
    const day = row.bankTransactionDate;
    // The first seven characters are year and month: "2026-12-30" gives "2026-12". Rows without a
    // date share the empty key and so form one group.
    const key = day?.slice(0, 7) ?? '';
    // The day is set only when a group is created; later rows of that month leave it as it is.
    const month = months.get(key) ?? { day, rows: [] };
    month.rows.push(row);
    months.set(key, month);
  }
  return [...months.values()];
}
