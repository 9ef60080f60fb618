import { inject } from '@angular/core';
import { StateService } from '@uirouter/core';
import { Dialogs } from '../../core/dialogs/dialogs';
import { TrackService } from '../../core/log/track.service';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { AS_THEMSELVES } from '../../core/session/hand-back';
import { KioskMode } from '../../core/session/kiosk-mode';
import { KioskModeService } from '../../core/session/kiosk-mode.service';
import { LoginTokenService } from '../../core/session/login-token.service';
import { SignOut } from '../../core/session/sign-out';

/**
 * Where a PIN leads on a shared tablet. Make it where `inject` works. Once the screen is left nothing opens any more:
 * somebody else may be at the tablet by then.
 */
export class TabletEntry {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly signOut = inject(SignOut);
  private readonly loginTokens = inject(LoginTokenService);
  private readonly track = inject(TrackService);
  private readonly kioskMode = inject(KioskMode);

  /** People clock here; else they use the whole app. A shared tablet that was too full to store it has no row. */
  readonly showClockScreen = inject(KioskModeService)
    .getKioskModeSetting()
    .catch(() => [])
    .then(([row]) =>
      row ? this.kioskMode.doShowClockScreen(row.showClockScreen) : this.kioskMode.km(),
    );

  constructor() {
    void this.showClockScreen.then((flag) =>
      this.log('On page enter!, Show clock screen is: ', 52, String(flag)),
    );
  }

  /** False when the service gives the person no login token. */
  requestToken(personId: string): Promise<boolean> {
    return this.loginTokens.setSubUser(personId).catch(() => false);
  }

  async openClock(personId: string): Promise<void> {
    this.log('Goto clockin', 148);
    await this.open('clockIn', { id: personId });
  }

  /** Only under a token of the person's own: home would be the manager's otherwise. */
  async openHome(personId: string): Promise<void> {
    this.log('Goto home', 153);
    if (await this.requestToken(personId)) await this.open('tab.home');
    else await this.refuse('Connection error please try again!');
  }

  async refuse(problem: string | null | undefined, sessionEnded = false): Promise<void> {
    this.log('Showing error', 117);
    const text = problem || 'Please verify your PIN and try again.';
    await this.dialogs.alert({ title: 'Login Error', text }, 'Ok');
    if (sessionEnded) this.signOut.run();
  }

  private async open(screen: string, params?: Record<string, unknown>): Promise<void> {
    // Nothing leads back to a screen that has taken a PIN.
    if (this.here.shown()) {
      const options = { location: 'replace', ...AS_THEMSELVES } as const;
      await this.states.go(screen, params, options).catch(() => undefined);
    }
  }

  private log(what: string, line: number, content = ''): void {
    this.track.info('Pin Entry', what, content, line);
  }
}
