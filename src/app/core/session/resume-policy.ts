import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { EventBus } from '../event-bus';
import { isForEverybody } from '../navigation/screen-at';
import { HandBack } from './hand-back';
import { KioskMode } from './kiosk-mode';

/** What happens when the app comes back to the foreground. */
@Injectable({ providedIn: 'root' })
export class ResumePolicy {
  private readonly events = inject(EventBus);
  private readonly storage = inject(LocalStorageService);
  private readonly kioskMode = inject(KioskMode);
  private readonly states = inject(StateService);
  private readonly handBack = inject(HandBack);

  /** Set by a screen that opens the camera, whose return must not change the screen. */
  suspended = false;

  resumed(): void {
    this.events.emit('app-resume-event', 'resume');
    if (this.suspended) return;
    if (!this.storage.get('accessToken')) {
      // What is typed into a sign-up survives a look at another app.
      if (!isForEverybody(this.states.current.name ?? '')) void this.states.go('signin');
    } else if (
      this.kioskMode.isKioskMode(this.kioskMode.km()) &&
      this.kioskMode.showClockScreen()
    ) {
      this.handBack.start();
    }
  }
}
