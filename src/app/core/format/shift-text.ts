import type { OpenShift, ShiftTime } from '../../../common/hrm/roster-records';

/** "9:00-17:30" from times such as "09:00", as the service reads it. What runs until closing has "CL" for an end. */
export function shiftText(start: string, end: string, toClose: boolean): string {
  return `${withoutZero(start)}-${toClose ? 'CL' : withoutZero(end)}`;
}

/** "9:00 AM - 5:30 PM" as people read it, or the time that there is. */
export function shownTimes({
  startTime,
  endTime,
}: Pick<OpenShift, 'startTime' | 'endTime'>): string {
  return [startTime.display12, endTime.display12].filter(Boolean).join(' - ');
}

/** "09:05" of a shift's start or end; empty where it is not known. */
export function timeOfDay({ hour24, minute }: ShiftTime): string {
  if (hour24 === null) return '';
  return [hour24, minute ?? 0].map((part) => String(part).padStart(2, '0')).join(':');
}

function withoutZero(time: string): string {
  return time.replace(/^0(?=\d)/, '');
}
