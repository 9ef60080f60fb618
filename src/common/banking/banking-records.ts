export interface BankAccount {
  id: string;
  name: string;
  accountNumber?: string | null;
  balance?: number | null;
}

export interface BankStatement {
  bankAccountName: string;
  statementBalance?: number | null;
  bankTransactions?: BankTransaction[] | null;
}

export interface BankTransaction {
  id: string;
  /** "PAYMENT" or "RECEIPT" among others. Like what follows, only where one transaction is read. */
  bankTransactionType?: string | null;
  matchedTransactionDetails?: string | null;
  matchedTransactionAccountNumber?: string | null;
  matchedTransactionAccountName?: string | null;
  bankTransactionDetails?: string | null;
  amount?: number | null;
  /** "yyyy-MM-dd" */
  bankTransactionDate?: string | null;
  matched?: boolean | null;
}

/** An invoice that waits for its payment. */
export interface OpenInvoice {
  id: string;
  partnerName: string;
  netAmount: number;
  [field: string]: unknown;
}

export interface LedgerAccount {
  id: string;
  name: string;
}

export interface TaxGroup {
  id: string;
  description: string;
}

/** Fields that were not filled in are absent. */
export interface Expense {
  userId: string;
  companyId: string;
  details?: string;
  accountId?: string;
  taxCodeId?: string;
}

/** What an outlet owes, or is owed: all of it in one status. */
export interface InvoiceSummary {
  /** "ACCOUNTS_RECEIVABLE" or "ACCOUNTS_PAYABLE". */
  itemType: string;
  /** Such as "OVERDUE". */
  itemStatus: string;
  itemDescription: string;
  numberOfItems: number;
  itemTotal?: number | null;
}

/** What one customer owes, or what is owed to one supplier. */
export interface PartnerStatement {
  partnerCompanyId: string;
  partnerCompanyName: string;
  balanceDue?: number | null;
  balanceOverdue?: number | null;
}
