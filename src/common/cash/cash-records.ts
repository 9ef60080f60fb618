/** A till, cash drawer or card terminal of an outlet. A cash sheet names it by the whole record. */
export interface PosSiteItem {
  id: string;
  description: string;
  /** True for a card terminal. */
  isCreditCard?: boolean | null;
  /** The number by which sales figures name the till; compare it as a number: "07" is till 7. */
  internalId?: string | null;
  [field: string]: unknown;
}

/** Who buys from an outlet on account, or what it writes goods off to. */
export interface CustomerCompany {
  id: string;
  name: string;
  /** Spelled as the service does. */
  disontinued?: boolean | null;
  [field: string]: unknown;
}
