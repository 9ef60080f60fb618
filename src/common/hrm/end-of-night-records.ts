import type { RosterSection, Shift, ShiftDuration } from './roster-records';

export type EndOfNightType = 'FULL' | 'TIME' | 'DEPARTMENT' | 'DEPARTMENT_TIME';

export interface EndOfNightQuery {
  date: string;
  closingTime: string;
  eonType: EndOfNightType;
  /** The department, for the two department types. */
  eonTypeOption?: string | null;
}

/** The worked times of an outlet's business day, to be confirmed. */
export interface RosterEON {
  hasLoadError: boolean;
  loadErrors: string[];
  companyId: string;
  company: { name: string };
  date: string;
  closingTime: { display24: string };
  eonType: EndOfNightType;
  eonTypeOption?: string | null;
  entries: RosterEONEntry[];
  notRostered: NotRosteredPerson[];
}

export interface NotRosteredPerson {
  id: string;
  knownAs: string;
  allowedSections: RosterSection[];
}

export interface RosterEONEntry {
  person: { id: string; displayName: string };
  shifts: RosterEONShift[];
  allowedSections: RosterSection[];
}

/** A shift with the times that the service proposes. */
export interface RosterEONShift {
  /** Absent for times that were worked without a rostered shift. */
  shift?: Shift | null;
  confirmTime24: string;
  confirmTime12: string;
  confirmTimeAutoBreaks: number;
  confirmTimeDuration: ShiftDuration | null;
  confirmTimeSource: 'CLOCKED' | 'ROSTERED' | 'RULES' | 'NONE';
  confirmRosterSectionId: string | null;
  /** "OK" where the times of that source may be used; so with the next two. */
  rosteredStatus: string;
  clockDataStatus: string;
  rulesStatus: string;
  clockText24: string;
  clockText12: string;
  clockedAutoBreaks: number;
  clockedDuration: ShiftDuration | null;
  rulesApplied24: string;
  rulesApplied12: string;
  rulesAppliedAutoBreaks: number;
  rulesAppliedDuration: ShiftDuration | null;
  paidBreaks: number;
  sick: boolean;
  noShow: boolean;
  cancelled: boolean;
  /** The manager must set the times before saving. */
  requiresAction: boolean;
  matchedEvents: MatchedClockEvent[];
}

export interface MatchedClockEvent {
  eventType: 'CLOCK_IN' | 'CLOCK_OUT' | 'CLOCK_IN_BREAK' | 'CLOCK_OUT_BREAK';
  /** Events are sorted by their time, then by their index. */
  eventTime: number;
  eventIndex: number;
  eventTimeDetail?: { display24: string; display12: string } | null;
  section?: { description: string } | null;
  job?: { description: string } | null;
  breaksWaiverAgreed?: boolean | null;
  breakType?: { name: string } | null;
}

export interface MissingShift {
  employee: { id: string };
  shiftText: string;
  section: { id: string };
}

export interface AddedMissingShift {
  hasError: boolean;
  errorText: string | null;
  entries: RosterEONEntry[];
}

export interface WSRosterEONResult {
  companyId: string;
  date: string;
  closingTime: string;
  eonType: EndOfNightType;
  eonTypeOption?: string | null;
  results: PersonShiftResult[];
}

/** The confirmed times of one shift. */
export interface PersonShiftResult {
  personId: string;
  shiftId: string | null;
  rosterSectionId: string;
  jobId: string | null;
  shiftText: string;
  breaks: number | string;
  paidBreaks: number;
  sick: boolean;
  noShow: boolean;
  cancelled: boolean;
  rosteredUsed: boolean;
  clockedUsed: boolean;
  rulesUsed: boolean;
  handUsed: boolean;
  confirmTimesText: string;
}

export interface EndOfNightSaved {
  saved: boolean;
  errors: string[];
}

/** What a manager typed for a shift. */
export interface TypedShiftTimes {
  userConfirmedTimes: string;
  userConfirmedBreaks: number | string;
}

/** How the service understood typed times or breaks. */
export interface CheckedShiftTimes {
  hasError: boolean;
  errorText: string | null;
  times24: string;
  times12: string;
  /** Minutes. */
  breaks: number;
  duration: ShiftDuration;
}
