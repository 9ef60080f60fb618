import type { CustomerCompany, PosSiteItem } from './cash-records';

/** What money was paid out of a till for. */
export interface PayoutCategory {
  id: string;
  name: string;
  [field: string]: unknown;
}

export interface CreditCardType {
  id: string;
  description: string;
  [field: string]: unknown;
}

/** What an outlet has taken on one business date, once that is declared. */
export interface CashSheet {
  id: string;
  /** "yyyy-MM-dd" */
  businessDate?: string | null;
  salesTotal?: number | null;
  /** Who closed the cash. */
  managerName?: string | null;
  /** Epoch milliseconds. */
  uploadTime?: number | null;
  /** Spelled as the service does. */
  disontinued?: boolean | null;
}

/** A cash sheet as it is posted. What a person chose goes back whole; a step that was left out has no list. */
export interface CashSheetBody {
  companyId: string;
  /** "yyyy-MM-dd" */
  date: string;
  cashCountItems?: CashCountItem[];
  creditCardItems?: CreditCardItem[];
  chequeItems?: ChequeItem[];
  invoiceItems?: InvoiceItem[];
  payoutItems?: PayoutItem[];
  depositInItems?: DepositInItem[];
  depositOutItems?: SheetItem[];
  lodgementsDirectToBank?: boolean;
  lodgementItems?: LodgementItem[];
  sales: number;
  tax: number | null;
  covers: number | null;
  includedTips: number | null;
  serviceCharge: number | null;
  vouchersSold: number | null;
  vouchersUsed: number | null;
  /** "HH:mm" */
  closingTime: string;
  /** Why the variance is as large as it is. */
  note?: string;
}

export interface StoredCashSheet extends CashSheetBody {
  id: string;
}

export interface CashCountItem {
  terminal: PosSiteItem;
  /** Null for a field that was emptied. */
  coins: number | null;
  notes: number | null;
  total: number;
}

export interface CreditCardItem {
  terminal: PosSiteItem;
  type: CreditCardType;
  total: number;
  batch: number | null;
}

export interface ChequeItem {
  terminal: PosSiteItem;
  number: number;
  total: number;
  name: string;
}

export interface SheetItem {
  terminal: PosSiteItem;
  total: number;
  details: string;
}

export interface InvoiceItem extends SheetItem {
  account: CustomerCompany;
}

export interface PayoutItem extends SheetItem {
  category: PayoutCategory;
}

export interface DepositInItem extends SheetItem {
  /** Epoch milliseconds. */
  date: number;
}

export interface LodgementItem extends SheetItem {
  bag: string;
  lodgementNumber: string;
}

/** How far a cash sheet is from what the tills should hold. */
export interface CashVariance {
  /** Null when the service has none. */
  variance?: { variance?: number | null } | null;
  /** Only true lets the sheet pass without a note. */
  withinAllowance?: boolean | null;
}

/** The short form of a cash sheet. What nobody touched is absent. */
export interface CashDeclaration {
  corporateId: unknown;
  companyId: string;
  /** "yyyy-MM-dd" */
  businessDate: string;
  userId: string;
  /** As it was typed. */
  cashTotal?: string;
  lodgementBagNumber?: string;
  /** Whether the slip is there. */
  lodgementSlipNumber?: boolean;
}
