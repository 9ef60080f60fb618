import type { SalesFigures, WageFigures, WorkedShift } from './sales-day-records';

/** Values by calendar day, "yyyy-MM-dd". */
type ByDate<T> = Record<string, T | null | undefined>;

interface RangeAnswer {
  dates: string[];
  startDate: string;
  endDate: string;
  defaultSalesDataType?: string | null;
  defaultRosterDataType?: string | null;
}

/** Sales and wages of the outlets over a week or another range. */
export interface OutletsOverview extends RangeAnswer {
  companies: OutletOverview[];
}

export interface OutletOverview {
  company: { id: string; name: string };
  sales: ByDate<SalesFigures>;
  wageCosts: ByDate<WageFigures>;
  totalSales?: SalesFigures | null;
  totalWages?: WageFigures | null;
  budget?: ByDate<{ wages?: number | null; netSales?: number | null }> | null;
  /** Wage percentages from which a day without a budget is an alert or a warning. */
  defaultWagePercentAlert: number;
  defaultWagePercentWarn: number;
}

/** The shifts and sales of one outlet over a range. */
export interface DetailedOutlet extends RangeAnswer {
  employees: { id: string; [field: string]: unknown }[];
  departments: { id: string; rosterSections: { id: string; [field: string]: unknown }[] }[];
  dateToShifts: ByDate<DatedShift[]>;
  dateToSales: ByDate<SalesFigures>;
}

export interface DatedShift extends WorkedShift {
  /** The day under which it is listed. */
  shiftDate: string;
}
