import type { ScreenState } from '../../../core/navigation/screen-state';

export const inventoryHomeStates: ScreenState[] = [
  {
    name: 'tab.inventoryHome',
    url: '/inventoryHome',
    title: 'Inventory Dashboard',
    root: true,
    keep: false,
    screen: () => import('./inventory.ctrl').then((m) => m.InventoryCtrl),
  },
];
