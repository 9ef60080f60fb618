import type { ScreenState } from '../../../app/core/navigation/screen-state';

/** What an outlet has in the bank, what it owes and what it is owed. Only links of the service lead here. */
export const accountStates: ScreenState[] = [
  {
    name: 'tab.account-outlets',
    url: '/account-outlets',
    title: 'Accounts Outlets',
    root: true,
    keep: false,
    screen: () => import('./account-outlets.ctrl').then((m) => m.AccountOutletsCtrl),
  },
  {
    name: 'tab.account-dash',
    url: '/account-dash/:id',
    title: 'Accounts Dashboard',
    keep: false,
    screen: () => import('./account-dash.ctrl').then((m) => m.AccountDashCtrl),
  },
  statements('tab.customer-statements', '/customer-statements', 'ACCOUNTS_RECEIVABLE'),
  statements('tab.supplier-statements', '/supplier-statements', 'ACCOUNTS_PAYABLE'),
];

/** The frame has no such area, and so shows nothing for them. */
function statements(name: string, url: string, type: string): ScreenState {
  return {
    name,
    url,
    keep: false,
    params: { type },
    area: 'tab-financial',
    screen: () => import('./statements.ctrl').then((m) => m.StatementsCtrl),
  };
}
