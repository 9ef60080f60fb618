import type { ScreenState } from '../../app/core/navigation/screen-state';

export const grossProfitStates: ScreenState[] = [
  {
    name: 'tab.googlecharts',
    url: '/googlecharts',
    keep: false,
    // The frame has no such area, and so shows nothing.
    area: 'tab-home',
    screen: () => import('./inventory-dash.ctrl').then((m) => m.InventoryDashController),
  },
];
