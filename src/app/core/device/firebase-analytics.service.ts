import { inject, Injectable } from '@angular/core';
import { DeviceFacts, UsageAnalytics } from '../../../platform/ports';

/** Usage analytics; without a service for them nothing happens. */
@Injectable({ providedIn: 'root' })
export class FirebaseAnalyticsService {
  private readonly facts = inject(DeviceFacts);
  private readonly analytics = inject(UsageAnalytics);
  private ready = false;

  init(): void {
    if (this.facts.hasDevice && this.analytics.present) this.ready = true;
  }

  setViewName(name: string): void {
    if (this.ready && name) this.analytics.setScreen(name);
  }

  setUserId(id: string): void {
    if (this.ready && id) this.analytics.setUserId(id);
  }

  setUserProperty(property: string, value: string): void {
    if (this.ready && property && value) this.analytics.setUserProperty(property, value);
  }

  logEvent(itemId: string, eventName?: string, contentType?: string): void {
    if (!this.ready) return;
    this.analytics.logEvent(eventName || 'select_content', {
      content_type: contentType || 'page_view',
      item_id: itemId,
    });
  }
}
