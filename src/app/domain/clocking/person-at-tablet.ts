import { computed, inject, Injectable, signal } from '@angular/core';
import type { BreakType, PersonClockStatus } from '../../../common/clocking/clock-records';
import { CLOCKING_PATIENCE, ClockingService } from '../../../common/clocking/clocking.service';
import { SecurityManagerService } from '../../../common/permissions/security-manager.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { injectLater } from '../../core/async/inject-later';
import { LatestRun } from '../../core/async/latest-run';
import { RemoteDeviceService } from '../../core/device/remote-device.service';
import { Dialogs } from '../../core/dialogs/dialogs';
import { dialogsForNow } from '../../core/dialogs/late-dialogs';
import { isClientError } from '../../core/server/refusal';
import { matchesCheckValue } from '../../core/session/check-value';
import { LoginTokenService } from '../../core/session/login-token.service';
import { OutletChoice } from '../outlets/outlet-choice';
import { ClockingStaff } from './clocking-staff';
import { KioskDuties } from './kiosk-duties';
import { OfflineClockInService } from './offline-clock-in.service';
import { withoutPin } from './staff-records';

/** Who stands at the shared tablet. Nothing of one person ever counts for the next. */
@Injectable({ providedIn: 'root' })
export class PersonAtTablet {
  private readonly service = inject(ClockingService);
  private readonly permissions = inject(SecurityManagerService);
  private readonly clocking = inject(OfflineClockInService);
  private readonly staff = inject(ClockingStaff);
  private readonly duties = inject(KioskDuties);
  private readonly storage = inject(LocalStorageService);
  private readonly loginTokens = inject(LoginTokenService);
  private readonly device = inject(RemoteDeviceService);
  private readonly dialogs = inject(Dialogs);
  private readonly outlets = inject(OutletChoice);
  private readonly printer = injectLater(() =>
    import('../printing/auto-connect-printer.service').then((m) => m.AutoConnectPrinterService),
  );
  private readonly visits = new LatestRun();
  private isStillHere = this.visits.start();
  private readonly answer = signal<PersonClockStatus | null>(null);
  private readonly exempt = signal(false);
  /** The login of the tablet under which a PIN let the person in: it counts for no other. */
  private letInUnder: string | null = null;

  /** Null while nobody has come. */
  readonly id = signal<string | null>(null);
  /** Where the person stands at the clock; null while that is not known. */
  readonly status = computed(() => this.answer() ?? this.staff.of(this.id()));
  readonly confirmBreakTypesData = signal<readonly BreakType[]>([]);
  /** A manager lets the person clock in outside the roster, or come back from a break early. */
  readonly overrideBreak = signal(false);
  /** The roster does not bind the person, or nobody at this tablet. */
  readonly bypassManagerOverride = computed(
    () => this.exempt() || this.clocking.context().bypassManagerOverride,
  );

  /** Somebody who has yet to show a PIN. Whoever was here before may not have gone by the lock screen. */
  comes(personId: string): void {
    const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    if (this.storage.get('currentPersonId') === userId) this.leave();
    else this.handBack();
    this.arrive(personId);
  }

  /** A PIN has shown who the person is, or a manager's answers for them. */
  letIn(): void {
    this.letInUnder = this.storage.get('accessToken');
  }

  isLetIn(personId: string): boolean {
    const login = this.storage.get('accessToken');
    return login !== null && login === this.letInUnder && personId === this.id();
  }

  /** The tablet is its own account's again: its requests, what they say of who is at work, and its messages. */
  handBack(): void {
    this.leave();
    const hadOtherOutlet = this.loginTokens.restoreOutlet();
    this.loginTokens.resetSubUser();
    this.device.resetToMainUser();
    if (hadOtherOutlet) this.tellOutlet();
  }

  /**
   * The person whom a screen's address names. The clock screens keep an override and what is known of the same
   * person.
   */
  arrive(personId: string): void {
    if (personId !== this.id()) this.leave();
    // People clock for the tablet's outlet, also when they come back from their work in another one.
    if (this.loginTokens.restoreOutlet()) this.tellOutlet();
    this.id.set(personId);
    this.duties.prepare();
  }

  leave(): void {
    this.isStillHere = this.visits.start();
    this.letInUnder = null;
    this.id.set(null);
    this.answer.set(null);
    this.confirmBreakTypesData.set([]);
    this.overrideBreak.set(false);
    this.exempt.set(false);
  }

  /**
   * Asks where the person stands. As the others below: without an answer it changes nothing, and resolves with false; it
   * never rejects.
   */
  getStatus(): Promise<boolean> {
    return this.ask(async (id) => {
      const { data } = await this.service.getClockStatus(id);
      const [status] = await this.staff.withWaitingEvents(data ? [withoutPin(data)] : []);
      return () => this.answer.set(status ?? null);
    });
  }

  getBreakTypes(): Promise<boolean> {
    return this.ask(async (id) => {
      const { data } = await this.service.getBreakTypes(id);
      return () => this.confirmBreakTypesData.set(data ?? []);
    });
  }

  /** Asks whether the roster binds whoever the login token in force belongs to. */
  askExemption(): Promise<boolean> {
    return this.ask(async () => {
      const { data } = await this.permissions.isActionAllowed('BYPASS_MANAGE_OVERRIDE', {
        timeout: CLOCKING_PATIENCE,
      });
      return () => this.exempt.set(data?.success === true);
    });
  }

  /** For want of a service to ask: the PIN is the one of the staff list. */
  async hasPin(typed: string): Promise<boolean> {
    await this.staff.useStored();
    return matchesCheckValue(typed, this.staff.of(this.id())?.person.pin);
  }

  /** What follows the outlet learns that it is the tablet's own again. */
  private tellOutlet(): void {
    this.outlets.choose(this.outlets.current()!);
    // Whoever comes next to clock has no use for a question about a printer.
    const dialogs = dialogsForNow(this.dialogs);
    void this.printer().then(
      (printer) => printer.autoConnect('company', dialogs),
      () => undefined,
    );
  }

  /** A refusal is an answer too. */
  private async ask(question: (id: string) => Promise<() => void>): Promise<boolean> {
    const id = this.id();
    const isStillHere = this.isStillHere;
    if (id === null) return false;
    try {
      const take = await question(id);
      if (isStillHere()) take();
      return true;
    } catch (failure) {
      return isClientError(failure);
    }
  }
}
