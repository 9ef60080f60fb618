import type { ScreenState } from '../../../../core/navigation/screen-state';

export const ordersEditStates: ScreenState[] = [
  {
    name: 'tab.editOrder',
    // `viewOrder` and the service's id, `addOrder` and the supplier's, `viewInProgressOrder` and the copy's
    url: '/orders/:orderState/:id',
    title: 'Edit Order',
    keep: false,
    params: {
      // A new order, or one that is changed, gets the address of its copy, which must not build the screen anew.
      orderState: { dynamic: true },
      id: { dynamic: true },
      originatingTransactionId: null,
    },
    screen: () => import('./orders-edit.ctrl').then((m) => m.OrdersEditCtrl),
  },
];
