import { inject, Injectable } from '@angular/core';
import { DeviceFacts } from '../../../platform/ports';

/** The locale in which people read dates: the device's, such as "en_gb", or null when it tells none. */
@Injectable({ providedIn: 'root' })
export class AppLocale {
  private locale = inject(DeviceFacts).localeName?.toLowerCase() ?? null;

  getLocale(): string | null {
    return this.locale;
  }

  setLocale(locale: string): void {
    this.locale = locale;
  }
}
