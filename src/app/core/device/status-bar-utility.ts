import { inject, Injectable } from '@angular/core';
import { DeviceFacts, DeviceScreen } from '../../../platform/ports';

@Injectable({ providedIn: 'root' })
export class StatusBarUtility {
  private readonly facts = inject(DeviceFacts);
  private readonly screen = inject(DeviceScreen);

  /** An iPhone draws the bar wrongly after its camera was on screen. */
  resetStatusBar(): void {
    if (this.facts.platform === 'android') return;
    this.screen.hideStatusBar();
    this.screen.showStatusBar();
  }
}
