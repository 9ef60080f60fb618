/*
 * Describes the list of counts as a root screen whose controller loads through a dynamic import.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const countListStates: ScreenState[] = [
  {
    name: 'tab.inventoryCount',
    url: '/inventoryCount',
    title: 'Inventory Counts',
    root: true,
    keep: false,
    screen: () => import('./inventory-count.ctrl').then((m) => m.InventoryCountCtrl),
  },
];
