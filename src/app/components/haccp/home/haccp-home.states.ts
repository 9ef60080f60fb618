/*
 * Makes the food safety start screen reachable at '/haccpHome' and imports its component on
 * demand.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const haccpHomeStates: ScreenState[] = [
  {
    name: 'tab.haccpHome',
    url: '/haccpHome',
    root: true,
    keep: false,
    screen: () => import('./haccp.ctrl').then((m) => m.HACCPCtrl),
  },
];
