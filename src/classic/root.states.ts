import { absentPage, type ScreenState } from '../app/core/navigation/screen-state';
import { bankingStates } from './finance/banking/banking.states';
import { cashSheetStates } from './finance/cash-sheets/cash-sheets.states';
import { invoiceStates } from './finance/invoices/invoices.states';
import { metricsStates } from './finance/metrics/metrics.states';
import { earlierRosterStates } from './roster/roster.states';
import { staffPortalStates } from './staff-portal/staff-portal.states';
import { earlierWasteStates } from './waste/waste.states';

/**
 * Earlier screens whose addresses stay taken. They come after every feature's screens, so
 * `tab.viewmessage` claims just those addresses of the frame that nothing else does.
 * The frame has none of the areas that most of them filled, and so shows nothing for them.
 */
export const rootStates: ScreenState[] = [
  ...earlierRosterStates,
  ...earlierWasteStates,
  ...bankingStates,
  ...invoiceStates,
  ...metricsStates,
  ...cashSheetStates,
  { name: 'forgotpassword', url: '/forgot-password', screen: absentPage },
  { name: 'tab.sales-wages', url: '/sales-wages' },
  { name: 'tab.customer-statements', url: '/customer-statements' },
  { name: 'tab.supplier-statements', url: '/supplier-statements' },
  { name: 'tab.expenses', url: '/expenses' },
  { name: 'tab.objectattachments', url: '/attachments/:objectType/:objectId' },
  { name: 'tab.googlecharts', url: '/googlecharts' },
  { name: 'tab.workflow', url: '/workflow' },
  { name: 'tab.viewmessage', url: '/:item' },
  ...staffPortalStates,
];
