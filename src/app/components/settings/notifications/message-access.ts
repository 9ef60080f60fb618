import type { ScreenState } from '../../../core/navigation/screen-state';
import { KioskMode } from '../../../core/session/kiosk-mode';

/** With these options the inbox opens one of its messages: it is one of whoever is there. */
export const FROM_INBOX = { custom: { isFromInbox: true } };

/**
 * The browser's history can name a message of the person before, and on a shared tablet so can a push message or an
 * address. The inbox opens in its place, and shows whoever is there their own.
 */
export const onlyOwnMessages: ScreenState['redirectTo'] = async (transition) => {
  const { custom, source } = transition.options();
  if ((custom as Partial<typeof FROM_INBOX.custom>)?.isFromInbox) return undefined;
  const isFromHistory = source === 'url' && !!transition.from().name;
  const kioskMode = transition.injector().get<KioskMode>(KioskMode);
  if (!isFromHistory && (await kioskMode.isOwnPhoneOf())) return undefined;
  // An inbox that is open already does not list yet what has just come.
  return transition.router.stateService.target('tab.inbox', {}, { reload: 'tab.inbox' });
};
