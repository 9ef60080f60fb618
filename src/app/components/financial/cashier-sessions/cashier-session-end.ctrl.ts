/*
 * Ends a cashier session with a balance that is either counted by notes and coins or typed
 * directly. Count and typed balance feed the same signal, and the later of the two wins. Before
 * the first send the session is read afresh, so that a close by somebody else is shown instead of
 * being overwritten. The flags record how far the ending has got: they hold the user on the screen
 * during the request, ask before unsaved input is dropped, and let a repeated send skip the check.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { CashierSession } from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import { inTime } from '../../../core/async/in-time';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { exact } from '../../../core/format/amounts';
import { FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askBeforeLeaving, stayWhile } from '../../../core/navigation/leave-question';
import { AmountField } from '../../../core/widgets/fields/amount-field';
import { LoadState } from '../../../core/widgets/loading/load-state';
import {
  type CountedDenomination,
  hasMistyped,
  hasTyped,
  type MoneyCount,
  moneyTotal,
} from '../counted-money';
import { MoneyCountTable } from '../money-count';

/** What is left in a drawer is counted, and its session ends. */
@Component({
  selector: 'cashier-session-end',
  imports: [AmountField, FrameTitle, IonButton, IonContent, LoadState, MoneyCountTable],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Cashier Sessions</ng-container>
    <ion-content>
      <div class="column">
        <h1>End Cashier Session</h1>
        <load-state what="The session" onlyFailure [of]="session" (again)="load()" />
        @if (session.record(); as session) {
          @if (session.personFirstName || session.personLastName) {
            <p>Cashier: {{ session.personFirstName }} {{ session.personLastName }}</p>
          }
          <p>Session Started: {{ session.openDate }}</p>
          <h2>Notes Breakdown</h2>
          <money-count
            pieces="Quantity"
            [denominations]="notes"
            [count]="count()"
            (countChange)="change($event)"
          />
          <h2>Coins Breakdown</h2>
          <money-count
            bags="Rolls"
            pieces="Coins"
            [denominations]="coins"
            [count]="count()"
            (countChange)="change($event)"
          />
          <amount-field
            label="Drawer Ending Balance:"
            allowNegative
            [amount]="closeBalance()"
            (entered)="enterBalance($event)"
          />
          <ion-button (click)="saveCashierSession(session)">End Session</ion-button>
        }
        <ion-button fill="clear" (click)="openSessions()">Cancel</ion-button>
      </div>
    </ion-content>
  `,
  styles: `
    h1,
    h2,
    p {
      margin: 0;
    }
    h1 {
      font-size: var(--text-large);
    }
    h2 {
      margin-bottom: calc(-1 * var(--space-2));
      font-size: var(--text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashierSessionEndCtrl {
  private readonly client = inject(CashSessionsService);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly work = inject(ScreenWork);
  private readonly sessionId = String(inject(CURRENT_SCREEN).params['sessionId']);

  protected readonly notes = NOTES;
  protected readonly coins = COINS;
  protected readonly session = new LoadedRecord<CashierSession>();
  protected readonly count = signal<MoneyCount>({});
  /** What the count comes to, or what was typed after it. */
  protected readonly closeBalance = signal<number | null>(0);

  /** The drawer's balance was typed after its count. */
  private isBalanceTyped = false;
  /**
   * True only while the request is out. It is cleared before any message or navigation, as leaving
   * is held back until then.
   */
  private isEnding = false;
  /** It was sent, perhaps without an answer. */
  private isSent = false;
  private isEnded = false;

  constructor() {
    // Who went back meanwhile would find the session open, and count again.
    stayWhile(() => this.isEnding);
    // A balance that was merely loaded does not count as input, so leaving an untouched screen
    // raises no question.
    askBeforeLeaving(() => !this.isEnded && (hasTyped(this.count()) || this.isBalanceTyped));
    void this.load();
  }

  protected async load(): Promise<void> {
    const request = () => this.client.prepareClose(this.sessionId);
    await this.work.cover(() => this.session.load(this.sessionId, request));
    // The record may be empty after a failed load, and then the balance stays as it is.
    const { closed, closeBalance } = this.session.record() ?? {};
    // It was counted before.
    if (closed && closeBalance) this.closeBalance.set(closeBalance);
  }

  protected change(count: MoneyCount): void {
    this.count.set(count);
    // A change of the count replaces a typed balance: after typing 150, the next change puts the
    // count's total in its place.
    this.isBalanceTyped = false;
    this.closeBalance.set(moneyTotal([...NOTES, ...COINS], count));
  }

  protected enterBalance(balance: number | null): void {
    this.isBalanceTyped = true;
    this.closeBalance.set(balance);
  }

  protected async saveCashierSession(session: CashierSession): Promise<void> {
    // Read before the question below, so that what is sent is the balance the user saw when
    // tapping.
    const closeBalance = this.closeBalance();
    if (this.dialogs.busy()) return;
    if (hasMistyped(this.count())) return this.work.say({ text: 'Please Correct The Count' });
    // Null is an empty field and NaN one that cannot be read as a number. A negative balance
    // passes.
    if (closeBalance === null || Number.isNaN(closeBalance)) {
      return this.work.say({ text: 'Please Enter Ending Balance' });
    }
    // Only an untouched 0 leads to the question. A typed 0 does not, nor does a balance loaded
    // from an earlier close.
    const isCounted = hasTyped(this.count()) || this.isBalanceTyped || closeBalance !== 0;
    if (
      !isCounted &&
      !(await this.dialogs.confirm(NOT_COUNTED, { no: 'Count', yes: 'End Session' }))
    ) {
      return;
    }
    // The question was waited for, and nothing may be sent from a screen that has been left.
    if (this.work.isOver) return;
    this.isEnding = true;
    try {
      const other = await this.work.cover(() => this.end(session, closeBalance));
      this.isEnding = false;
      if (other) {
        // The other person's close becomes the session shown here. The next tap passes it to
        // end(), where its balance then counts as known, and the user's own count may replace it.
        this.session.record.set(other);
        return this.work.say(endedMeanwhile(other));
      }
      // Set before navigating, or the user would be asked about input that has just been saved.
      this.isEnded = true;
      if (!this.work.isOver) this.openSessions();
    } catch {
      this.isEnding = false;
      this.work.say(errorPopup('The session could not be ended. Please try again.'));
    }
  }

  /** Gives the session when somebody else has ended it since: their count is not replaced unseen. */
  private async end(session: CashierSession, balance: number): Promise<CashierSession | null> {
    // After a first send the session may be closed by that very request, its answer lost. Checking
    // again would take the user's own close for somebody else's.
    if (!this.isSent) {
      // If the check fails or takes too long it gives null, and the session is ended without it.
      const now = await inTime(this.client.prepareClose(this.sessionId)).catch(() => null);
      // A close counts as known if the screen already showed the session closed with the same
      // balance. Shown with 120 and still 120, it goes on; if it is now 95, the newer session is
      // given back.
      const isKnown = session.closed && now?.closeBalance === session.closeBalance;
      if (now?.closed && !isKnown) return now;
    }
    // Set before the request, because a send whose answer never arrives may still have worked.
    this.isSent = true;
    await this.client.endCashierSession(session, balance);
    return null;
  }

  protected openSessions(): void {
    // Replaces this screen's history entry, so that going back does not return to the session's
    // end.
    void this.states.go('tab.cashierSessionManagement', {}, { location: 'replace' });
  }
}

function endedMeanwhile({ closeBalance }: CashierSession): PopupOptions {
  // A balance of 120 reads "with a balance of 120.00". If none is known, that part of the sentence
  // is left out.
  const isKnown = typeof closeBalance === 'number';
  const balance = isKnown ? `, with a balance of ${exact(closeBalance).toFixed(2)}` : '';
  return {
    icon: 'alert',
    title: 'Already Ended',
    text: `This session has been ended meanwhile${balance}. Nothing was changed, and your count is still here. To replace its balance, end the session again.`,
  };
}

const NOT_COUNTED = {
  title: 'Nothing Counted',
  text: 'The session would end with an empty drawer.',
  closesWithScreen: true,
};

const NOTES: CountedDenomination[] = [100, 50, 20, 10, 5, 1].map((value) => {
  return { id: `$${value}`, display: `$${value}`, value };
});

/**
 * The bagValue is the worth of one roll: 10 in quarters are 40 coins, 0.5 in pennies are 50.
 */
const COINS: CountedDenomination[] = [
  { id: 'Quarter', display: 'Quarter', value: 0.25, bagValue: 10 },
  { id: 'Dime', display: 'Dime', value: 0.1, bagValue: 5 },
  { id: 'Nickel', display: 'Nickel', value: 0.05, bagValue: 2 },
  { id: 'Penny', display: 'Penny', value: 0.01, bagValue: 0.5 },
];
