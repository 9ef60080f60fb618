import { InjectionToken } from '@angular/core';
import type { Popup } from './dialogs';

/** The popup that a component is shown in: `inject(POPUP).close()`. */
export const POPUP = new InjectionToken<Popup>('popup');
