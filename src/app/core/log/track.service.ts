import { inject, Injectable, Injector } from '@angular/core';
import { ErrorTracker } from './error-tracker';
import { LocalLogService } from './local-log.service';
import type { LogArguments } from './log-entry';
import { SecretGuard } from './secret-guard';

/**
 * The logging facade that every screen and service calls. It returns at once, and an entry that cannot be
 * written disturbs nobody. Never hand it a token, a PIN or a password.
 */
@Injectable({ providedIn: 'root' })
export class TrackService {
  private readonly injector = inject(Injector);
  private readonly guard = inject(SecretGuard);
  /** One of the two takes everything from `init` on; before, entries are dropped. */
  private tracker: ErrorTracker | null = null;
  private local: LocalLogService | null = null;

  init(): void {
    const tracker = this.injector.get(ErrorTracker);
    if (tracker.present) this.tracker = tracker;
    // Asked for here alone, so that whoever only logs does without a database.
    else this.local = this.injector.get(LocalLogService);
  }

  configure(who: { userId: string | null; version: string | null; deviceId: string }): void {
    this.tracker?.configure(who);
    if (who.version) this.local?.setAppVersion(who.version);
    if (who.deviceId) this.local?.setDeviceId(who.deviceId);
  }

  /** Tells the error tracker, when there is one, which corporate is at work. */
  setCorporate(corporate: string): void {
    this.tracker?.setMetadata('corporate', corporate);
  }

  /** Hands an event to the error tracker, when there is one. */
  track(event: string): void {
    this.tracker?.track(this.guard.clean(event));
  }

  log(...entry: LogArguments): void {
    this.tracker?.log(this.guard.clean(entry[0]));
    void this.local?.logA(4, entry);
  }

  info(...entry: LogArguments): void {
    void this.local?.logA(1, entry);
  }

  debug(...entry: LogArguments): void {
    void this.local?.logA(2, entry);
  }

  warning(...entry: LogArguments): void {
    void this.local?.logA(3, entry);
  }

  error(...entry: LogArguments): void {
    void this.local?.logA(4, entry);
  }

  critical(...entry: LogArguments): void {
    void this.local?.logA(5, entry);
  }
}
