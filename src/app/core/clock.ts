import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../platform/ports';

/** The one source of "now" and of the locale; tests put a fixed one in its place. */
@Injectable({ providedIn: 'root' })
export class Clock {
  private readonly facts = inject(DeviceFacts);

  now(): number {
    return Date.now();
  }

  /** The local calendar day as "yyyy-MM-dd", moved by whole days when asked. */
  today(daysFromToday = 0): string {
    const now = new Date(this.now());
    return calendarDay(new Date(now.getFullYear(), now.getMonth(), now.getDate() + daysFromToday));
  }

  /** The device's locale in lower case with an underscore, such as "en_us"; empty when it tells none. */
  localeId(): string {
    return (this.facts.localeName ?? '').toLowerCase().replace('-', '_');
  }
}

/** "yyyy-MM-dd" of a date in local time. */
export function calendarDay(date: Date): string {
  const two = (n: number) => String(n).padStart(2, '0');
  return `${String(date.getFullYear()).padStart(4, '0')}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}
