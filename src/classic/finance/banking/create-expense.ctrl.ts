/*
 * Takes the entries for an expense and posts them for the outlet that the form was begun for.
 * begin() notes that outlet, empties the form and loads the accounts and tax groups to choose
 * from; it runs on construction, on companyChanged, and on entering when the outlet has become
 * another. Entries reach the expense signal through change(), and saveExpense() sends the filled
 * ones and empties the form only on success.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import { LoadedList } from '../../../app/core/async/loaded-list';
import { Dialogs } from '../../../app/core/dialogs/dialogs';
import { ScreenWork } from '../../../app/core/dialogs/screen-work';
import { listen } from '../../../app/core/event-bus';
import { FrameEnd, FrameTitle } from '../../../app/core/frame/title-bar';
import { askAboutChanges } from '../../../app/core/navigation/form-changes';
import type { ScreenMoments } from '../../../app/core/navigation/screen-state';
import { isRefusal } from '../../../app/core/server/refusal';
import { ChoiceField } from '../../../app/core/widgets/fields/choice-field';
import { LoadState } from '../../../app/core/widgets/loading/load-state';
import { OutletChoice } from '../../../app/domain/outlets/outlet-choice';
import type { Expense, LedgerAccount, TaxGroup } from '../../../common/banking/banking-records';
import { BankingService } from '../../../common/banking/banking.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';

/** What people fill in; empty fields are not sent. */
type Entered = Pick<Expense, 'details' | 'accountId' | 'taxCodeId'>;

/** Books an expense for the current outlet. */
@Component({
  selector: 'create-expense',
  imports: [ChoiceField, FrameEnd, FrameTitle, IonButton, IonContent, IonIcon, IonInput, LoadState],
  providers: [ScreenWork],
  templateUrl: './create-expense.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreateExpenseController implements ScreenMoments {
  private readonly client = inject(BankingService);
  private readonly outlets = inject(OutletChoice);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  /**
   * The outlet that the form and both lists belong to, or '' when none is chosen. The expense is
   * booked for this one.
   */
  private outletId = '';

  protected readonly expense = signal<Entered>({});
  /**
   * Blanks do not count: a form with details of '  ' is still empty.
   */
  protected readonly isEmpty = computed(
    () => !Object.values(this.expense()).some((value) => value?.trim()),
  );
  protected readonly accounts = new LoadedList<LedgerAccount>();
  protected readonly taxGroups = new LoadedList<TaxGroup>();

  constructor() {
    askAboutChanges(() => this.expense(), { endsWithOutlet: true });
    listen('companyChanged', () => this.begin());
    this.begin();
    addIcons({ addOutline });
  }

  /** The outlet may have changed while another screen showed. */
  beforeEnter(): void {
    if ((this.outlets.current() ?? '') !== this.outletId) this.begin();
  }

  left(): void {
    // The same instance can be entered again, so a left draft must not wait there. The outlet and
    // the lists stay.
    this.expense.set({});
  }

  protected change(entered: Entered): void {
    // Makes a new object for each change, on which the comparison in saveExpense() relies.
    this.expense.update((expense) => ({ ...expense, ...entered }));
  }

  protected loadAccounts(): void {
    const { outletId } = this;
    void this.accounts.load(outletId, () => this.client.getLedgerAccounts(outletId));
  }

  protected loadTaxGroups(): void {
    const { outletId } = this;
    void this.taxGroups.load(outletId, () => this.client.getTaxGroups(outletId));
  }

  protected async saveExpense(): Promise<void> {
    // Also stops a further tap after a successful save, when the form has just been emptied.
    if (this.isEmpty()) return;
    const expense = this.expense();
    const { userId } = this.storage.getObject<UserInfo>('userInfo');
    // The trimmed text only decides what is left out; the values go out as entered. With details
    // 'Taxi' and an accountId of '', just the details are sent.
    const filled = Object.entries(expense).filter(([, value]) => value.trim());
    const { outletId: companyId } = this;
    const isSaved = await this.work.change(
      () => this.client.saveExpense({ userId, companyId, ...Object.fromEntries(filled) }),
      (error) => ({ text: isRefusal(error) ? 'POST(add) failed!' : NO_ANSWER }),
    );
    // The form keeps its entries after a failure, so that they can be sent again.
    if (!isSaved) return;
    // After a change of outlet the form is another one.
    if (this.expense() === expense) this.expense.set({});
    void this.dialogs.alert({ text: 'The expense is saved.' });
  }

  private begin(): void {
    // Has to come before the two loads, which read the outlet from this field.
    this.outletId = this.outlets.current() ?? '';
    this.expense.set({});
    this.loadAccounts();
    this.loadTaxGroups();
  }
}

/**
 * Without a refusal from the service the outcome is open, so the text warns that a second try
 * could book the expense twice.
 */
const NO_ANSWER = 'The service did not answer. The expense may have been saved.';
