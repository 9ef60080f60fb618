import { inject, Injectable } from '@angular/core';
import { StateService, UrlService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { AppLifecycle } from '../../../platform/ports';
import { Dialogs } from '../dialogs/dialogs';
import { TrackService } from '../log/track.service';
import { SCREEN_UNKNOWN } from '../navigation/app-link';
import { isForEverybody, screenAt } from '../navigation/screen-at';
import { ScreenList } from '../navigation/screen-list';
import { HandBack } from './hand-back';

/** What this app is opened with; the rest is the address of a screen. */
const SCHEME = 'duduzozivoderevode://';

/** Opens the screens that other apps on the device ask for. */
@Injectable({ providedIn: 'root' })
export class IncomingLinks {
  private readonly lifecycle = inject(AppLifecycle);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly urls = inject(UrlService);
  private readonly screens = inject(ScreenList);
  private readonly handBack = inject(HandBack);
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private inBackground = false;
  private waiting: string | null = null;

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
  }

  /** Works after whatever the start or the return is still doing. */
  handleOpenURL(url: string): void {
    setTimeout(() => void this.screens.ready().then(() => this.open(url)));
  }

  private async open(url: string): Promise<void> {
    this.track.track(`Opened by ${withoutToken(url)}`);
    if (!url.startsWith(SCHEME) || url === SCHEME) return;
    const screen = screenAt(url.slice(SCHEME.length), this.urls);
    if (!screen) {
      void this.dialogs.alert(SCREEN_UNKNOWN);
      return;
    }
    await this.handBack.ended;
    if (!this.isSignedIn() && !isForEverybody(screen.name)) return;
    // By name, not by address: the address bar would show a token that the link brings along.
    void this.states.go(screen.name, screen.params, { inherit: false }).catch(() => undefined);
  }

  private isSignedIn(): boolean {
    return this.storage.get('accessToken') !== null;
  }
}

function withoutToken(url: string): string {
  return url.replace(/([?&]token=)[^&]*/gi, '$1');
}
