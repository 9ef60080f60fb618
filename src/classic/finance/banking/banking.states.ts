/*
 * Tells the router which address opens which banking screen; a screen's code is imported only when
 * its function is called. The addresses carry the ids, and for a match also the balance, so that
 * those screens can be built from the address alone.
 */
import type { ScreenState } from '../../../app/core/navigation/screen-state';

/** Bank accounts: what was paid, which invoices that settles, and expenses. */
export const bankingStates: ScreenState[] = [
  {
    name: 'tab.account-details',
    url: '/account-details/:id',
    keep: false,
    screen: () => import('./bank-statement.ctrl').then((m) => m.BankStatementController),
  },
  {
    name: 'tab.transaction-detail',
    url: '/transaction-detail/:id',
    keep: false,
    screen: () => import('./transaction.ctrl').then((m) => m.TransactionController),
  },
  {
    name: 'tab.payment-match',
    url: '/payment-match/:id/:balance',
    keep: false,
    screen: () => import('./payment-match.ctrl').then((m) => m.PaymentMatchController),
  },
  {
    name: 'tab.createExpense',
    url: '/createExpense',
    screen: () => import('./create-expense.ctrl').then((m) => m.CreateExpenseController),
  },
];
