import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import type { ScreenState } from './screen-state';

/** What the frame's title bar and side menu follow. */
@Injectable({ providedIn: 'root' })
export class FrameControls {
  /** The title bar shows the back button in place of the menu button. */
  readonly showBackButton = signal(false);
  /** The side menu can be dragged open. */
  readonly menuDraggable = signal(false);
  /** What the device's back button does in place of its usual work. The screen that sets it clears it when it is left. */
  readonly backAction = signal<(() => void) | null>(null);
}

/** Called by the frame each time that one of its screens has entered. */
@Injectable({ providedIn: 'root' })
export class AfterEnter {
  private readonly controls = inject(FrameControls);
  private readonly states = inject(StateService);

  getSideMenuConfig(): void {
    const root = (this.states.current as ScreenState).root === true;
    this.controls.showBackButton.set(!root);
    this.controls.menuDraggable.set(root);
  }
}
