/** The fields of a row for the days of the week. */
export const DAY_FIELDS = ['date1', 'date2', 'date3', 'date4', 'date5', 'date6', 'date7'] as const;
export type DayField = (typeof DAY_FIELDS)[number];

export type DataType = 'COSTS' | 'DURATION';

/** Which figures count. */
export interface LabourSwitches {
  baseCost: boolean;
  overTimeCost: boolean;
  doubleTimeCost: boolean;
  holidayAccrualCost: boolean;
  socialInsuranceCost: boolean;
  socialHolidayAccrualInsuranceCost: boolean;
  bonus: boolean;
  holidayRequested: boolean;
  hoursWorked: boolean;
  breaks: boolean;
  overTimeHours: boolean;
  doubleTimeHours: boolean;
  holidayHoursEarned: boolean;
  /** Cost reports show who is paid by the hour, or a salary. */
  showHourlyCosts: boolean;
  showSalariedCosts: boolean;
}

export interface Duration {
  decimal?: number | null;
}

/** What one shift has cost, and how long it was. */
export interface LabourShift {
  rosterSectionId: string;
  costBase?: number | null;
  costOT?: number | null;
  costDT?: number | null;
  costHolidayAccrual?: number | null;
  costNationalInsurance?: number | null;
  costHolidayAccrualNationalInsurance?: number | null;
  netDuration?: Duration | null;
  grossDuration?: Duration | null;
  breaksDuration?: Duration | null;
  otDuration?: Duration | null;
  dtDuration?: Duration | null;
  holidayAccrualsHoursEarned?: number | null;
}

/** By the day's `date`. */
export type ShiftsByDay = Partial<Record<string, LabourShift[]>>;

export interface ReportDay {
  date: string;
  [field: string]: unknown;
}

interface Extras {
  bonus?: { value?: number | null } | null;
  holidayRequest?: { cost?: number | null } | null;
}

export interface ReportEmployee extends Extras {
  id: string;
  displayName: string;
  shifts?: ShiftsByDay | null;
  salaried?: boolean;
  /** Its id, in the form in which the service sends it. */
  defaultSection?: string | number | null;
}

/** Somebody's part in a section. */
export interface SectionEntry extends Extras {
  id: string;
  name: string;
  shifts: ShiftsByDay;
  /** Unknown for who has only a bonus or a holiday here. */
  salaried?: boolean;
}

export interface LabourDepartment {
  description: string;
  rosterSections: LabourSection[];
}

export interface LabourSection {
  id: string;
  description: string;
  /** By their ids. */
  employees?: Record<string, SectionEntry>;
}

export interface TreeRow extends Record<DayField, number> {
  name: string;
  bonusCost: number;
  holidayCost: number;
  total: number;
  children: TreeRow[];
}

/** Bonus and holidays cannot be split by day: their rows have a total alone. */
export interface FlatRow extends Partial<Record<DayField, number>> {
  breakdownType: string;
  type: DataType;
  total: number;
}

export interface ReportColumn {
  field: string;
  displayName: string;
  class?: string;
  showColumn: boolean;
  [field: string]: unknown;
}

export type CsvRow = Record<string, string>;

export interface DepartmentTable {
  treeControl: object;
  expandOn: { field: 'name'; displayName: string };
  columnDefinitions: ReportColumn[];
  treeData: TreeRow[];
  csvHeader: string[];
  columnOrder: string[];
  downloadDsbCSV(table: DepartmentTable): CsvRow[];
}

export interface TotalsTable {
  columnDefinitions: ReportColumn[];
  flatData: FlatRow[];
  csvHeader: string[];
  columnOrder: string[];
  downloadTcbCSV(table: TotalsTable): CsvRow[];
}
