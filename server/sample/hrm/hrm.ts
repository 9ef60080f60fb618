import type { Dayjs } from 'dayjs';
import type { AbsenceRequest, AbsenceType } from '../../../src/common/hrm/absence-records';
import type { PersonShiftResult } from '../../../src/common/hrm/end-of-night-records';
import type {
  RequestedShiftType,
  ShiftRequestStatus,
  ShiftRequestType,
} from '../../../src/common/hrm/shift-request-records';
import { sampleAbsences, absenceTypes } from './absences';
import { sampleRosters, type RosterSources } from './rosters';
import { sampleShiftRequests } from './shift-requests';

export interface RosterRecord {
  id: string;
  companyId: string;
  /** The first day of its week. */
  startDate: string;
  /** Epoch milliseconds; null until it is published. */
  publishTime: number | null;
  /** The whole week is locked. */
  locked: boolean;
}

export interface OpenShiftRecord {
  id: string;
  companyId: string;
  shiftDate: string;
  /** "9:00-17:30", or "9:00-CL" until closing. */
  shiftText: string;
  rosterSectionId: string;
  /** Null for the person's own job. */
  jobId: string | null;
  costs: string;
  lastModified: number;
  /** Epoch milliseconds. It is kept: requests tell what it was. */
  deletedTime: number | null;
}

export interface ShiftRecord extends OpenShiftRecord {
  personId: string;
  hiddenShift: boolean;
  wasCancelled: boolean;
  /** What the end of night says about it. */
  confirmed: PersonShiftResult | null;
}

export interface ShiftRequestRecord {
  id: string;
  shiftType: RequestedShiftType;
  shiftId: string;
  requesterId: string;
  requestType: ShiftRequestType;
  status: ShiftRequestStatus;
  requesterNote: string | null;
}

export type AbsenceRequestRecord = Omit<AbsenceRequest, 'employee'> & { personId: string };

export interface Hrm {
  rosters: RosterRecord[];
  lockedDays: { companyId: string; date: string }[];
  /** The shifts that somebody has. Open ones have ids of their own, which can be the same. */
  shifts: ShiftRecord[];
  openShifts: OpenShiftRecord[];
  shiftRequests: ShiftRequestRecord[];
  absenceTypes: AbsenceType[];
  /** The approved ones are the absences. */
  absenceRequests: AbsenceRequestRecord[];
  /** Days on which somebody can't work. */
  unavailableDays: { personId: string; date: string }[];
  /** The one that each manager opened last. */
  endOfNights: Record<string, { companyId: string; date: string }>;
}

/** A published week with later changes, an unpublished next one, and none after that. */
export function sampleHrm(sources: RosterSources, now: Dayjs): Hrm {
  const rosters = sampleRosters(sources, now);
  return {
    ...rosters,
    shiftRequests: sampleShiftRequests(rosters, now),
    absenceTypes,
    ...sampleAbsences(now),
    endOfNights: {},
  };
}
