import { effect, inject, untracked } from '@angular/core';
import { OutletDay } from '../outlet-day';

/** Loads what a screen shows: now, and again whenever it turns to another day. Call it where `inject` works. */
export function forEachDay(load: () => void): void {
  const day = inject(OutletDay);
  effect(() => {
    if (day.companyId() && day.date()) untracked(load);
  });
}
