/*
 * Declares the address of the older printer screen, whose code is loaded only when `screen` runs.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const olderPrinterChooserStates: ScreenState[] = [
  {
    name: 'tab.plenk_printer',
    url: '/production/plenk-printer',
    root: true,
    keep: false,
    screen: () => import('./older-printer-chooser.ctrl').then((m) => m.PlenkPrinterController),
  },
];
