import type { ScreenState } from '../../../core/navigation/screen-state';

export const inventoryOutletStates: ScreenState[] = [
  {
    name: 'tab.inventoryOutlet',
    url: '/inventoryOutlet',
    title: 'Select Outlet',
    keep: false,
    screen: () => import('./inventory-outlet.ctrl').then((m) => m.InventoryOutletCtrl),
  },
];
