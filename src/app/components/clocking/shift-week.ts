import dayjs from 'dayjs/esm';
import type { EmployeeDays, RosterSection, Shift } from '../../../common/hrm/roster-records';
import { shownTimes } from '../../core/format/shift-text';

/** The rostered days of one person, from `start` to `end`. */
export interface ShiftWeek {
  start: string;
  end: string;
  employees: Pick<EmployeeDays, 'shifts'>[];
}

export interface ShiftRow {
  date: string;
  time: string;
  section: string;
}

/** The shifts that count, by date. */
export function shiftRows(week: ShiftWeek, sections: readonly RosterSection[]): ShiftRow[] {
  return week.employees
    .flatMap(({ shifts }) => Object.values(shifts))
    .flatMap((shifts): Shift[] => shifts ?? [])
    .filter(({ hiddenShift, wasCancelled }) => !hiddenShift && !wasCancelled)
    .sort((a, b) => a.shiftDate.localeCompare(b.shiftDate))
    .map(({ shiftDate, startTime, endTime, rosterSectionId }) => ({
      date: shiftDate,
      time: shownTimes({ startTime, endTime }),
      section:
        sections.find((known) => known.id === rosterSectionId)?.description ?? rosterSectionId,
    }));
}

/** The roster has no day for the person; shifts that were cancelled still make one. */
export function isWithoutShifts({ employees }: ShiftWeek): boolean {
  return employees.every(({ shifts }) => Object.keys(shifts).length === 0);
}

/** A calendar day, "yyyy-MM-dd", moved by whole days. */
export function dayAfter(day: string, days: number): string {
  return dayjs(day).add(days, 'day').format('YYYY-MM-DD');
}
