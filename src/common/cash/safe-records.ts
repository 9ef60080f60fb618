import type { CashUser } from './cash-session-records';

export type SafeAction =
  | 'SAFE_COUNT'
  | 'RECEIVE_CHANGE'
  | 'SAFE_LODGEMENT'
  | 'SAFE_LODGEMENT_REMOVAL'
  | 'SAFE_PAYOUT'
  | 'SAFE_TRANSFER';

/** The safes of an outlet, with what their screens show and ask for. */
export interface SafeConfig {
  safes?: Safe[] | null;
  users?: CashUser[] | null;
  /** True: people confirm with their PIN; else with their password. */
  authUserByPin?: boolean | null;
  allowedTransactionTypes?: string[] | null;
  currency?: { symbol: string; denominations: Denomination[] } | null;
  /** How often a count with a large variance may be repeated. */
  maxVarianceCount?: number | null;
  showExpectedSafeBalance?: boolean | null;
  showCashEquivalentCount?: boolean | null;
  allFloats: DrawerFloat[];
  showFloatBalance?: boolean | null;
  doCountFloatBalance?: boolean | null;
  /** Prepared deposits that wait for the bank. */
  lodgementsInSafe: SafeLodgement[];
  showWaitingForBank?: boolean | null;
  witnessUsers?: CashUser[] | null;
  showWitness?: boolean | null;
  changeReceivedSources?: Safe[] | null;
  payoutCategories?: Safe[] | null;
  showSummary?: boolean | null;
}

/** A safe, or something else with an id and a name. */
export interface Safe {
  id: string;
  name: string;
}

export interface Denomination {
  id: string;
  /** What to call it. */
  display: string;
  /** Worth of one piece. */
  value: number;
  /** Worth of one roll; there are none without it. */
  bagValue?: number | null;
  note?: unknown;
}

export interface DrawerFloat extends Safe {
  lastBalance?: number | null;
}

export interface SafeLodgement {
  id: string;
  lodgementNumber?: string | null;
  amount?: number | null;
  bagNumber?: string | null;
  [field: string]: unknown;
}

export interface VarianceCheck {
  /** "VARIANCE_OK", or there is a large variance. */
  varianceStatus?: string | null;
  /** Counted less expected. */
  variance?: number | null;
}

/** What is done with a safe. New ids go as they were received. */
export interface SafeTransaction {
  type: SafeAction;
  safeId: unknown;
  userId: unknown;
  /** The service takes the outlet's. */
  businessDate: null;
  countedFloatsInSafe?: { floatId: unknown; balance: number | null | undefined }[];
  floatsInSafe?: unknown[];
  witnessId?: unknown;
  denominationCounts?: DenominationCount[];
  counted?: number;
  varianceNote?: string;
  equivalentCounted?: number;
  lodgementsInSafe?: SafeLodgement[];
  changeReceived?: number;
  changeReceivedSource?: unknown;
  payout?: number;
  payoutCategoryId?: unknown;
  deposit?: SafeDeposit;
  lodgementsRemoved?: unknown[];
}

export interface DenominationCount extends Pick<Denomination, 'value' | 'bagValue' | 'note'> {
  id: unknown;
  bagCount: number;
  looseCount: number;
}

export interface SafeDeposit {
  amount: number;
  depositNumber: string;
  bagNumber: string;
  note: string;
  straightToBank: false;
  type: 'CASH';
}

/** The safe after a transaction. */
export interface SafeSummary {
  transactionTimeMillis?: number | null;
  balance?: number | null;
  previousCounted?: number | null;
  changeReceived?: number | null;
  tillSkims?: number | null;
  payout?: number | null;
  tillTopup?: number | null;
  notesBanking?: number | null;
  variance?: number | null;
  varianceReason?: string | null;
  /** The drawer floats that were ticked. */
  verifiedFloatsTotal?: number | null;
}
