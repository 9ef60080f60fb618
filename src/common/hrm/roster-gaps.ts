/*
 * Fills the gaps in roster records with empty values, so that screens can read every listed field
 * without checking. The functions nest: a roster completes its employees, these complete their
 * shifts by way of `byDay`, and a shift is first completed as an open shift. Each returns a copy
 * and leaves its argument unchanged. Only null and undefined count as gaps; 0, false and "" are
 * kept.
 */
import type {
  ByDay,
  EmployeeDays,
  OpenShift,
  Roster,
  RosterEmployee,
  Shift,
  ShiftDuration,
  ShiftText,
  ShiftTime,
} from './roster-records';

/*
 * Records of the roster as screens read them. An older one may lack what the others have: a gap stays empty on the
 * screen, and costs nothing else.
 */

const NO_TIME: ShiftTime = { hour24: null, minute: null, display12: '', display24: '' };
/**
 * Null rather than 0, since 0 would claim a known length. Every filled record shares this one
 * object, as with the other two constants, so it must not be changed in place.
 */
const NO_DURATION: ShiftDuration = { hours: null, allMinutes: null, display: '' };
const NO_TEXT: ShiftText = { time24Hr: '', time12Hr: '', toClose: false };

/**
 * The record types call these fields present. Reading a record through this type makes each one
 * possibly null or undefined, so the compiler accepts and demands the fallbacks.
 */
type Gaps<T> = { [Field in keyof T]?: T[Field] | null };

export function wholeRoster(roster: Roster): Roster {
  const { days, employees, openShifts }: Gaps<Roster> = roster;
  return {
    ...roster,
    days: days ?? [],
    employees: (employees ?? []).map(wholeEmployee),
    openShifts: byDay(openShifts, wholeOpenShift),
  };
}

export function wholeEmployee(employee: RosterEmployee): RosterEmployee {
  const { shifts, absences }: Gaps<RosterEmployee> = employee;
  return { ...employee, shifts: byDay(shifts, wholeShift), absences: absences ?? {} };
}

export function wholeDays(person: EmployeeDays): EmployeeDays {
  const { shifts, loanedShifts, absences, unavailable, absenceRequests }: Gaps<EmployeeDays> =
    person;
  return {
    ...person,
    shifts: byDay(shifts, wholeShift),
    loanedShifts: byDay(loanedShifts, wholeShift),
    absences: absences ?? {},
    unavailable: unavailable ?? {},
    absenceRequests: absenceRequests ?? {},
  };
}

/** A shift that does not name its day is of the one under which it stands. */
export function wholeShift(shift: Shift, day = ''): Shift {
  // Fills just the two fields that an open shift lacks; `wholeOpenShift` supplies the day, the
  // times and the duration.
  const { netDuration, shiftText }: Gaps<Shift> = shift;
  return {
    ...shift,
    ...wholeOpenShift(shift, day),
    netDuration: netDuration ?? NO_DURATION,
    shiftText: shiftText ?? NO_TEXT,
  };
}

function wholeOpenShift<S extends OpenShift>(shift: S, day: string): S {
  const { shiftDate, startTime, endTime, duration }: Gaps<OpenShift> = shift;
  // A date that the shift carries wins over `day`. The spread keeps the further fields of an
  // assigned shift.
  return {
    ...shift,
    shiftDate: shiftDate ?? day,
    startTime: startTime ?? NO_TIME,
    endTime: endTime ?? NO_TIME,
    duration: duration ?? NO_DURATION,
  };
}

/** What people ask about. */
export function wholeRequest<T extends { shiftText: ShiftText; section: { description: string } }>(
  asked: T,
): T {
  const { shiftText, section }: Gaps<T> = asked;
  return { ...asked, shiftText: shiftText ?? NO_TEXT, section: section ?? { description: '' } };
}

function byDay<S>(
  days: ByDay<S[]> | null | undefined,
  whole: (shift: S, day: string) => S,
): ByDay<S[]> {
  const entries = Object.entries(days ?? {});
  // The key is passed on as the day: { d1: [shift], d2: null } gives the shift in d1 the date "d1"
  // if it has none, while d2 stays a key with undefined. A day without a list thus remains without
  // one.
  return Object.fromEntries(
    entries.map(([day, shifts]) => [day, shifts?.map((shift) => whole(shift, day))]),
  );
}
