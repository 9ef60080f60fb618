import type { ScreenState } from '../../../../core/navigation/screen-state';

export const orderListStates: ScreenState[] = [
  {
    name: 'tab.orders',
    url: '/orders',
    title: 'Orders',
    keep: false,
    screen: () => import('./orders.ctrl').then((m) => m.OrdersCtrl),
  },
];
