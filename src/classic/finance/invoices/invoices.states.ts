/*
 * Ties the addresses of the invoice screens to their components, which are imported when first
 * needed. The screens read the parameters by the names in the urls, and navigation uses the state
 * names, so neither can change alone.
 */
import type { ScreenState } from '../../../app/core/navigation/screen-state';

/** What an outlet owes and is owed. */
export const invoiceStates: ScreenState[] = [
  {
    name: 'tab.invoices',
    url: '/invoices/:type/:status/:partnerId',
    screen: () => import('./invoice.ctrl').then((m) => m.InvoiceCtrl),
  },
  {
    name: 'tab.invoice-detail',
    url: '/invoice-detail/:transactionId',
    screen: () => import('./invoice-detail.ctrl').then((m) => m.InvoiceDetailCtrl),
  },
  {
    name: 'tab.addInvoice',
    url: '/addInvoice',
    keep: false,
    screen: () => import('./add-invoice.ctrl').then((m) => m.AddInvoiceCtrl),
  },
];
