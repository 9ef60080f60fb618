/*
 * Declares the two commissary screens, the first of them marked as root; each is imported only
 * when its `screen` function is called.
 */
import type { ScreenState } from '../../../core/navigation/screen-state';

export const commissaryManagementStates: ScreenState[] = [
  {
    name: 'tab.commissaryManagement',
    url: '/commissaryManagement',
    root: true,
    keep: false,
    screen: () => import('./commissary-mgmt.ctrl').then((m) => m.CommissaryMgmtCtrl),
  },
  {
    name: 'tab.salesOrders',
    url: '/salesOrders',
    keep: false,
    screen: () => import('./sales-orders.ctrl').then((m) => m.SalesOrdersCtrl),
  },
];
