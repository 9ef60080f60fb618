/** A page of the running day's sales; the one after the last is empty. */
export interface LiveSalesPage {
  results?: LiveSalesEntry[] | null;
}

export interface LiveSalesEntry {
  outlet: { id: string; [field: string]: unknown };
  /** None for an outlet without sales today. */
  liveSales?: LiveSales | null;
  /** When the figures were read, "yyyy-MM-ddTHH:mm:ss" on the outlet's clock. */
  saleTime?: string | number | null;
}

export interface LiveSales {
  netSales?: number | null;
  grossSales?: number | null;
  salesAdjustments?: number | null;
  tax?: number | null;
  comps?: number | null;
  [field: string]: unknown;
}
