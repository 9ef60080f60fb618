/*
 * Loads one order by the id in the screen's parameters and lets the person enter what goes out on
 * each line. Each line becomes a row that holds the typed text and derives the quantity and its
 * fault from it. Saving checks the texts, then asks in turn about unexpected quantities, the
 * remainder and the date, and checks the connection before posting; any refusal ends it without
 * sending. The loaded order is never altered, so a failed save can be repeated from the same
 * state.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkOutline, informationCircleOutline } from 'ionicons/icons';
import type {
  Transaction,
  TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { moneyFault } from '../../../../core/format/amounts';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { Fault } from '../../../../core/widgets/fields/fault';
import { selectText } from '../../../../core/widgets/fields/select-text';
import { LineList, Listed } from '../../../../core/widgets/line-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { OrderConnection } from '../../order-connection';
import { exactOutstandingQuantity, residualLines } from '../../outstanding-quantities';
import { ResidualDialog } from '../../residual-dialog';
import { ResidualItems } from '../../residual-items';
import { DispatchPosts } from './dispatch-posts';
import { dispatchToSend, isUnexpected, quantityIn } from './dispatched-order';

addIcons({ alertCircleOutline, checkmarkOutline, informationCircleOutline });

/** A line of the order with what is typed into its field. */
class DispatchRow {
  readonly id: string;
  readonly text;
  readonly line;
  /**
   * Evaluated only when read, so it may refer to the line that the constructor assigns later.
   */
  readonly isUnexpected = computed(() => isUnexpected(this.line()));
  readonly fault = computed(() => moneyFault(this.text(), 'Not a number'));
  /**
   * Tells a typed figure from a loaded one with the same text. Only fill reads it, so it need not
   * be a signal.
   */
  private isTyped = false;

  constructor(readonly loaded: TransactionLine) {
    this.id = loaded.id!;
    // A missing quantity becomes an empty field, while a loaded 0 stays visible as "0".
    this.text = signal(String(loaded.quantityOut ?? ''));
    // Text that is no quantity gives undefined here, and empty text gives null. The loaded line
    // stays as it was, because fill computes from it.
    this.line = computed(() => ({ ...loaded, quantityOut: quantityIn(this.text()) }));
  }

  type(text: string): void {
    this.isTyped = true;
    this.text.set(text);
  }

  /** Dispatches all that is outstanding, unless somebody has typed another quantity. */
  fill(): void {
    // Typed blanks count as empty and are filled; a typed "0" is kept.
    if (this.isTyped && this.text().trim()) return;
    this.text.set(String(exactOutstandingQuantity(this.loaded)));
  }
}

/** What another outlet has ordered goes out. */
@Component({
  selector: 'dispatch-sales-order',
  imports: [
    Fault,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonIcon,
    IonInput,
    LineList,
    Listed,
    NotLoaded,
    ResidualDialog,
  ],
  providers: [ResidualItems],
  templateUrl: './dispatch-sales-order.view.html',
  styleUrl: './dispatch-sales-order.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DispatchSalesOrderCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly client = inject(TransactionService);
  private readonly connection = inject(OrderConnection);
  private readonly residual = inject(ResidualItems);
  private readonly posts = inject(DispatchPosts);

  /**
   * Null until the order has loaded. Saving relies on it being set.
   */
  protected readonly order = signal<Transaction | null>(null);
  protected readonly hasFailed = signal(false);
  protected readonly rows = signal<readonly DispatchRow[]>([]);
  protected readonly dueDate = signal('');
  /** A dispatch begins with all that is outstanding, wherever nothing has been typed. */
  protected readonly hasBegun = signal(false);
  protected readonly isSaving = signal(false);
  protected readonly selectText = selectText;
  /** Nothing of it is kept on the device. */
  private readonly changes = askAboutChanges(
    () => this.order() && [this.dueDate(), this.rows().map(({ text }) => text())],
  );

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    // Taken back first, so that a repeated load does not keep showing the earlier failure.
    this.hasFailed.set(false);
    const hideLoading = this.dialogs.showLoading();
    try {
      const transactionId = String(this.here.params['id']);
      const order = await this.client.getTransactionDetails({ transactionId });
      this.order.set(order);
      // A missing date is an empty text in the field, and goes back to null when the order is
      // sent.
      this.dueDate.set(order.transactionHeader.dueDate ?? '');
      this.rows.set(order.transactionLines.map((line) => new DispatchRow(line)));
    } catch (error) {
      console.error(error);
      this.hasFailed.set(true);
    } finally {
      hideLoading();
    }
  }

  protected receiveAll(): void {
    for (const row of this.rows()) row.fill();
    this.hasBegun.set(true);
  }

  protected async validateQuantities(): Promise<void> {
    // A second tap during a save is ignored. The flag is set before the first wait, so two taps
    // cannot both get through.
    if (this.isSaving()) return;
    // Only the first faulty line is named; the next one shows up at the following attempt.
    const mistyped = this.rows().find((row) => row.fault());
    if (mistyped) return this.dialogs.alert(invalidQuantity(mistyped));
    this.isSaving.set(true);
    try {
      // The lines are read once, and the same objects go through the whole save. The lines to be
      // closed are matched with them by identity, so a copy made on the way would lose its
      // write-off.
      await this.dispatch(this.rows().map(({ line }) => line()));
    } finally {
      // Also reached when a question is refused or the post fails, so the screen can be used
      // again.
      this.isSaving.set(false);
    }
  }

  private async dispatch(lines: readonly TransactionLine[]): Promise<void> {
    // One question covers all lines, however many are unexpected.
    if (lines.some(isUnexpected) && !(await this.confirm(UNEXPECTED, 'No', 'Yes'))) return;
    // With 9.9 outstanding and 9.5 going out, 0.4 of the line remains to be decided on.
    const residual = residualLines(lines, exactOutstandingQuantity, (line) => line.quantityOut);
    // Without a remainder there is nothing to ask, and nothing is written off. An empty choice
    // ends the save.
    const choice = residual.length ? await this.residual.ask(residual) : 'leaveResidual';
    if (!choice) return;
    const isToday = this.dueDate() === this.clock.today();
    if (!isToday && !(await this.confirm(OTHER_DAY, 'Cancel', 'Save'))) return;
    // The person may have left the screen during the questions or the connection check, and then
    // nothing is sent.
    if (!(await this.connection.isGoodEnough()) || !this.here.shown()) return;

    const { transactionHeader, ...order } = this.order()!;
    const dated = { ...transactionHeader, dueDate: this.dueDate() || null };
    // Only closing the order writes the remainder off; with another choice it stays on order.
    const closed = choice === 'closeOrder' ? residual : [];
    await this.saveOrder(dispatchToSend({ ...order, transactionHeader: dated }, lines, closed));
  }

  private async saveOrder(order: Transaction): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    // A missing answer is treated like a refusal. The next attempt looks for the order first, so
    // trying again does not book it twice.
    const { isSaved } = await this.posts.post(order).catch((error: unknown) => {
      console.error(error);
      return { isSaved: false };
    });
    hideLoading();
    if (!isSaved) return this.dialogs.alert(NOT_SAVED);
    // Settled before leaving, because the fields may still differ from what was loaded.
    this.changes.settle();
    // Replacing the location keeps the back button from returning to an order that has been
    // dispatched.
    if (this.here.shown()) await this.states.go('tab.salesOrders', {}, { location: 'replace' });
  }

  private confirm(text: string, no: string, yes: string): Promise<boolean> {
    return this.dialogs.confirm({ text }, { no, yes });
  }
}

function invalidQuantity({ loaded, fault }: DispatchRow): PopupOptions {
  return { title: 'Invalid Quantity', text: `${loaded.lineItemDescription}: ${fault()}` };
}

const UNEXPECTED =
  'This order has product(s) with received quantity that is more than expectd outstanding quantity or less than zero (0).\n\nAre you sure you wish to continue?';
const OTHER_DAY = 'Dispatch date is not the same as the current date.\n\nSave anyway?';
const NOT_SAVED: PopupOptions = {
  icon: 'alert',
  title: 'Submission Error',
  text: 'There is an issue with your submission. Please try again.',
};
