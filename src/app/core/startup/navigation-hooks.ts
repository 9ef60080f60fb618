import { inject, Injectable } from '@angular/core';
import type { Transition, TransitionService } from '@uirouter/core';
import { FirebaseAnalyticsService } from '../device/firebase-analytics.service';
import { PushNotificationsService } from '../device/push-notifications.service';
import { isForEverybody } from '../navigation/screen-at';
import type { ScreenState } from '../navigation/screen-state';

const ASKS_FOR_PIN = new Set([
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

  /** Call it before the first screen opens. */
  watch(transitions: TransitionService): void {
    transitions.onStart({}, (transition) => this.beforeChange(transition));
    transitions.onSuccess({}, (transition) => this.afterChange(transition));
  }

  beforeChange(transition: Transition): void {
    this.push.init();
    this.analytics.init();
    this.push.setAuthenticationRequired(asksWhoIsThere(transition.to().name ?? ''));
  }

  private afterChange(transition: Transition): void {
    const state = transition.to() as ScreenState;
    this.analytics.setViewName(state.title || state.name);
  }
}

/** Whoever stands there has yet to show who they are: a message must not open past it. */
function asksWhoIsThere(screen: string): boolean {
  return ASKS_FOR_PIN.has(screen) || (isForEverybody(screen) && screen !== 'oops');
}
