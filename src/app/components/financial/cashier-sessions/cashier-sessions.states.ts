import type { ScreenState } from '../../../core/navigation/screen-state';

export const cashierSessionStates: ScreenState[] = [
  {
    name: 'tab.cashierSessionManagement',
    url: '/cashManagement/cashierSessionManagement',
    title: 'Cashier Sessions',
    root: true,
    keep: false,
    screen: () =>
      import('./cashier-session-management.ctrl').then((m) => m.CashierSessionManagementCtrl),
  },
  {
    name: 'tab.cashierSessionStart',
    url: '/cashManagement/cashierSessionStart/:personId',
    title: 'Start Cashier Session',
    keep: false,
    screen: () => import('./cashier-session-start.ctrl').then((m) => m.CashierSessionStartCtrl),
  },
  {
    name: 'tab.cashierSessionEnd',
    url: '/cashManagement/cashierSessionEnd/:sessionId',
    title: 'End Cashier Session',
    keep: false,
    screen: () => import('./cashier-session-end.ctrl').then((m) => m.CashierSessionEndCtrl),
  },
];
