/*
 * Declares the state behind `/setup`, whose component is loaded through a dynamic import.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const setupHomeStates: ScreenState[] = [
  {
    name: 'tab.setup',
    url: '/setup',
    title: 'Settings - Setup',
    keep: false,
    screen: () => import('./setup.ctrl').then((m) => m.SetupCtrl),
  },
];
