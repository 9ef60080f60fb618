import type { ScreenState } from '../../../core/navigation/screen-state';

/** The tools of the device itself, and whom to ask for help. */
export const settingsMenuStates: ScreenState[] = [
  {
    name: 'tab.menu',
    url: '/menu',
    title: 'Settings',
    root: true,
    keep: false,
    screen: () => import('./back-menu.ctrl').then((m) => m.BackMenuController),
  },
  {
    name: 'tab.support',
    url: '/support',
    title: 'Help & Support',
    keep: false,
    screen: () => import('./support.ctrl').then((m) => m.SupportController),
  },
];
