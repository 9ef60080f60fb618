/*
 * Turns stored shift and absence records into the shapes that are sent out, and holds the small
 * tests on them that the other shift routes share. Shift times are stored as text, so calculations
 * first go through `spanOf`, which gives minutes. `shiftAnswer` extends `openShiftAnswer` and adds
 * warnings, worked out anew on each call from the other shifts and the approved absences. None of
 * this changes a record.
 */
import type {
  ByDay,
  OpenShift,
  RosterAbsence,
  Shift,
  ShiftWarning,
} from '../../../src/common/hrm/roster-records';
import type { AbsenceRequestRecord, OpenShiftRecord, ShiftRecord } from '../../sample/hrm/hrm';
import {
  breakMinutes,
  readShiftText,
  shiftDuration,
  shiftText,
  shiftTime,
  type ShiftSpan,
} from '../../sample/hrm/shift-times';
import { daysFrom } from '../../sample/hrm/weeks';
import type { World } from '../../sample/world';

export function spanOf(shift: OpenShiftRecord): ShiftSpan {
  // The assertion relies on stored shifts having readable text; with null, callers that take
  // `start` and `end` from it would throw.
  return readShiftText(shift.shiftText)!;
}

export function isKept({ deletedTime }: OpenShiftRecord): boolean {
  // The test is for null exactly, so a record made without this field would count as deleted.
  return deletedTime === null;
}

export function openShiftAnswer(shift: OpenShiftRecord): OpenShift {
  const { id, shiftDate, rosterSectionId, jobId, costs } = shift;
  const { start, end } = spanOf(shift);
  return {
    id,
    shiftDate,
    rosterSectionId,
    jobId,
    startTime: shiftTime(start),
    endTime: shiftTime(end),
    duration: shiftDuration(end - start),
    costs,
  };
}

export function shiftAnswer(world: World, shift: ShiftRecord): Shift {
  const { personId, hiddenShift, wasCancelled, lastModified } = shift;
  const span = spanOf(shift);
  const minutes = span.end - span.start;
  return {
    ...openShiftAnswer(shift),
    personId,
    netDuration: shiftDuration(minutes - breakMinutes(minutes)),
    shiftText: shiftText(span),
    hiddenShift,
    wasCancelled,
    lastModified,
    warnings: warningsOf(world, shift),
  };
}

function warningsOf({ hrm }: World, shift: ShiftRecord): ShiftWarning[] | null {
  if (!isVisible(shift)) return null;
  const { start, end } = spanOf(shift);
  const overlaps = hrm.shifts.some((other) => {
    // Compared by identity, so `shift` must be the stored record; a copy of it would overlap with
    // its own original.
    const isOther = other !== shift && isKept(other) && isVisible(other);
    if (!isOther || other.personId !== shift.personId || other.shiftDate !== shift.shiftDate) {
      return false;
    }
    const span = spanOf(other);
    // Shifts that only touch do not overlap: 600 to 840 and 840 to 1020 pass, but a start at 830
    // gives a warning.
    return span.start < end && start < span.end;
  });
  const warnings: ShiftWarning[] = [];
  if (overlaps) {
    warnings.push({ category: 'SHIFT_OVERLAP', message: 'Two shifts at the same time.' });
  }
  if (absencesOf(hrm.absenceRequests, shift.personId).some(covers(shift.shiftDate))) {
    warnings.push({ category: 'ABSENCE', message: 'Absent on this day.' });
  }
  return warnings.length ? warnings : null;
}

export function isVisible({ hiddenShift, wasCancelled }: ShiftRecord): boolean {
  return !hiddenShift && !wasCancelled;
}

/** By their day, which is missing when it has none. */
export function byDay<T extends { shiftDate: string }>(shifts: T[]): ByDay<T[]> {
  return Object.fromEntries(
    [...new Set(shifts.map(({ shiftDate }) => shiftDate))]
      .sort()
      .map((date) => [date, shifts.filter(({ shiftDate }) => shiftDate === date)]),
  );
}

export function absenceDays(
  { hrm }: World,
  personId: string,
  start: string,
  days: number,
): ByDay<RosterAbsence> {
  const absences = absencesOf(hrm.absenceRequests, personId);
  return requestDays(absences, start, days, ({ id, startDate, endDate, approvalMessage }) => ({
    id,
    startDate,
    endDate,
    approvalMessage,
  }));
}

export function requestDays<T>(
  requests: AbsenceRequestRecord[],
  start: string,
  days: number,
  answer: (request: AbsenceRequestRecord) => T,
): ByDay<T> {
  return Object.fromEntries(
    daysFrom(start, days).flatMap((date) => {
      // Where several requests cover a day, the first in the list is the one shown.
      const request = requests.find(covers(date));
      return request ? [[date, answer(request)]] : [];
    }),
  );
}

function absencesOf(requests: AbsenceRequestRecord[], personId: string): AbsenceRequestRecord[] {
  return requests.filter(
    (request) =>
      request.personId === personId &&
      request.status === 'APPROVED' &&
      !request.cancelledByEmployee,
  );
}

function covers(date: string) {
  // Days are compared as text, which needs year, month and day in that order at fixed width. Both
  // ends count.
  return ({ startDate, endDate }: AbsenceRequestRecord) => startDate <= date && date <= endDate;
}
