/** Sales of an hour, a day or a range. What is missing counts as 0. */
export interface SalesFigures {
  netSales?: number | null;
  grossSales?: number | null;
  salesAdjustments?: number | null;
  transactionCount?: number | null;
}

/** Wages by wage type, such as "BASE_COST". */
export interface WageFigures {
  dataTypes?: Record<string, number | null> | null;
}

/** An outlet's sales and wages on one business date. */
export interface SalesDay extends ComparedSales {
  company: { id: string; name: string };
  /** "yyyy-MM-dd" */
  date: string;
  /** The type by which the outlet reads its sales: "NET" among others. */
  defaultSalesDataType?: string | null;
  /** The same for its wages. */
  defaultRosterDataType?: string | null;
  wages?: WageFigures | null;
  wagesOverhead?: WageFigures | null;
  /** In decimal hours. */
  durationWorked?: number | null;
  /** How far the shifts of the day are confirmed. */
  rosterStatus?: string | null;
  /** In the order of the business day. */
  hours?: SalesHour[] | null;
  dayParts?: DayPart[] | null;
  shifts?: WorkedShift[] | null;
}

export interface ComparedSales {
  sales?: SalesFigures | null;
  forecastSales?: SalesFigures | null;
  previousWeekSales?: SalesFigures | null;
  previousYearSales?: SalesFigures | null;
}

export interface SalesHour extends ComparedSales {
  /** 0 to 23 */
  hour: number;
  inProgress?: boolean | null;
  /** It has not begun. */
  futureHour?: boolean | null;
  dayPartId?: string | null;
  wages?: WageFigures | null;
  durationWorked?: number | null;
  shiftCount?: number | null;
  transactionCount?: number | null;
}

export interface DayPart {
  id: string;
  description: string;
}

/** A shift of the day with what it costs. */
export interface WorkedShift {
  personId: string;
  rosterSectionId?: string | null;
  /** None for the person's own duty. */
  jobId?: string | null;
  /** Costs, but is not counted. */
  hiddenShift?: boolean | null;
  grossDuration?: { hours?: number | null; minutes?: number | null } | null;
  netDuration?: { decimal?: number | null } | null;
  startTime?: WorkedTime | null;
  endTime?: WorkedTime | null;
  costBase?: number | null;
  costNationalInsurance?: number | null;
  costHolidayAccrual?: number | null;
  costHolidayAccrualNationalInsurance?: number | null;
  /** Overtime and double time, both part of `costBase`. */
  costOT?: number | null;
  costDT?: number | null;
  eonConfirmed?: boolean | null;
  wasCancelled?: boolean | null;
  wasNoShow?: boolean | null;
  wasSick?: boolean | null;
}

export interface WorkedTime {
  /** Grows with the time, also over midnight. */
  orderableTime: number;
  /** A text, or an instant. */
  display12: string | number;
}
