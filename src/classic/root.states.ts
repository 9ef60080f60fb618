import { absentPage, type ScreenState } from '../app/core/navigation/screen-state';
import { bankingStates } from './finance/banking/banking.states';
import { cashSheetStates } from './finance/cash-sheets/cash-sheets.states';
import { invoiceStates } from './finance/invoices/invoices.states';
import { metricsStates } from './finance/metrics/metrics.states';
import { earlierRosterStates } from './roster/roster.states';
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
  {
    name: 'staffportal',
    url: '/staffportal',
    abstract: true,
    screen: () => import('./staff-portal/staff-portal').then((m) => m.StaffPortal),
  },
  ...['profile', 'banking', 'emergency', 'courses', 'training'].map(portalScreen('staff-profile')),
  { ...portalScreen('staff-profile')('requests'), url: '/requests/:id' },
  ...[
    'calendar',
    'vacation',
    'schedule',
    'weekView',
    'schedule-day',
    'schedule-swap',
    'schedule-release',
  ].map(portalScreen('staff-schedule')),
  portalScreen('staff-dashboard')('dashboard'),
  { name: 'staffportal.messages', url: '/messages' },
  { name: 'staffportal.viewMessage', url: '/messages/:messageId' },
  { name: 'staffportal.masterDetail', url: '/masterDetail' },
  { name: 'staffportal.masterDetail.messages', url: '/messages' },
  // The launch pad fills an area that the portal's frame lacks: only the tab bar shows.
  { name: 'staffportal.home', url: '/staffhome' },
];

function portalScreen(area: string): (page: string) => ScreenState {
  return (page) => ({ name: `staffportal.${page}`, url: `/${page}`, area, screen: absentPage });
}
