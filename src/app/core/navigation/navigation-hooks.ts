import { inject, Injectable } from '@angular/core';
import type { Transition } from '@uirouter/core';
import { FirebaseAnalyticsService } from '../device/firebase-analytics.service';
import { PushNotificationsService } from '../device/push-notifications.service';
import type { ScreenState } from './screen-state';

/** Whoever stands before one of these has yet to show who they are: a message must not open past it. */
const ASKS_TO_SIGN_IN = new Set([
  'signin',
  'enterPIN',
  'createPIN',
  'confirmPIN',
  'pinEntry',
  'pinEntryOverride',
]);

/** What runs around every change of state. */
@Injectable({ providedIn: 'root' })
export class NavigationHooks {
  private readonly push = inject(PushNotificationsService);
  private readonly analytics = inject(FirebaseAnalyticsService);

  beforeChange(transition: Transition): void {
    this.push.init();
    this.analytics.init();
    this.push.setAuthenticationRequired(ASKS_TO_SIGN_IN.has(transition.to().name ?? ''));
  }

  afterChange(transition: Transition): void {
    const state = transition.to() as ScreenState;
    this.analytics.setViewName(state.title || state.name);
  }
}
