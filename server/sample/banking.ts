/*
 * Builds the banking data that the sample server starts with, for one outlet in each of two
 * corporates. Both outlets get the same entries and open invoices under ids of their own, while
 * ledger accounts and tax groups are shared. Some invoices are chosen to add up to unmatched
 * payments, so that matching can be tried.
 */
import type { Dayjs } from 'dayjs';
import type {
  BankAccount,
  BankTransaction,
  Expense,
  LedgerAccount,
  OpenInvoice,
  TaxGroup,
} from '../../src/common/banking/banking-records';
import { HARBOUR, PRAIRIE } from './corporates';

export interface Banking {
  accounts: (BankAccount & { companyId: string })[];
  /**
   * Each transaction belongs to an outlet only through its account.
   */
  transactions: (BankTransaction & { accountId: string })[];
  /** Those that a payment has paid are gone. */
  openInvoices: (OpenInvoice & { companyId: string })[];
  ledgerAccounts: readonly LedgerAccount[];
  taxGroups: readonly TaxGroup[];
  /** As they were sent. */
  expenses: Expense[];
}

/**
 * Amounts are positive in both directions; the type tells whether money came or went.
 */
type Entry = [type: string, details: string, amount: number, day: number, matched?: string];

/** Days are counted from today; what is matched names the account that it was booked to. */
const entries: Entry[] = [
  ['PAYMENT', 'Corner Stationers, split order', 0.3, -1],
  ['PAYMENT', 'Northgate Fish Market', 412.6, -2, 'Purchases: Food'],
  ['RECEIPT', 'Harbour Festival Committee', 1250, -4],
  ['PAYMENT', 'Tidewater Linen', 100, -9],
  ['TRANSFER', 'To the savings account', 2000, -12],
  ['RECEIPT', 'Card takings', 3184.25, -33, 'Sales'],
  ['PAYMENT', 'Rent', 2400, -36, 'Rent'],
];

export function sampleBanking(now: Dayjs): Banking {
  // The place in this list, 0 or 1, picks the account's details and shifts the ids below.
  const outlets = [HARBOUR.quayside, PRAIRIE.downtown];
  const accounts = outlets.map((companyId, place) => ({
    id: String(89_001 + place),
    companyId,
    name: place ? 'Business Checking' : 'Business Current Account',
    accountNumber: place ? '4417 0028 91' : '31926817',
    balance: place ? 18_240.5 : 9312.44,
  }));
  // Ids run in blocks of a hundred: transactions of the first outlet start at 89101, those of the
  // second at 89201, and invoices at 89301 and 89401. A list of more than a hundred would run into
  // the next block. Invoices of 0.1 and 0.2 make up the payment of 0.3, and 60 and 40 the one of
  // 100, while 318.75 fits none.
  return {
    accounts,
    transactions: accounts.flatMap((account, place) =>
      entries.map(([bankTransactionType, bankTransactionDetails, amount, day, matched], index) => ({
        id: String(89_101 + place * 100 + index),
        accountId: account.id,
        bankTransactionType,
        bankTransactionDetails,
        amount,
        bankTransactionDate: now.add(day, 'day').format('YYYY-MM-DD'),
        // The service has not looked at transfers yet.
        ...(bankTransactionType !== 'TRANSFER' && { matched: matched !== undefined }),
        matchedTransactionDetails: matched ? bankTransactionDetails : null,
        matchedTransactionAccountNumber: matched ? String(4000 + index) : null,
        matchedTransactionAccountName: matched ?? null,
      })),
    ),
    openInvoices: outlets.flatMap((companyId, place) =>
      (
        [
          ['Corner Stationers', 0.1],
          ['Corner Stationers', 0.2],
          ['Tidewater Linen', 60],
          ['Tidewater Linen', 40],
          ['Coldstream Foods', 318.75],
        ] as const
      ).map(([partnerName, netAmount], index) => ({
        id: String(89_301 + place * 100 + index),
        companyId,
        partnerName,
        netAmount,
        ourRef: `B${89_301 + place * 100 + index}`,
      })),
    ),
    ledgerAccounts: ['Cleaning', 'Repairs', 'Travel', 'Office Supplies'].map((name, index) => ({
      id: String(89_501 + index),
      name,
    })),
    taxGroups: ['Standard Rate', 'Reduced Rate', 'No Tax'].map((description, index) => ({
      id: String(89_601 + index),
      description,
    })),
    expenses: [],
  };
}
