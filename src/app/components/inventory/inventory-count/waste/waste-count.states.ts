/*
 * Registers the choice of an outlet and the waste counts as two tab screens, importing each
 * controller only when its screen function is called.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const wasteCountStates: ScreenState[] = [
  {
    name: 'tab.wasteOutlet',
    url: '/wasteOutlet',
    root: true,
    screen: () => import('./waste-outlet.ctrl').then((m) => m.WasteOutletCtrl),
  },
  {
    name: 'tab.wasteCount',
    url: '/wasteCount',
    root: true,
    keep: false,
    screen: () => import('./waste-count.ctrl').then((m) => m.WasteCountCtrl),
  },
];
