import { groupBy } from '../app/core/format/group-by';
import type {
  OpenShift,
  Roster,
  RosterEmployee,
  Shift,
  ShiftTime,
} from '../common/hrm/roster-records';

/** The day of every shift that a test says nothing else of. */
export const MONDAY = '2027-03-01';

const DINING_ROOM = '11';

function time(text: string): ShiftTime {
  const [hour24, minute] = text.split(':').map(Number);
  const [display12, display24] = [text, text];
  return { hour24, minute, display12, display24 };
}

/** From a text such as "9:00-17:30". */
export function openShift(id: string, text: string, more: Partial<OpenShift> = {}): OpenShift {
  const [start, end] = text.split('-').map(time);
  return {
    id,
    shiftDate: MONDAY,
    rosterSectionId: DINING_ROOM,
    jobId: null,
    startTime: start,
    endTime: end,
    duration: { hours: 8, allMinutes: 480, display: '8:00' },
    ...more,
  };
}

/** Published at 100, and last changed before that. */
export function shift(id: string, text: string, more: Partial<Shift> = {}): Shift {
  return {
    personId: '31',
    netDuration: { hours: 8, allMinutes: 480, display: '8:00' },
    shiftText: { time24Hr: text, time12Hr: text, toClose: false },
    hiddenShift: false,
    wasCancelled: false,
    lastModified: 50,
    warnings: null,
    ...openShift(id, text),
    ...more,
  };
}

export function employee(id: string, displayName: string, shifts: Shift[]): RosterEmployee {
  const own = shifts.map((one) => ({ ...one, personId: id }));
  return { id, displayName, shifts: byDay(own), absences: {} };
}

export function roster(
  employees: RosterEmployee[],
  openShifts: OpenShift[] = [],
  more: Partial<Roster> = {},
): Roster {
  return {
    id: '74',
    startDate: MONDAY,
    endDate: '2027-03-07',
    days: [],
    employees,
    openShifts: byDay(openShifts),
    publishTime: 100,
    locked: false,
    unpublishedDeletedShiftsCount: 0,
    ...more,
  };
}

function byDay<T extends OpenShift>(shifts: T[]): Record<string, T[]> {
  return groupBy<T>(shifts, 'shiftDate')!;
}
