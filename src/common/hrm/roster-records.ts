/** Entries by calendar day, "yyyy-MM-dd"; a day without an entry may be missing or null. */
export type ByDay<T> = Record<string, T | null | undefined>;

/** The roster of an outlet for one week. */
export interface Roster {
  /** Null or absent for a week without a roster; the two dates are null then. */
  id?: string | null;
  startDate: string | null;
  endDate: string | null;
  days: RosterWeekDay[];
  employees: RosterEmployee[];
  openShifts: ByDay<OpenShift[]>;
  shiftBlocks?: unknown;
  /** Epoch milliseconds; null or absent while the roster was never published. */
  publishTime?: number | null;
  /** The whole week is locked. */
  locked: boolean;
  /** Shifts deleted since the last publication; null counts as 0. */
  unpublishedDeletedShiftsCount?: number | null;
}

export interface RosterWeekDay {
  date: string;
  dayShort: string;
  dayOfMonth: number;
}

/** Whether a day of the roster week may be changed. */
export interface RosterDay {
  date: string;
  locked: boolean;
}

export interface RosterEmployee {
  id: string;
  displayName?: string | null;
  avatarURL?: string | null;
  shifts: ByDay<Shift[]>;
  /** The approved absence that covers the day. */
  absences: ByDay<RosterAbsence>;
}

export interface RosterAbsence {
  id: string;
  startDate: string;
  endDate: string;
  approvalMessage: string | null;
}

interface ShiftTimes {
  shiftDate: string;
  rosterSectionId: string;
  /** Null for the person's primary duty. */
  jobId: string | null;
  startTime: ShiftTime;
  endTime: ShiftTime;
  duration: ShiftDuration;
  /** A free note. */
  costs?: string;
}

/** A shift that somebody is assigned to. */
export interface Shift extends ShiftTimes {
  id: string;
  personId: string;
  netDuration: ShiftDuration;
  shiftText: ShiftText;
  hiddenShift: boolean;
  wasCancelled: boolean;
  /** Epoch milliseconds, to be compared with the roster's `publishTime`. */
  lastModified: number;
  warnings: ShiftWarning[] | null;
  /** Only where the shifts of one person are read. */
  section?: { name: string };
  job?: { name: string } | null;
  /** Only in the end of night. */
  breaksDuration?: ShiftDuration;
  /** Only in the end of night: an earlier one has confirmed the worked times. */
  eonConfirmed?: boolean;
}

/** A shift that nobody is assigned to. Its id can be that of an assigned shift too. */
export interface OpenShift extends ShiftTimes {
  id: string;
}

export interface ShiftTime {
  /** Both are null where the time is not known. */
  hour24: number | null;
  minute: number | null;
  display12: string;
  display24: string;
}

export interface ShiftDuration {
  /** Both are null where it is not known how long. */
  hours: number | null;
  allMinutes: number | null;
  display: string;
}

export interface ShiftText {
  /** "9:00-17:30"; the end is "CL" for a shift that runs until closing. */
  time24Hr: string;
  time12Hr: string;
  toClose: boolean;
}

export interface ShiftWarning {
  /** "SHIFT_OVERLAP" among others. */
  category: string;
  message: string;
}

export interface Department {
  id: string;
  description: string;
  rosterSections: RosterSection[];
}

export interface RosterSection {
  id: string;
  description: string;
  displayColor?: string;
}

/** A duty that a shift can be worked in. */
export interface Job {
  id: string;
  description: string;
}

export interface StaffMember {
  id: string;
  /** The same as `id`. */
  personId: string;
  firstName: string | null;
  lastName: string | null;
  email: string | null;
}

/** The week for which the service proposes the next new roster. */
export interface NextRosterWeek {
  weekNumber: number;
  year: number;
  rosterTemplates: { id: string; name: string }[];
  /** The template proposed for each day. */
  bestRosterTemplate: ByDay<{ id: string }>;
  budgetFigures: ByDay<{ budgetNetSales: number; budgetWages: number }>;
}

/** What stands in a person's way on the days of a range. */
export interface EmployeeShifts {
  start?: string;
  end?: string;
  employees: EmployeeDays[];
}

export interface EmployeeDays {
  shifts: ByDay<Shift[]>;
  /** The person's shifts in other outlets. */
  loanedShifts: ByDay<Shift[]>;
  absences: ByDay<RosterAbsence>;
  unavailable: ByDay<unknown>;
  absenceRequests: ByDay<unknown>;
}

export interface NewRoster {
  companyId: string;
  week: number;
  year: number;
  dayToTemplateId: Record<string, string>;
}

export interface NewShift {
  employeeId: string;
  shiftText: string;
  shiftDate: string;
  /** Left out when none is chosen. */
  rosterSectionId?: string;
  jobId?: string;
}

export interface ShiftChange {
  shiftText: string;
  rosterSectionId: string;
  jobId?: string;
}

export interface NewOpenShift {
  id: null;
  rosterId: string;
  shiftText: { time24Hr: string };
  shiftDate: string;
  rosterSectionId?: string;
  jobId?: string;
  startTime: null;
  endTime: null;
  duration: null;
  notes: string;
}

export interface ShiftReassignment {
  shiftId: string;
  /** Who takes the shift over. */
  personId: string;
  shiftText: string;
  shiftDate: string;
  rosterSectionId: string;
  jobId?: string;
}
