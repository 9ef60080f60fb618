import { InjectionToken } from '@angular/core';
import type { PopupAround } from './dialogs';

/** The popup that a component is shown in: `inject(POPUP).close()`. */
export const POPUP = new InjectionToken<PopupAround>('popup');
