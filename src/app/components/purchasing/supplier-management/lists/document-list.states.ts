/*
 * Builds the states of the document lists, which share one controller, loaded on demand, and
 * differ in their address, title and the action parameters they pass to it.
 */
import type { ScreenState } from '../../../../core/navigation/screen-state';

export const documentListStates: ScreenState[] = [
  listState('tab.delivery', '/delivery', 'Deliveries', 'delivery', '15'),
  listState('tab.invoice', '/invoice', 'Invoices', 'invoice', '11'),
  listState('tab.returns', '/returns', 'Returns', 'returns', '24'),
  listState('tab.creditNotes', '/credit-notes', 'Credit Notes', 'creditNotes', '18'),
  listState('tab.transfer', '/transfers', 'Transfers', 'transfer', 'transfer'),
];

/**
 * Used above its declaration, which works because function declarations are hoisted. An arrow
 * function in a const would fail on load.
 */
function listState(
  name: string,
  url: string,
  documents: string,
  actionType: string,
  actionId: string,
): ScreenState {
  return {
    name,
    url,
    title: `Supplier Management - ${documents}`,
    keep: false,
    params: { actionType, actionId },
    screen: () => import('./documents.ctrl').then((m) => m.InventorySupplierMgmtListCtrl),
  };
}
