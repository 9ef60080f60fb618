/*
 * Declares the route of the dispatch screen, whose code is imported only when the screen is asked
 * for.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const orderDispatchStates: ScreenState[] = [
  {
    name: 'tab.orderDispatch',
    url: '/orderDispatch/:id',
    title: 'Order Dispatch',
    keep: false,
    screen: () => import('./dispatch-sales-order.ctrl').then((m) => m.DispatchSalesOrderCtrl),
  },
];
