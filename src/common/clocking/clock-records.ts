import type { RosterSection } from '../hrm/roster-records';

export type ClockEventType = 'CLOCK_IN' | 'CLOCK_OUT' | 'CLOCK_OUT_BREAK' | 'CLOCK_IN_BREAK';

/** What one person did at the clock. */
export interface ClockEvent {
  personId: string;
  /** Epoch milliseconds. */
  eventTime: number;
  eventType: ClockEventType;
  breakTypeId?: string;
  sectionId?: string;
  breaksWaiverAgreed?: boolean;
}

/** An event that waited on the device: the texts of its table, and null where it has nothing. */
export interface StoredClockEvent {
  personId: string;
  eventTime: string;
  eventType: string;
  breakTypeId: string | null;
  sectionId: string | null;
  breaksWaiverAgreed: string | null;
  message: string | null;
}

/** Where a member of staff stands at the clock today. */
export interface PersonClockStatus {
  person: ClockedPerson;
  /** Missing or null before the first one of the day. */
  lastClockEvent?: LastClockEvent | null;
  /** The rostered start of today, as epoch milliseconds or their digits. */
  expectedClockInTime?: number | string | null;
  [field: string]: unknown;
}

export interface ClockedPerson {
  id: string;
  displayName?: string | null;
  firstName?: string | null;
  lastName?: string | null;
  avatarURL?: string | null;
  /** As the service sends it; in the app's staff list a salted hash. */
  pin?: string | null;
  rosterSectionId?: string | null;
  staffNumber?: string | null;
  companyId?: string | null;
  [field: string]: unknown;
}

export interface LastClockEvent {
  /** A `ClockEventType`, or one that the app does not know. */
  eventType: string;
  /** Epoch milliseconds, or their digits. */
  eventTime: number | string;
  /** Only from the service. */
  section?: RosterSection | null;
  eventTimeDetail?: { display12: string };
  [field: string]: unknown;
}

export interface BreakType {
  id: string;
  name: string;
}

export interface BreakReturn {
  canReturnNow?: boolean;
  /** The earliest return, when it is not allowed yet. */
  returnAllowedTime?: number | string | null;
}
