import type { RosterDay } from '../../../../common/hrm/roster-records';
import { movedByDays } from '../roster-dates';

/** The first and the last day of a roster week. The service says on which weekday it begins. */
export interface WeekBounds {
  start: string;
  end: string;
}

/** Null when the days are not those of a whole week. */
export function boundsOf(days: readonly RosterDay[]): WeekBounds | null {
  return days.length < 7 ? null : { start: days[0].date, end: days[6].date };
}

export function otherWeek({ start }: WeekBounds, weeks: number): WeekBounds {
  const other = movedByDays(start, weeks * 7);
  return { start: other, end: movedByDays(other, 6) };
}

export function isWithin({ start, end }: WeekBounds, date: string): boolean {
  return start <= date && date <= end;
}
