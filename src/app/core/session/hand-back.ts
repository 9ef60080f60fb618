import { inject, Injectable } from '@angular/core';
import { StateService, type Transition, type TransitionService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { Dialogs } from '../dialogs/dialogs';
import { KioskMode } from './kiosk-mode';

const LOCK_SCREEN = 'lockScreen';
/** The lock screen itself may be open, and have failed to open home. */
const AGAIN = { reload: true };

/** Where the staff clock. */
export const CLOCK_SCREENS = new Set([
  'clockIn',
  'clockInConfirmation',
  'shiftsHours',
  'clockOutForBreakType',
  'declareTips',
]);
/** Where somebody who has shown a PIN stands at the clock. */
const AT_THE_CLOCK = new Set([...CLOCK_SCREENS, 'pinEntryOverride']);

/** With these options, somebody goes on from the clock to home as themselves. */
export const AS_THEMSELVES = { custom: { asThemselves: true } };

/**
 * Between two people a shared tablet goes by the lock screen, which gives it back to its own account: nobody works on
 * as the person before.
 */
@Injectable({ providedIn: 'root' })
export class HandBack {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly kioskMode = inject(KioskMode);
  private readonly dialogs = inject(Dialogs);
  private end: (() => void) | null = null;

  /** Resolves when no hand-back is under way: what is opened then stays. */
  ended: Promise<void> = Promise.resolve();

  /** Call it once: from then on no way leads past the lock screen. */
  watch(transitions: TransitionService): void {
    transitions.onBefore({}, (transition) =>
      this.leadsPast(transition) ? this.states.target(LOCK_SCREEN, {}, AGAIN) : undefined,
    );
    transitions.onSuccess({ to: LOCK_SCREEN }, () => {
      this.dialogs.personLeft();
      this.finish();
    });
  }

  /** Nothing else opens before, not even what the last person has just tapped. */
  start(): void {
    if (!this.end) this.ended = new Promise((resolve) => (this.end = resolve));
    void this.states.go(LOCK_SCREEN, {}, AGAIN).catch(() => undefined);
  }

  /** Whoever stands at the clock of a shared tablet: what leads elsewhere from there gives it back. */
  isAtSharedClock(): boolean {
    return this.isShared() && AT_THE_CLOCK.has(this.states.current.name ?? '');
  }

  private finish(): void {
    this.end?.();
    this.end = null;
  }

  private leadsPast(transition: Transition): boolean {
    if (!this.storage.get('accessToken')) {
      // Whoever has signed out leaves nothing to hand back.
      this.finish();
      return false;
    }
    if (transition.to().name === LOCK_SCREEN) return false;
    return !!this.end || (this.isShared() && leavesClock(transition));
  }

  /** Or one of the staff is at work on it, whatever the device says of itself. */
  private isShared(): boolean {
    const { userId } = this.storage.getObject<Partial<UserInfo>>('userInfo');
    const isWithStaff = this.storage.get('currentPersonId') !== userId;
    return isWithStaff || this.kioskMode.isKioskMode(this.kioskMode.km());
  }
}

/** By a back button or an address; also by whatever else leads into the frame without saying who goes there. */
function leavesClock(transition: Transition): boolean {
  const [from, to] = [transition.from().name ?? '', transition.to().name ?? ''];
  // PIN entry gives the tablet back itself.
  if (!AT_THE_CLOCK.has(from) || AT_THE_CLOCK.has(to) || to === 'pinEntry') return false;
  const { source, custom } = transition.options();
  return (
    source === 'url' ||
    (to.startsWith('tab.') && !(custom as typeof AS_THEMSELVES.custom)?.asThemselves)
  );
}
