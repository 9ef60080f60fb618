/*
 * Declares the inbox and message detail screens for navigation; their modules are imported when
 * `screen` is called, and the detail state also passes `onlyOwnMessages` as its redirect.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';
import { onlyOwnMessages } from './message-access';

export const notificationStates: ScreenState[] = [
  {
    name: 'tab.inbox',
    url: '/inbox',
    root: true,
    title: 'Notifications',
    keep: false,
    screen: () => import('./inbox.ctrl').then((m) => m.InboxCtrl),
  },
  {
    name: 'tab.message',
    url: '/message/:id',
    title: 'Message details',
    keep: false,
    redirectTo: onlyOwnMessages,
    screen: () => import('./message-detail.ctrl').then((m) => m.MessageDetailCtrl),
  },
];
