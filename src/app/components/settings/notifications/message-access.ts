import type { ScreenState } from '../../../core/navigation/screen-state';
import { KioskMode } from '../../../core/session/kiosk-mode';

/** With these options the inbox opens one of its messages: it is one of whoever is there. */
export const FROM_INBOX = { custom: { isFromInbox: true } };

/**
 * On a shared tablet a push message, an address or the browser's history can name a message of the person before. The
 * inbox opens in its place, and shows whoever is there their own.
 */
export const onlyOwnMessages: ScreenState['redirectTo'] = async (transition) => {
  const { custom } = transition.options() as { custom?: Partial<typeof FROM_INBOX.custom> };
  if (custom?.isFromInbox) return undefined;
  const kioskMode = transition.injector().get<KioskMode>(KioskMode);
  if (await kioskMode.isOwnPhoneOf()) return undefined;
  // An inbox that is open already does not list yet what has just come.
  return transition.router.stateService.target('tab.inbox', {}, { reload: 'tab.inbox' });
};
