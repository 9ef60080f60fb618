/** A closed check as the list of a day has it. */
export interface Check {
  checkNumber: string | number;
  /** With the number it names the check. */
  posReadId: string;
  staffName?: string | null;
  staffNumber?: string | number | null;
  terminalNumber?: string | number | null;
  quantityItems?: number | null;
  grossSales?: number | null;
  netSales?: number | null;
  grossRevenue?: number | null;
  tax?: number | null;
  voidTotal?: number | null;
  compTotal?: number | null;
  promoTotal?: number | null;
}

export interface CheckDetail {
  header: CheckHeader;
  lines?: CheckLine[] | null;
  errorLines?: CheckLine[] | null;
  payments?: CheckPayment[] | null;
}

export interface CheckHeader {
  checkNumber: string | number;
  staffNumber?: string | number | null;
  /** "HH:mm" */
  openTime?: string | null;
  closeTime?: string | null;
  netSales?: number | null;
  promoTotal?: number | null;
  compTotal?: number | null;
  refundTotal?: number | null;
  serviceCharges?: number | null;
  tax?: number | null;
  grossRevenue?: number | null;
  chargedTips?: number | null;
}

export interface CheckLine {
  quantity?: number | null;
  description?: string | null;
  netSales?: number | null;
  taxAmount?: number | null;
  adjustmentAmount?: number | null;
  isAdjustment?: boolean | null;
  /** "COMP", "PROMO", "VOID", "REFUND", "SERVICE_CHARGE", "REVENUE_SVC_CHARGE", "WASTE", "TAX" or "REVENUE". */
  adjustmentType?: string | null;
  adjustmentReason?: string | null;
  childLines?: CheckLine[] | null;
}

export interface CheckPayment {
  /** "CASH", "CREDIT_CARD", "VOUCHER", "DEPOSIT_REDEMPTION", "OTHER" or "REVENUE_ITEM" among others. */
  paymentType?: string | null;
  paymentSubType?: string | null;
  paymentSubSubType?: string | null;
  /** With the tips. */
  amount?: number | null;
  tipsAmount?: number | null;
}

/** The checks of a day in one line. */
export interface CheckSummary {
  checkCount?: number | null;
  averageCheckNet?: number | null;
  /** When the first and the last check of the day were closed. */
  firstTransaction?: number | string | null;
  lastTransaction?: number | string | null;
}
