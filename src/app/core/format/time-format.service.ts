import { inject, Injectable } from '@angular/core';
import { Clock } from '../clock';

/** Chooses between the two forms of a time that the server sends side by side. */
@Injectable({ providedIn: 'root' })
export class TimeFormat {
  readonly localeId = inject(Clock).localeId();

  choose<T>(time24: T, time12: T): T {
    return this.localeId === 'en_us' ? time12 : time24;
  }
}
