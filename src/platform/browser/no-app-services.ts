/*
 * Fills the places of push messages and usage analytics in a browser: both report themselves as
 * not present, and their calls do nothing, except that `token` rejects.
 */
import type { PushMessages, UsageAnalytics } from '../ports';

/** A page gets no push messages. */
export const noPushMessages: PushMessages = {
  present: false,
  askPermission: async () => undefined,
  token: () => Promise.reject(new Error('A browser has no push service')),
  onNewToken: () => undefined,
  onMessage: () => undefined,
};

export const noAnalytics: UsageAnalytics = {
  present: false,
  startCollecting: () => undefined,
  setScreen: () => undefined,
  setUserId: () => undefined,
  setUserProperty: () => undefined,
  logEvent: () => undefined,
};
