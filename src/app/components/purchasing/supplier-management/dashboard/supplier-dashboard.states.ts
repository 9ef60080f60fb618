/*
 * Declares the dashboard as a root state at `/supplierManagement`, whose component is imported
 * only when `screen` is called.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const supplierDashboardStates: ScreenState[] = [
  {
    name: 'tab.supplierMgmtActions',
    url: '/supplierManagement',
    title: 'Supplier Management Dashboard',
    root: true,
    keep: false,
    screen: () => import('./supplier-mgmt.ctrl').then((m) => m.InventorySupplierMgmtCtrl),
  },
];
