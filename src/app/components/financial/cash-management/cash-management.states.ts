/*
 * Lists the states of cash management as a chain. The first screen needs no parameters, while the
 * two after it take `config` along and lead back to the first without it. Their classes are
 * imported dynamically, through functions.
 */
import { absentPage, type ScreenState } from '../../../core/navigation/screen-state';
import { beginsAt } from '../begins-at';

/**
 * Looks at `config` alone: a missing `session` or `action` does not lead back.
 */
const redirectTo = beginsAt('tab.cashMngmtAuth');

export const cashManagementStates: ScreenState[] = [
  {
    name: 'tab.cashMngmtAuth',
    url: '/financial/cashManagement',
    title: 'Cash Management',
    root: true,
    keep: false,
    screen: () => import('./cash-mngmt.ctrl').then((m) => m.CashMngmtCtrl),
  },
  {
    name: 'tab.cashMngmtActions',
    url: '/financial/cashManagement/actions',
    title: 'Cash Management Actions',
    keep: false,
    params: { config: null, session: null },
    redirectTo,
    screen: () => import('./cash-mngmt-action.ctrl').then((m) => m.CashMngmtActionCtrl),
  },
  {
    name: 'tab.cashMngmtBalanceCheck',
    url: '/financial/cashManagement/balanceCheck',
    title: 'Cash Balance Check',
    keep: false,
    params: { config: null, action: null, session: null },
    redirectTo,
    screen: () => import('./cash-mngmt-balance-check.ctrl').then((m) => m.CashMngmtBalanceCheck),
  },
  {
    name: 'tab.cashMngmtSummary',
    url: '/financial/cashManagement/summary',
    screen: absentPage,
  },
];
