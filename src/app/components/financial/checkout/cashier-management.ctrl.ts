import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import type { SavedCashout, UnmatchedEpos } from '../../../../common/cash/checkout-records';
import { CashoutService } from '../../../../common/cash/cashout.service';
import { Dialogs, type PopupOptions } from '../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../core/dialogs/double-tap-guard';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { FrameTitle } from '../../../core/frame/title-bar';
import { askBeforeLeaving, stayWhile } from '../../../core/navigation/leave-question';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { PollWarning } from '../poll-warning';
import { Cashout, TakenMeanwhile } from './cashout';
import { ChosenDay } from './chosen-day';
import { CloseDayForm } from './close-day-form';
import { DateChoice } from './date-choice';
import { DayPartsService } from './day-parts.service';
import { DayTotals } from './sessions/day-totals';
import { PaymentPoll } from './payment-poll';
import { SavedCashouts } from './locked-day/saved-cashouts';
import { SessionList } from './sessions/session-list';
import { SubmissionComplete } from './submission-complete';
import { SubmissionFailed } from './submission-failed';
import { UnmatchedSales } from './unmatched/unmatched-sales';

type Step =
  | 'SELECTOR'
  | 'POLLING'
  | 'POLLING_FAIL'
  | 'UNMATCHED_SALES'
  | 'SESSIONS'
  | 'EOD'
  | 'COMPLETE'
  | 'ERROR'
  | 'VIEW'
  | 'ERROR_EDITING';

const UNTIL_THE_SAVE: Step[] = ['UNMATCHED_SALES', 'SESSIONS', 'EOD', 'ERROR'];

const CHECKOUT = 'tab.cashierShifts';

/** At the end of a day everybody hands over the cash that they owe, and the last cash-out can close the day. */
@Component({
  selector: 'cashier-shifts',
  imports: [
    CloseDayForm,
    DateChoice,
    DayTotals,
    FrameTitle,
    IonContent,
    PollWarning,
    SavedCashouts,
    SessionList,
    SubmissionComplete,
    SubmissionFailed,
    UnmatchedSales,
  ],
  providers: [Cashout, ChosenDay, PaymentPoll, ScreenWork],
  templateUrl: './cashier-shifts.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashierManagementCtrl {
  private readonly client = inject(CashoutService);
  private readonly cashout = inject(Cashout);
  private readonly day = inject(ChosenDay);
  private readonly poll = inject(PaymentPoll);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly injector = inject(Injector);
  private readonly content = viewChild.required(IonContent);

  protected readonly step = signal<Step>('SELECTOR');
  private readonly isPolled = signal(true);
  /** The figures may lack payments, and the day can still be locked on them. */
  protected readonly showsWarning = computed(
    () => !this.isPolled() && UNTIL_THE_SAVE.includes(this.step()),
  );
  protected readonly unmatched = signal<UnmatchedEpos>({});
  protected readonly savedCashouts = signal<readonly SavedCashout[]>([]);
  /** What the overlay says meanwhile. */
  private readonly progress = signal('');

  private readonly unmatchedSetting = inject(CompanySettings)
    .getSettingPromise(this.day.companyId, 'CASHOUT_CHECK_UNMATCHED_EPOS')
    .catch(() => null);

  private isSaving = false;
  private isGivenUp = false;

  constructor() {
    stayWhile(() => this.isSaving);
    askBeforeLeaving(() => !this.isGivenUp && this.hasUnsaved(), { endsWithOutlet: true });
    // Nothing of the former outlet stays.
    listen('companyChanged', async () => {
      this.isGivenUp = true;
      // A correction that is open hears of it, too: whoever gave it up is not asked again.
      await Promise.resolve();
      void this.states.go(CHECKOUT, {}, { reload: CHECKOUT });
    });
    void inject(DayPartsService).loadDayParts(this.day.companyId);
  }

  protected leaveSelectorScreen(): void {
    this.progress.set('Checking the status');
    void this.goOn(async () =>
      (await this.day.isLocked()) ? this.loadPreviousCashouts() : this.pollPayments(),
    );
  }

  protected showSessions(): void {
    void this.goOn(() => this.loadPayments());
  }

  protected closeSessionsScreen(): void {
    if (this.cashout.closeDayChecked()) this.show('EOD');
    else void this.saveCashout();
  }

  protected async saveCashout(): Promise<void> {
    if (this.dialogs.loading()) return;
    const save = () => this.cashout.save().then(() => null);
    this.isSaving = true;
    const failure = await this.work.cover(save, 'Saving Cashout').catch((error: unknown) => error);
    this.isSaving = false;
    if (this.work.isOver) return;
    if (failure instanceof TakenMeanwhile) {
      this.show('SESSIONS');
      this.work.say(failure.isLocked ? CLOSED_MEANWHILE : BOOKED_MEANWHILE);
    } else {
      this.show(failure ? 'ERROR' : 'COMPLETE');
    }
  }

  protected warningPopup(): void {
    this.dialogs.open({
      icon: 'alert',
      title: 'Warning',
      text: 'You will loose your current count data if you choose to cancel submission.\n\nDo you still wish to cancel submission?',
      buttons: [
        { text: 'Cancel', tapped: () => this.finishData() },
        { text: 'Re-submit', main: true, tapped: () => void this.saveCashout() },
      ],
      closesWithScreen: true,
    });
  }

  protected retryEditCashout(): void {
    this.show('VIEW');
    afterNextRender(() => this.content().scrollToBottom(), { injector: this.injector });
  }

  /** What was not checked out is read anew the next time. */
  protected cancelCashout(): void {
    const date = this.day.businessDate();
    if (date) this.client.discardOpenSessions(this.day.companyId, date).catch(() => undefined);
    this.finishData();
  }

  protected finishData(): void {
    this.isGivenUp = true;
    void this.states.go('tab.financial', {}, { location: 'replace' });
  }

  /** What changes places at a tap must not take the second one. */
  protected show(step: Step): void {
    guardFromDoubleTap();
    this.step.set(step);
    void this.content().scrollToTop();
  }

  private hasUnsaved(): boolean {
    return UNTIL_THE_SAVE.includes(this.step()) && this.cashout.hasEntries();
  }

  /** After a failure there is another day to choose, or the same again. */
  private async goOn(work: () => Promise<Step>): Promise<void> {
    if (this.dialogs.loading()) return;
    const next = await this.work.cover(work, this.progress).catch(() => null);
    if (this.work.isOver) return;
    this.show(next ?? 'SELECTOR');
    if (!next) this.work.say(NOT_LOADED);
  }

  private async pollPayments(): Promise<Step> {
    this.progress.set('Polling Payments from EPOS');
    this.step.set('POLLING');
    const { companyId } = this.day;
    this.isPolled.set(await this.poll.run(companyId, this.day.businessDate()!));
    if (!this.isPolled()) this.step.set('POLLING_FAIL');
    return this.checkUnmatchedEmployees();
  }

  private async checkUnmatchedEmployees(): Promise<Step> {
    const isChecked = String((await this.unmatchedSetting)?.value ?? true) === 'true';
    if (!isChecked) return this.loadPayments();
    this.progress.set('Checking unmatched EPOS Users');
    const { companyId } = this.day;
    const unmatched = await this.client.getUnmatched(companyId, this.day.businessDate()!);
    if (!unmatched?.hasUnmatchedSessions) return this.loadPayments();
    this.unmatched.set(unmatched);
    return 'UNMATCHED_SALES';
  }

  private async loadPayments(): Promise<Step> {
    this.progress.set('Loading Sessions');
    await this.cashout.load();
    return 'SESSIONS';
  }

  private async loadPreviousCashouts(): Promise<Step> {
    this.progress.set('Loading Locked Cashout');
    const { companyId } = this.day;
    const cashouts = await this.client.getCashouts(companyId, this.day.businessDate()!);
    this.savedCashouts.set(cashouts);
    return 'VIEW';
  }
}

const CLOSED_MEANWHILE: PopupOptions = {
  icon: 'alert',
  title: 'Already Closed',
  text: 'This day has been closed meanwhile. Nothing more was booked, and what you entered is still here.',
};
const BOOKED_MEANWHILE: PopupOptions = {
  icon: 'alert',
  title: 'Already Checked Out',
  text: 'Somebody you ticked has been checked out meanwhile. Nothing more was booked, and what you entered is still here.',
};
const NOT_LOADED = errorPopup('The day could not be loaded. Please try again.');
