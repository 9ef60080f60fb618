import type { ScreenState } from '../../../core/navigation/screen-state';

/** The editor comes first: the list would take its address for that of an outlet. */
export const wasteAdjustmentStates: ScreenState[] = [
  {
    name: 'tab.wasteAdjustmentsEdit',
    url: '/inventory/waste/adjustment/edit?currentCompanyId&partnerCompanyId&transactionId',
    keep: false,
    params: { selectedWasteType: null },
    screen: () =>
      import('./edit/waste-adjustment-edit.ctrl').then((m) => m.WasteAdjustmentEditCtrl),
  },
  {
    name: 'tab.wasteAdjustments',
    url: '/inventory/waste/adjustment/:companyId?',
    root: true,
    keep: false,
    // The menu names no outlet, and the address must lead back here without one. The list changes it itself.
    params: { companyId: { squash: true, dynamic: true } },
    screen: () => import('./list/waste-adjustment.ctrl').then((m) => m.WasteAdjustmentCtrl),
  },
];
