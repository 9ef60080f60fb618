import { inject, Injectable } from '@angular/core';
import { StateService, TransitionService, UrlService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { AppLifecycle } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import { TrackService } from '../log/track.service';
import { type AppLink, SCREEN_UNKNOWN } from '../navigation/app-link';
import { isForEverybody, screenAt } from '../navigation/screen-at';
import { ScreenList } from '../navigation/screen-list';
import { HandBack } from './hand-back';

/** What this app is opened with; the rest is the address of a screen. */
const SCHEME = 'duduzozivoderevode://';

/** Beside the screens for everybody. There is none yet while the app starts. */
const ASKS_FOR_PIN = new Set(['', 'enterPIN', 'createPIN', 'confirmPIN', 'pinEntry']);

/** Opens the screens that other apps on the device ask for. */
@Injectable({ providedIn: 'root' })
export class IncomingLinks {
  private readonly lifecycle = inject(AppLifecycle);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly urls = inject(UrlService);
  private readonly transitions = inject(TransitionService);
  private readonly screens = inject(ScreenList);
  private readonly handBack = inject(HandBack);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private inBackground = false;
  private waiting: string | null = null;
  /** The latest one that came before anybody had signed in. */
  private held: AppLink | null = null;

  /**
   * The return to the foreground can open a screen of its own, and Android tells of it after the link:
   * the link waits for it, to have the last word.
   */
  listen(): void {
    this.lifecycle.onPause(() => (this.inBackground = true));
    this.lifecycle.onResume(() => {
      this.inBackground = false;
      if (this.waiting) this.handleOpenURL(this.waiting);
      this.waiting = null;
    });
    this.lifecycle.onIncomingLink((url) => {
      if (this.inBackground) this.waiting = url;
      else this.handleOpenURL(url);
    });
    this.transitions.onSuccess({}, (transition) => {
      // Whoever asked for it at a shared tablet has gone.
      if (transition.to().name === 'lockScreen') this.held = null;
      const { held } = this;
      if (!held || this.awaitsSignIn()) return;
      this.held = null;
      setTimeout(() => this.show(held));
    });
  }

  /** Works after whatever the start or the return is still doing. */
  handleOpenURL(url: string): void {
    setTimeout(() => void this.screens.ready().then(() => this.open(url)));
  }

  private async open(url: string): Promise<void> {
    this.track.track(`Opened by ${withoutToken(url)}`);
    if (!url.startsWith(SCHEME) || url === SCHEME) return;
    const screen = screenAt(url.slice(SCHEME.length), this.urls);
    // The page for unknown addresses leads home, past sign-in.
    if (!screen || screen.name === 'oops') {
      void this.dialogs.alert(SCREEN_UNKNOWN);
      return;
    }
    await this.handBack.ended;
    const isToWait = !isForEverybody(screen.name) && this.awaitsSignIn();
    this.held = isToWait ? screen : null;
    if (!isToWait) this.show(screen);
  }

  private show({ name, params }: AppLink): void {
    // By name, not by address: the address bar would show a token that the link brings along.
    void this.states.go(name, params, { inherit: false }).catch(() => undefined);
  }

  /**
   * After a restart sign-in shows, though the device still holds the last person's login. Somebody at the clock of a shared
   * tablet would be sent away from it.
   */
  private awaitsSignIn(): boolean {
    const screen = this.states.current.name ?? '';
    const asks = ASKS_FOR_PIN.has(screen) || (isForEverybody(screen) && screen !== 'oops');
    return asks || this.handBack.isAtSharedClock() || this.storage.get('accessToken') === null;
  }
}

function withoutToken(url: string): string {
  return url.replace(/([?&]token=)[^&]*/gi, '$1');
}
