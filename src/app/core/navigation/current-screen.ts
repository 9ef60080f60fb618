import { InjectionToken, type Signal } from '@angular/core';
import type { ScreenState } from './screen-state';

/** What a screen can know of its own place: `inject(CURRENT_SCREEN)` in its controller. */
export interface CurrentScreen {
  readonly state: ScreenState;
  /** The state's parameters, those outside the URL included. */
  readonly params: Readonly<Record<string, unknown>>;
  /** What the state's `load` has read. */
  readonly values?: unknown;
  /** False while the screen is kept but another one fills its area. */
  readonly shown: Signal<boolean>;
}

export const CURRENT_SCREEN = new InjectionToken<CurrentScreen>('current screen');
