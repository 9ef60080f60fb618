import { InjectionToken, type Type } from '@angular/core';
import type { ScreenState } from './screen-state';

/** The screen of a start without an address. It shows before the navigation exists, and has no areas. */
export interface FirstScreen {
  state: ScreenState;
  component: Type<unknown>;
}

/** Undefined when the start's address names another screen. */
export const FIRST_SCREEN = new InjectionToken<FirstScreen | undefined>('first screen');
