/*
 * Declares the state of the inventory report, whose controller is imported only when its screen
 * function is called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const inventoryReportStates: ScreenState[] = [
  {
    name: 'tab.inventoryReport',
    url: '/inventoryReport',
    title: 'Inventory Reports',
    keep: false,
    screen: () => import('./inventory-report.ctrl').then((m) => m.InventoryReportCtrl),
  },
];
