/*
 * Has the latest payments polled for the outlet's business date, then loads the expected balance
 * of whichever session is chosen. `poll` tells how far the first step has come, and `expected`
 * holds the result of the second. Variance and opener are computed from the chosen session and
 * need no request of their own. Both steps run through `ScreenWork`, which also shows the messages
 * when nothing is chosen or the balance cannot be read.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import type { CashConfig, CashSession } from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import { PaymentsService } from '../../../../common/cash/payments.service';
import { LoadedRecord } from '../../../core/async/loaded-record';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { exact } from '../../../core/format/amounts';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { BusinessDates } from '../../../domain/outlets/business-dates';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { PollWarning } from '../poll-warning';

addIcons({ checkmarkOutline });

/** How much cash an open session should hold, once the tills have told their latest payments. */
@Component({
  selector: 'cash-balance-check',
  imports: [
    ChoiceField,
    DecimalPipe,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    MomentFormatPipe,
    NotLoaded,
    PollWarning,
  ],
  providers: [ScreenWork],
  templateUrl: './cash-mngmt-balance-check.view.html',
  styleUrls: ['../figure-list.css', './cash-mngmt-balance-check.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashMngmtBalanceCheck {
  private readonly client = inject(CashSessionsService);
  private readonly payments = inject(PaymentsService);
  private readonly dates = inject(BusinessDates);
  private readonly outlets = inject(OutletChoice);
  private readonly work = inject(ScreenWork);

  protected readonly config = inject(CURRENT_SCREEN).params['config'] as CashConfig;
  /**
   * A missing list becomes an empty one here, whereas `hasNone` looks at the config itself to tell
   * the two apart.
   */
  protected readonly sessions = this.config.openSessions ?? [];
  protected readonly symbol = this.config.currency?.symbol ?? '';

  protected readonly poll = signal<'under way' | 'done' | 'failed' | 'without a date'>('under way');
  /**
   * A failed poll counts as well, since it has ended; without a business date none was made, so
   * that state is left out.
   */
  protected readonly isPolled = computed(() => ['done', 'failed'].includes(this.poll()));
  /**
   * Claims that there is nothing only when both lists are present and empty. A missing list gives
   * undefined, which is not 0, so the answer is then false.
   */
  protected readonly hasNone = computed(
    () =>
      this.poll() === 'done' &&
      this.config.openSessions?.length === 0 &&
      this.config.openDrawers?.length === 0,
  );

  protected readonly chosen = signal<CashSession | null>(null);
  /** Belongs to the chosen session. */
  protected readonly expected = new LoadedRecord<{ balance: number | null }>();
  /** There has been an answer for one of the sessions. */
  protected readonly showsResults = signal(false);
  /**
   * A missing balance counts as 0: opened with 150 after a close of 170.5 gives -20.5. The plain
   * difference can carry a binary remainder, as 0.3 - 0.1 does, hence `exact`.
   */
  protected readonly variance = computed(() => {
    const { openBalance, previousCloseBalance } = this.chosen() ?? {};
    return exact((openBalance ?? 0) - (previousCloseBalance ?? 0));
  });
  /**
   * A person with the id "0" is treated like none, and the witness of the opening is named
   * instead. Without a chosen session the result is undefined.
   */
  protected readonly opener = computed(() => {
    const { person, openWitness } = this.chosen() ?? {};
    return person && person.id !== '0' ? person.knownAs : openWitness?.knownAs;
  });

  protected readonly drawerOf = (session: CashSession) => session.drawer?.description ?? '';

  constructor() {
    void this.pollPayments();
  }

  protected async pollPayments(): Promise<void> {
    this.poll.set('under way');
    await this.work.cover(async () => {
      const id = this.outlets.current() ?? '';
      const date = await this.dates.told(id);
      // Ends here because a poll needs a date; the state tells this apart from a poll that failed.
      if (date === null) return this.poll.set('without a date');
      // A rejection is turned into false, so that a failed request ends in 'failed' and does not
      // leave the state at 'under way'.
      const isRead = await this.payments.poll(id, date).catch(() => false);
      this.poll.set(isRead ? 'done' : 'failed');
    }, 'Loading Payments');
  }

  protected selectedSession(id: string): void {
    // An id that is not in the list clears the choice, and `goToSubmission` then says that nothing
    // is chosen.
    this.chosen.set(this.sessions.find((session) => session.id === id) ?? null);
    void this.goToSubmission();
  }

  protected async goToSubmission(): Promise<void> {
    const session = this.chosen();
    if (!session) return this.work.say(NOTHING_CHOSEN, 'Ok');
    // The balance may be null; inside an object it still makes a record, distinct from having
    // none.
    const request = async () => ({ balance: await this.client.getExpectedBalance(session.id) });
    const isKnown = await this.work.cover(() => this.expected.load(session.id, request));
    // Stays true from the first answer on: a later failure brings a message but does not reset it.
    if (isKnown) this.showsResults.set(true);
    else this.work.say(NOT_KNOWN);
  }
}

const NOTHING_CHOSEN = {
  icon: 'alert',
  title: 'Incorrect Selection',
  text: 'Please select one session',
} as const;

const NOT_KNOWN = errorPopup('The expected balance could not be loaded. Please try again.');
