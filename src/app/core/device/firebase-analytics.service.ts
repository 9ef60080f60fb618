import { Injectable } from '@angular/core';

/** Usage analytics. */
@Injectable({ providedIn: 'root' })
export class FirebaseAnalyticsService {
  init(): void {}
  setViewName(_name: string): void {}
}
