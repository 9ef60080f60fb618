/*
 * Makes the kinds of absence and a set of requests for them, placed around the `now` of the caller
 * so that some are always past and some still to come. The table gives days as offsets, and
 * `sampleAbsences` turns them into dates and adds the fields that a row leaves out.
 */
import type { Dayjs } from 'dayjs';
import type { AbsenceType } from '../../../src/common/hrm/absence-records';
import type { AbsenceRequestRecord, Hrm } from './hrm';
import { dayAfter } from './weeks';

const type = (
  id: string,
  description: string,
  validHourly: boolean,
  validSalaried: boolean,
): AbsenceType => ({ id, description, validHourly, validSalaried });

/**
 * The next statement takes these by position, so a new type belongs at the end.
 */
export const absenceTypes: AbsenceType[] = [
  type('78001', 'Holiday', true, true),
  type('78002', 'Unpaid Leave', true, false),
  type('78003', 'Sabbatical', false, true),
  type('78004', 'Medical Appointment', true, true),
  // Only old requests have it.
  type('78005', 'Jury Service', false, false),
];
/**
 * The gap skips the sabbatical, which no request uses.
 */
const [holiday, unpaidLeave, , appointment, juryService] = absenceTypes;

/**
 * Offsets may be negative, and a single day has the same first and last.
 */
type Request = [
  personId: string,
  absenceType: AbsenceType,
  firstDay: number,
  lastDay: number,
  more?: Partial<AbsenceRequestRecord>,
];

/**
 * `as const` keeps the status a literal; as a plain string it would not fit the type of the
 * request.
 */
const approved = { status: 'APPROVED' } as const;
const rejected = { status: 'REJECTED' } as const;

/** Days from today. */
const requests: Request[] = [
  // On two days on which she is rostered.
  ['3102', holiday, 1, 2, { reason: 'My sister’s wedding' }],
  // Absent and rostered.
  ['3105', holiday, 0, 1, { ...approved, approvalMessage: 'Enjoy the sea!' }],
  ['3107', unpaidLeave, 9, 12, { reason: 'Moving house' }],
  ['3106', holiday, 5, 8, { ...rejected, approvalMessage: 'The harbour festival needs us all.' }],
  ['3108', appointment, 4, 4, { cancelledByEmployee: true }],
  ['3205', appointment, 3, 3],
  ['3107', juryService, -30, -26, { ...approved, reason: 'Summoned to court' }],
  ['3106', holiday, -12, -10, { reason: 'Football' }],
  ['3102', unpaidLeave, -20, -20, { ...rejected, approvalMessage: 'Too late, sorry.' }],
  ['3302', holiday, 3, 4],
  ['4103', holiday, 1, 2, { reason: 'Camping' }],
  ['4202', holiday, 6, 9, approved],
];

/**
 * `more` comes last, so a row overrides the defaults: a plain one stays pending, without a reason.
 * Ids follow the table, so the seventh row, jury service from 30 to 26 days ago, is 79007.
 */
export function sampleAbsences(now: Dayjs): Pick<Hrm, 'absenceRequests' | 'unavailableDays'> {
  return {
    absenceRequests: requests.map(([personId, absenceType, firstDay, lastDay, more], index) => ({
      id: String(79_001 + index),
      personId,
      absenceTypeId: absenceType.id,
      startDate: dayAfter(now, firstDay),
      endDate: dayAfter(now, lastDay),
      reason: null,
      status: 'PENDING',
      cancelledByEmployee: false,
      approvalMessage: null,
      ...more,
    })),
    unavailableDays: [0, 7].map((days) => ({ personId: '3108', date: dayAfter(now, days) })),
  };
}
