/*
 * Registers the live stock search, the latest results and the overview of one result, each with
 * its controller imported on demand. The overview takes the id of its result from the url, and the
 * results screen supplies it when a row is chosen.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const inventoryLiveStates: ScreenState[] = [
  {
    name: 'tab.liveInventory',
    url: '/live-inventory',
    title: 'Live Inventory Search',
    root: true,
    keep: false,
    screen: () => import('./inventory-live.ctrl').then((m) => m.InventoryLiveController),
  },
  {
    name: 'tab.latest',
    url: '/latest-results',
    title: 'Latest Results',
    keep: false,
    screen: () => import('./inventory-summary.ctrl').then((m) => m.InventorySummaryCtrl),
  },
  {
    name: 'tab.inventory-result-overview',
    url: '/inventory-result-overview/:id',
    title: 'Overview',
    keep: false,
    screen: () => import('./inventory-overview.ctrl').then((m) => m.InventoryOverviewCtrl),
  },
];
