import { idAsReceived } from '../record-json';

/** Somebody's work at the tills on one business date. */
export interface CheckoutSession {
  id: string;
  person?: { firstName?: string | null; lastName?: string | null } | null;
  /** Revenue. */
  sales?: number | null;
  /** The cash that the person owes. */
  closeCount?: number | null;
  cashPayments?: number | null;
  tips?: number | null;
  autoGratuity?: number | null;
  tipShare?: number | null;
  /** Paid out less paid in. */
  payouts?: number | null;
  creditCards?: number | null;
  vouchers?: number | null;
  vouchersSold?: number | null;
  dayPartId?: string | null;
  /** The first and the last payment. */
  openTime?: string | number | null;
  closeTime?: string | number | null;
}

/** A day that can still be checked out. */
export interface CheckoutDay {
  /** "yyyy-MM-dd" */
  businessDate: string;
  /** Still to be checked out. */
  openSessions: CheckoutSession[];
  existingSessions: CheckoutSession[];
  safeCurrentExpectedBalance?: number | null;
  /** The safe is counted at the close of the day. */
  doSafeCount?: boolean | null;
}

export interface CashoutRequest {
  flagged: boolean;
  safePayout: number | null;
  safeDepositCash: number | null;
  bankDepositCash: number | null;
  safeCashCount: number | null;
  bankDepositNumber: string;
  closeDay: boolean;
  sessionsToClose: SessionToClose[];
  note: string;
}

/** Made by `sessionToClose`. */
export interface SessionToClose {
  sessionId: unknown;
  note: null;
  dayPartId: unknown;
}

export function sessionToClose(session: CheckoutSession): SessionToClose {
  return {
    sessionId: idAsReceived(session, 'id'),
    note: null,
    dayPartId: idAsReceived(session, 'dayPartId') ?? null,
  };
}

/** One cash-out of a day, as it was booked. */
export interface SavedCashout {
  id: string;
  createTime?: string | number | null;
  employee?: { firstName?: string | null; lastName?: string | null } | null;
  /** It closed the day. */
  closeDay?: boolean | null;
  sessions?: CheckoutSession[] | null;
  eodSafeTransaction?: {
    balance?: number | null;
    previousCounted?: number | null;
    tillTopup?: number | null;
    variance?: number | null;
  } | null;
  bankDepositSafeTransaction?: { notesBanking?: number | null } | null;
  bankLodgementNumber?: string | null;
  editable?: boolean | null;
  flagged?: boolean | null;
  note?: string | null;
}

export interface CashoutEdit {
  flagged: boolean | null | undefined;
  note: string | null | undefined;
  editReason: string | undefined;
  safeDepositCash: number;
  safeCashCount: null;
  bankDepositCash: number;
  bankDepositNumber: string;
}

/** What the tills sold under ids of nobody. */
export interface UnmatchedEpos {
  hasUnmatchedSessions?: boolean | null;
  unmatchedSessions?: UnmatchedEposId[] | null;
  employeesNoEposId?: EposEmployee[] | null;
  employeesWithEposId?: EposEmployee[] | null;
}

export interface UnmatchedEposId {
  eposId: string;
  sessions?: CheckoutSession[] | null;
}

export interface EposEmployee {
  id: string;
  firstName?: string | null;
  lastName?: string | null;
}

/** Whose an id is. */
export interface EposMatch {
  entry: UnmatchedEposId;
  employee: EposEmployee;
}
