/*
 * Shows bank accounts with their statements, matches payments to open invoices and takes in
 * expenses. Access always hangs on a managed outlet: a transaction leads to its account, the
 * account to its company, and `managedOutlet` checks that one. Matching changes two things
 * together, marking the payment and removing its invoices from `banking.openInvoices`. Expenses
 * are only added to their own list and touch neither balances nor invoices.
 */
import type {
  BankAccount,
  BankStatement,
  BankTransaction,
} from '../../../src/common/banking/banking-records';
import type { Banking } from '../../sample/banking';
import { Refusal, type Call, type Service } from '../../service';
import { knownId } from '../staff/sent-values';
import { managedOutlet } from '../staff-access';

/** Bank accounts, and what their payments were for. */
export function bankingRoutes(service: Service): void {
  const base = 'FinancialServiceManager';

  service.get(`${base}/banking/accounts`, (call): BankAccount[] => {
    const outlet = managedOutlet(call, call.query('companyId'));
    return call.world.banking.accounts
      .filter(({ companyId }) => companyId === outlet.id)
      .map(({ id, name, accountNumber, balance }) => ({ id, name, accountNumber, balance }));
  });

  service.get(`${base}/banking/account/statement`, (call): BankStatement => {
    // `accountOf` refuses before any transaction is read. The statement tells whether a payment is
    // matched, but the details of the match come only with the single transaction.
    const { id, name, balance } = accountOf(call, call.query('bankAccountId'));
    const own = call.world.banking.transactions.filter(({ accountId }) => accountId === id);
    return {
      bankAccountName: name,
      statementBalance: balance,
      bankTransactions: own.map((transaction) => ({
        id: transaction.id,
        bankTransactionDetails: transaction.bankTransactionDetails,
        amount: transaction.amount,
        bankTransactionDate: transaction.bankTransactionDate,
        matched: transaction.matched,
      })),
    };
  });

  service.get(`${base}/banking/account/transaction`, (call): BankTransaction =>
    transactionOf(call, call.query('transactionId')),
  );

  // All checks come before the first change, so a refused match leaves the payment and the
  // invoices as they were.
  service.post(`${base}/banking/account/matchpayment`, (call) => {
    const payment = transactionOf(call, call.id('paymentId'));
    const { banking } = call.world;
    // The payment has no company of its own; its account tells which outlet's invoices may be
    // matched.
    const { companyId } = accountOf(call, payment.accountId);
    const ids: unknown = call.body['transactionId'];
    if (!Array.isArray(ids)) throw new Refusal(400, 'Which invoices?');
    const invoices = ids.map((id) => {
      const invoice = banking.openInvoices.find((its) => its.id === id);
      // An unknown id gives undefined, which differs from the company too, so one test covers both
      // a missing invoice and one of another outlet.
      if (invoice?.companyId !== companyId) throw new Refusal(400, 'There is no such invoice.');
      return invoice;
    });
    if (payment.matched) throw new Refusal(409, 'The payment is matched already.');
    const paid = invoices.reduce((sum, { netAmount }) => sum + netAmount, 0);
    // Allows a difference of one penny, with a little room for floating point. Invoices of 60.00
    // and 39.99 match a payment of 100.00; a sum of 99.98 does not.
    if (Math.abs(paid - payment.amount!) > 0.0101) {
      throw new Refusal(400, 'The invoices come to another amount.');
    }
    // `includes` compares by identity, which works because the chosen invoices were taken from
    // this same list. Once removed, they cannot be found for another payment.
    banking.openInvoices = banking.openInvoices.filter((invoice) => !invoices.includes(invoice));
    // Changes the stored transaction in place, so the statement shows it as matched from now on.
    Object.assign(payment, {
      matched: true,
      matchedTransactionDetails: invoices.map(({ partnerName }) => partnerName).join(', '),
      matchedTransactionAccountNumber: '2100',
      matchedTransactionAccountName: 'Suppliers',
    });
  });

  service.get(`${base}/invoices/list`, (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    return call.world.banking.openInvoices.filter(({ companyId }) => companyId === outlet.id);
  });

  service.get(`${base}/generalledger/accounts`, (call) => {
    // Called only for its refusal; the ledger accounts are the same for all outlets, as are the
    // tax groups below.
    managedOutlet(call, call.query('companyId'));
    return call.world.banking.ledgerAccounts;
  });
  service.get(`${base}/tax/producttaxgroups`, (call) => {
    managedOutlet(call, call.query('companyId'));
    return call.world.banking.taxGroups;
  });

  // One that comes twice is stored twice.
  service.post(`${base}/expenses/expense`, (call) => {
    const { banking } = call.world;
    const { accountId, taxCodeId, details } = call.body;
    // The whole expense is built before it is stored, so a value that is refused leaves no trace.
    // Details, account and tax code may be missing and are then undefined.
    const expense = {
      userId: call.myself(call.id('userId')).id,
      companyId: managedOutlet(call, call.id('companyId')).id,
      details: details === undefined ? undefined : call.text('details'),
      accountId: knownId(accountId, banking.ledgerAccounts, 'account') ?? undefined,
      taxCodeId: knownId(taxCodeId, banking.taxGroups, 'tax group') ?? undefined,
    };
    banking.expenses.push(expense);
  });
}

function accountOf(call: Call, id: string): Banking['accounts'][number] {
  const account = call.world.banking.accounts.find((its) => its.id === id);
  if (!account) throw new Refusal(404, 'There is no such bank account.');
  managedOutlet(call, account.companyId);
  return account;
}

function transactionOf(call: Call, id: string): Banking['transactions'][number] {
  const transaction = call.world.banking.transactions.find((its) => its.id === id);
  if (!transaction) throw new Refusal(404, 'There is no such bank transaction.');
  // Called for its checks alone: whoever may not see the account may not see its transactions.
  accountOf(call, transaction.accountId);
  return transaction;
}
