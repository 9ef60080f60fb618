/*
 * Declares the editor's state, whose controller module is fetched by a dynamic import once
 * `screen` is called. Each entry of `params` gives the value that holds when a caller leaves it
 * out, so the flags start as false.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const supplierMgmtEditStates: ScreenState[] = [
  {
    name: 'tab.supplierMgmtActionEdit',
    url: '/supplierManagement/edit',
    title: 'Supplier Management - Transaction Edit',
    keep: false,
    params: {
      // The draft's `localId` with `isInprogress`, else the service's id
      itemId: null,
      actionType: null,
      // The type of transaction
      actionId: null,
      supplierId: null,
      masterCompanyId: null,
      isNewTransaction: false,
      isInprogress: false,
      originatingTransactionId: false,
      processedTransaction: false,
      isSent: false,
    },
    screen: () => import('./supplier-mgmt-edit.ctrl').then((m) => m.InventorySupplierMgmtEditCtrl),
  },
];
