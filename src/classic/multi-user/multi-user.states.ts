/*
 * Declares the address of the multi-user set-up screen, whose code is imported on demand.
 */
import type { ScreenState } from '../../app/core/navigation/screen-state';

export const multiUserStates: ScreenState[] = [
  {
    name: 'tab.multiUser',
    url: '/multiUserSetup',
    title: 'Settings - Multi User Mode',
    keep: false,
    screen: () => import('./multi-user-setup.ctrl').then((m) => m.MultiUserSetupCtrl),
  },
];
