import type { ScreenState } from '../app/core/navigation/screen-state';
import { attachmentStates } from './attachments/attachments.states';
import { accountStates } from './finance/accounts/accounts.states';
import { bankingStates } from './finance/banking/banking.states';
import { cashSheetStates } from './finance/cash-sheets/cash-sheets.states';
import { invoiceStates } from './finance/invoices/invoices.states';
import { metricsStates } from './finance/metrics/metrics.states';
import { grossProfitStates } from './gross-profit/gross-profit.states';
import { multiUserStates } from './multi-user/multi-user.states';
import { earlierRosterStates } from './roster/roster.states';
import { sampleStates } from './samples/sample.states';
import { staffPortalStates } from './staff-portal/staff-portal.states';
import { earlierWasteStates } from './waste/waste.states';
import { workflowStates } from './workflow/workflow.states';

/**
 * Earlier screens whose addresses stay taken. They come after every feature's screens, so
 * `tab.viewmessage` claims just those addresses of the frame that nothing else does.
 * The frame lacks the areas that many of them fill: for those it goes on showing the screen before.
 */
export const rootStates: ScreenState[] = [
  ...earlierRosterStates,
  ...earlierWasteStates,
  ...accountStates,
  ...bankingStates,
  ...invoiceStates,
  ...metricsStates,
  ...cashSheetStates,
  ...sampleStates,
  ...grossProfitStates,
  ...multiUserStates,
  {
    name: 'forgotpassword',
    url: '/forgot-password',
    keep: false,
    screen: () => import('./leftover-pages/forgot-password').then((m) => m.ForgotPassword),
  },
  {
    name: 'tab.sales-wages',
    url: '/sales-wages',
    area: 'tab-hrm-dashboard',
    screen: () => import('./leftover-pages/sales-wages').then((m) => m.SalesWages),
  },
  {
    name: 'tab.expenses',
    url: '/expenses',
    area: 'tab-financial',
    screen: () => import('./leftover-pages/products.ctrl').then((m) => m.ProductsController),
  },
  ...attachmentStates,
  ...workflowStates,
  {
    name: 'tab.viewmessage',
    url: '/:item',
    area: 'tab-inbox',
    screen: () => import('./leftover-pages/view-message').then((m) => m.ViewMessage),
  },
  ...staffPortalStates,
];
