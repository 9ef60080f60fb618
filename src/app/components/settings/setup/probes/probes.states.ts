/*
 * Registers one screen state, whose component is fetched by dynamic import when screen() is
 * called.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const probeSetupStates: ScreenState[] = [
  {
    name: 'tab.probes',
    url: '/setup/probes',
    title: 'Settings - Setup - Probes',
    keep: false,
    screen: () => import('./probes.ctrl').then((m) => m.ProbesCtrl),
  },
];
