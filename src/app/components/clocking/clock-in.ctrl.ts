/*
 * Runs the screen where the person named in the address clocks in, goes on break, comes back and
 * clocks out. Status, settings and a clock read once a second flow through computed signals into a
 * roster verdict, and from there into the set of enabled actions. A tap builds an event stamped by
 * Clock and, unless the service cannot be asked about a break, hands it to ClockAction; then the
 * screen leads on to the lock screen, a choice or the tips. The two notice flags live in the
 * settings held by OfflineClockInService, so the constructor clears them before an effect may
 * raise them again.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import type {
  BreakReturn,
  ClockEvent,
  ClockEventType,
} from '../../../common/clocking/clock-records';
import { CLOCKING_PATIENCE, ClockingService } from '../../../common/clocking/clocking.service';
import type { RosterSection } from '../../../common/hrm/roster-records';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';
import { MomentFormatPipe } from '../../core/format/display.pipes';
import { momentFormat } from '../../core/format/locale-dates';
import { TrackService } from '../../core/log/track.service';
import { AS_THEMSELVES } from '../../core/session/hand-back';
import { LoginTokenService } from '../../core/session/login-token.service';
import { ROSTER_ALLOWS } from '../../domain/clocking/clock-access';
import { ClockEvents } from '../../domain/clocking/clock-events';
import type { ClockingSettings } from '../../domain/clocking/clocking-settings';
import { ConnectivityMonitor } from '../../domain/clocking/connectivity-monitor';
import { OfflineCheck } from '../../domain/clocking/offline-check';
import { OfflineClockInService } from '../../domain/clocking/offline-clock-in.service';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { ClockAction } from './clock-action';
import { lastAction, nextActions, timeOfDay } from './clock-actions';
import { personOfAddress } from './person-of-address';
import { judgeClockIn, type RosterVerdict } from './roster-rule';

addIcons({ arrowBackOutline });

/** Milliseconds until it is asked again whom the roster binds, when no answer came. */
const ASK_AGAIN = 3000;

/** Whoever has shown a PIN clocks in, takes a break, comes back and clocks out. */
@Component({
  selector: 'clock-in',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonToolbar,
    MomentFormatPipe,
    OfflineCheck,
  ],
  templateUrl: './clock-in.view.html',
  styleUrl: './clock-in.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClockInCtrl {
  /**
   * Taken once and put into every event built here. After a wait it is compared with the person at
   * the tablet, to notice that somebody else has taken over.
   */
  private readonly personId = personOfAddress();
  private readonly clock = inject(Clock);
  private readonly person = inject(PersonAtTablet);
  private readonly events = inject(ClockEvents);
  private readonly settings = inject(OfflineClockInService).context;
  private readonly service = inject(ClockingService);
  private readonly network = inject(ConnectivityMonitor);
  private readonly loginTokens = inject(LoginTokenService);
  private readonly track = inject(TrackService);
  private readonly action = new ClockAction();

  /** When the person came. */
  protected readonly shownTime = this.clock.now();
  /** Time and network go on while the person stands here. */
  private readonly now = signal(this.shownTime);
  protected readonly online = signal(this.network.isOnline());

  protected readonly status = this.person.status;
  protected readonly lastAction = computed(() => lastAction(this.status()?.lastClockEvent));
  /**
   * Depends on the status, the settings, the network and the time, so it can change without a tap.
   * With a shift at 9:00 and a grace of 10 minutes it turns from 'outside the grace period' to
   * 'allowed' at 8:50.
   */
  private readonly verdict = computed(() => this.judge());
  /** The service has told where the person stands, or will not. */
  private readonly isUpToDate = signal(false);
  /** The kinds of break that the person may take are known, or will not be. */
  private breakTypes = this.person.getBreakTypes();
  /** It has been said whether the roster binds the person, or is being asked. */
  private isExemptionAsked = false;
  /** What the person can do now. */
  private readonly enabled = computed<readonly ClockEventType[]>(() => {
    // Nothing is enabled while an action runs, so a second tap finds no action to start.
    if (this.action.inProgress()) return [];
    const next = nextActions(this.status());
    // The roster holds back CLOCK_IN alone. Whoever is at work can still go on break or clock out,
    // whatever the verdict is.
    return this.verdict() === 'allowed' ? next : next.filter((type) => type !== 'CLOCK_IN');
  });

  /** "Shift Starts @ 09:00 AM", for whoever came too early or too late. */
  protected readonly startTimeNotice = computed(() => {
    // A missing time becomes 0 and unreadable text becomes NaN; both end in an empty notice.
    const start = Number(this.status()?.expectedClockInTime ?? 0);
    if (!this.isNoted('outside the grace period') || !start) return '';
    // Compared with the time of arrival and not with the running time, so the wording does not
    // flip while somebody stands here. Arriving at 8:40 for 9:00 keeps "Starts" even after 9:00.
    return `Shift ${start > this.shownTime ? 'Starts' : 'Started'} @ ${timeOfDay(start)}`;
  });
  protected readonly showNoStartTimeIndicated = computed(() => this.isNoted('no shift today'));
  /**
   * An override makes sense only for a person whom a roster notice concerns, who has no other
   * action than clocking in, and whom the roster still binds.
   */
  protected readonly checkManagerCanOverride = computed(
    () =>
      (this.isNoted('outside the grace period') || this.isNoted('no shift today')) &&
      !this.enabled().some((type) => type !== 'CLOCK_IN') &&
      !this.isFreeOfRoster(),
  );

  constructor() {
    // The flags outlast this screen in the service's settings, so those of an earlier visit have
    // to go first.
    this.tell({ showStartTimeEnforce: false, showNoStartTimeIndicated: false });
    void this.person.getStatus().then(() => this.isUpToDate.set(true));
    void this.action.tellRefusals(this.personId);
    this.askExemption();

    // A notice stays for the whole visit, whatever the time brings; one from an old staff list does not.
    effect(() => {
      // Until the status has been fetched this is false and the verdict is not even read.
      // Afterwards the effect follows the verdict; raising a flag replaces the settings, but the
      // verdict computed from them stays equal and so does not start the effect again.
      const verdict = this.isUpToDate() && this.verdict();
      if (verdict === 'no shift today') this.tell({ showNoStartTimeIndicated: true });
      if (verdict === 'outside the grace period') this.tell({ showStartTimeEnforce: true });
    });
    // Neither the clock nor the monitor is read as a signal here, so both are copied into signals
    // each second for the computed values to follow.
    const eachSecond = setInterval(() => {
      this.now.set(this.clock.now());
      this.online.set(this.network.isOnline());
    }, 1000);
    const asking = setInterval(() => this.askExemption(), ASK_AGAIN);
    // Both timers would otherwise go on after the screen is gone, and the second would keep asking
    // for a person who has left.
    inject(DestroyRef).onDestroy(() => {
      clearInterval(eachSecond);
      clearInterval(asking);
    });
  }

  protected isEnabled(type: ClockEventType): boolean {
    return this.enabled().includes(type);
  }

  protected backToStaffList(): void {
    void this.action.open('lockScreen');
  }

  /**
   * With clockingWorkingSection set, no event is made here: the confirmation screen opens instead
   * and gets ROSTER_ALLOWS along with the id. Without it the event is sent at once.
   */
  protected clockIn(): void {
    if (!this.settings().clockingWorkingSection) return this.createClockEvent('CLOCK_IN');
    void this.action.open('clockInConfirmation', { id: this.personId }, ROSTER_ALLOWS);
  }

  protected clockOut(): void {
    this.createClockEvent('CLOCK_OUT');
  }

  protected clockOutForBreak(): void {
    // Kinds of break that are already known lead straight to the choice, without an event from
    // here.
    if (this.person.confirmBreakTypesData().length) return void this.chooseBreakType();
    void this.action.run(async () => {
      // Stamped before the wait for the kinds of break. If somebody taps at 12:00:00 and the
      // answer takes four seconds, the event sent still says 12:00:00. When there is a kind to
      // choose, this event is dropped.
      const tapped = this.event('CLOCK_OUT_BREAK');
      if (this.online()) await inTime(this.knowBreakTypes(), CLOCKING_PATIENCE);
      // Whoever has gone meanwhile chooses none.
      const isHere = this.person.id() === this.personId;
      if (isHere && this.person.confirmBreakTypesData().length) await this.chooseBreakType();
      else await this.send(tapped);
    });
  }

  protected clockInFromBreak(): void {
    void this.action.run(async () => {
      const tapped = this.event('CLOCK_IN_BREAK');
      // Three outcomes: true sends, false has already been explained to the person and ends here,
      // and null means that the service gave no answer. An override skips the question.
      const isAllowed = this.person.overrideBreak() ? true : await this.mayReturn();
      if (isAllowed === false) return;
      // Built anew, so the time sent is the one after permission was given and not that of the
      // tap. The event of the tap is for the case without an answer.
      if (isAllowed) await this.action.send(this.event('CLOCK_IN_BREAK'));
      // Nobody could be asked, and the service would not answer now either.
      else await this.events.keep(tapped);
      await this.action.open('lockScreen');
    });
  }

  protected override(): void {
    void this.action.open('pinEntryOverride');
  }

  protected openDashboard(): void {
    void this.action.run(async () => {
      // A failed call counts as not admitted, and the person stays on this screen.
      const isAdmitted = await this.loginTokens.setSubUser(this.personId).catch(() => false);
      if (isAdmitted) await this.action.open('tab.home', {}, AS_THEMSELVES);
    });
  }

  protected printHours(): void {
    void this.action.open('shiftsHours', { stateName: 'shiftsHours', id: this.personId });
  }

  private chooseBreakType(): Promise<void> {
    return this.action.open('clockOutForBreakType', { id: this.personId });
  }

  private createClockEvent(eventType: ClockEventType): void {
    void this.action.run(() => this.send(this.event(eventType)));
  }

  private async send(event: ClockEvent): Promise<void> {
    const { eventType } = event;
    // Read before sending, because the status is a live signal and may have changed by the time
    // the send is over. The tips screen needs the section as it was before this event.
    const section = this.status()?.lastClockEvent?.section;
    const isAccepted = await this.action.send(event);
    const what = `${eventType} for user ${this.personId}`;
    if (isAccepted) this.track.info('Clocking', `${what} successfully `, '', '425');
    else this.track.info('Clocking', what, '', '471');

    // Tips are asked for after an accepted clock-out only, and only with the setting on. A refused
    // event leads to the lock screen like any other.
    const asksForTips = eventType === 'CLOCK_OUT' && this.settings().declareTipsOnClockOut;
    if (isAccepted && asksForTips) await this.declareTips(section);
    else await this.action.open('lockScreen');
  }

  /** Asks once more when the first answer was lost. */
  private async knowBreakTypes(): Promise<void> {
    // A falsy result means that the first request brought nothing. The promise is replaced, so
    // later callers wait for the new request.
    if (!(await this.breakTypes)) this.breakTypes = this.person.getBreakTypes();
    await this.breakTypes;
  }

  /** Whoever is free of the roster stands here until the service has said so. */
  private askExemption(): void {
    if (this.isExemptionAsked || !this.online() || this.person.bypassManagerOverride()) return;
    // Set before the request, so the timer cannot start a second one while the first is under way.
    // An answer of false clears it again, and the next turn of the timer asks once more.
    this.isExemptionAsked = true;
    void this.person.askExemption().then((isAnswered) => (this.isExemptionAsked = isAnswered));
  }

  private async declareTips(lastSection: RosterSection | null | undefined): Promise<void> {
    // The service is asked only if the status held no section. If it fails, that counts as no
    // section, and the person is told before the lock screen opens.
    const section =
      lastSection ?? (await this.service.getCurrentSection(this.personId).catch(() => null));
    if (section) {
      const clockedSection = section.description;
      return this.action.open('declareTips', { src: 'CLOCK', clockedSection });
    }
    await this.action.say('No Valid Section Found', 'Ok');
    await this.action.open('lockScreen');
  }

  /** Null when the service does not answer. A refusal is said. */
  private async mayReturn(): Promise<boolean | null> {
    let answer: BreakReturn | null;
    try {
      answer = await this.service.allowBreakReturn(this.personId);
    } catch {
      return null;
    }
    // Only an explicit true lets the person return. An empty answer is a refusal too, and then the
    // message says 'later'.
    if (answer?.canReturnNow === true) return true;
    const time = answer?.returnAllowedTime;
    // Number turns a timestamp sent as text, such as '1800000000000', into a number. Text like an
    // ISO date gives NaN and is passed on as it came.
    const when = time ? `at ${momentFormat(Number(time) || time, 'hh:mm a')}` : 'later';
    await this.action.say(`You can not clock in yet, please try again ${when}`);
    return false;
  }

  private event(eventType: ClockEventType): ClockEvent {
    return { personId: this.personId, eventTime: this.clock.now(), eventType };
  }

  private isFreeOfRoster(): boolean {
    return this.person.overrideBreak() || this.person.bypassManagerOverride();
  }

  /**
   * The roster is applied to the first clock-in of somebody whose status is known, with
   * enforceSchedule on, a network present and no exemption. In every other case the verdict is
   * 'allowed', so somebody clocking in again after a CLOCK_OUT is not judged.
   */
  private judge(): RosterVerdict {
    const status = this.status();
    const isFirstClockIn = status && !status.lastClockEvent?.eventType;
    const settings = this.settings();
    const isBound = settings.enforceSchedule && this.online() && !this.isFreeOfRoster();
    if (!isFirstClockIn || !isBound) return 'allowed';
    return judgeClockIn(settings, status.expectedClockInTime, this.now());
  }

  /**
   * True once the flag was raised or while the verdict holds. Someone who came at 8:45 for 9:00
   * with 10 minutes of grace thus still sees the notice at 8:50, though CLOCK_IN is enabled by
   * then.
   */
  private isNoted(verdict: RosterVerdict): boolean {
    const { showNoStartTimeIndicated, showStartTimeEnforce } = this.settings();
    const isTold = verdict === 'no shift today' ? showNoStartTimeIndicated : showStartTimeEnforce;
    return isTold || this.verdict() === verdict;
  }

  /**
   * Puts a merged copy in place of the old settings, so that readers of the signal are told and
   * the other settings stay.
   */
  private tell(notices: Partial<ClockingSettings>): void {
    this.settings.update((settings) => ({ ...settings, ...notices }));
  }
}
