import type { ScreenState } from '../../../core/navigation/screen-state';

export const checkoutStates: ScreenState[] = [
  {
    name: 'tab.cashierShifts',
    url: '/cashManagement/cashierShifts',
    title: 'Team Member Checkout',
    root: true,
    keep: false,
    screen: () => import('./cashier-management.ctrl').then((m) => m.CashierManagementCtrl),
  },
];
