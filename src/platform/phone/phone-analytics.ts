import { registerPlugin } from '@capacitor/core';
import type { FirebaseAnalyticsPlugin } from '@capacitor-firebase/analytics';
import type { UsageAnalytics } from '../ports';

/** The plugin's own entry would bring in a library that only browsers need. */
const plugin = registerPlugin<FirebaseAnalyticsPlugin>('FirebaseAnalytics');

export const phoneAnalytics: UsageAnalytics = {
  present: true,
  startCollecting: () => attempt(plugin.setEnabled({ enabled: true })),
  setScreen: (screenName) => attempt(plugin.setCurrentScreen({ screenName })),
  setUserId: (userId) => attempt(plugin.setUserId({ userId })),
  setUserProperty: (key, value) => attempt(plugin.setUserProperty({ key, value })),
  logEvent: (name, params) => attempt(plugin.logEvent({ name, params })),
};

function attempt(call: Promise<void>): void {
  call.catch((error: unknown) => console.warn('Analytics:', error));
}
