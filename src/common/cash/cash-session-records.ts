/** What an outlet's cash management works with; handed from screen to screen. */
export interface CashConfig {
  company: { name: string; [field: string]: unknown };
  /** Who may confirm. */
  userList?: CashUser[] | null;
  openSessions?: CashSession[] | null;
  openDrawers?: unknown[] | null;
  currency?: { symbol: string } | null;
}

/** Somebody who may confirm with a PIN or password. */
export interface CashUser {
  id: string;
  knownAs: string;
}

/** A drawer that is in use. */
export interface CashSession {
  id: string;
  drawer?: { description?: string | null } | null;
  /** Missing, or with the id "0", when a witness opened it. */
  person?: CashUser | null;
  openWitness?: Pick<CashUser, 'knownAs'> | null;
  openBalance?: number | null;
  /** What was counted when the drawer was closed before. */
  previousCloseBalance?: number | null;
  /** Why the two differ; empty when they don't. */
  openingVarianceNote?: string | null;
  openTime?: string | number | null;
}

/** A cashier's turn at a drawer. What the service prepares for the end goes back with every field. */
export interface CashierSession {
  id: string;
  companyId?: string;
  personId?: string;
  personFirstName?: string | null;
  personLastName?: string | null;
  /** Epoch milliseconds, sent as text and answered as a number: compare them as text. */
  openTime?: string | number | null;
  /** Shown as it comes. */
  openDate?: string | null;
  openBalance?: number | null;
  /** Only true is closed. */
  closed?: boolean | null;
  /** Epoch milliseconds. */
  closeTime?: string | number | null;
  closeBalance?: number | null;
  [field: string]: unknown;
}

export interface NewCashierSession {
  companyId: string;
  personId: string;
  /** Epoch milliseconds. */
  openTime: string;
  openBalance: number;
  /** The outlet's id: nobody chooses a float. */
  posSiteFloatId: string;
}
