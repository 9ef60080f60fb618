import dayjs, { type ConfigType } from 'dayjs';
import { PRAIRIE, type OutletRecord } from '../corporates';

type Owned = Pick<OutletRecord, 'corporateId'>;

/** The first day of an outlet's roster week: Sunday at Prairie, Monday elsewhere. */
export function weekStart({ corporateId }: Owned, date: ConfigType): string {
  const day = dayjs(date);
  const passed = corporateId === PRAIRIE.headOffice ? day.day() : (day.day() + 6) % 7;
  return dayAfter(day, -passed);
}

/** "yyyy-MM-dd" */
export function dayAfter(date: ConfigType, days = 0): string {
  return dayjs(date).add(days, 'day').format('YYYY-MM-DD');
}

export function today(): string {
  return dayAfter(dayjs());
}

export function daysFrom(start: string, count = 7): string[] {
  return Array.from({ length: count }, (_, index) => dayAfter(start, index));
}

/** The time at which the clock shows so many minutes since a day's midnight, also when it was changed in between. */
export function timeOn(date: string, minutes: number): number {
  return dayjs(date).minute(minutes).valueOf();
}

/** Those minutes, beyond 24 hours on the next day. */
export function minutesSince(date: string, time: ConfigType): number {
  const its = dayjs(time);
  const days = its.startOf('day').diff(date, 'day');
  return (days * 24 + its.hour()) * 60 + its.minute();
}

/** The first week of a year is the one with 4 January. */
export function weekOfYear(start: string): { weekNumber: number; year: number } {
  const middle = dayjs(start).add(3, 'day');
  const weeks = Math.floor(middle.diff(middle.month(0).date(1), 'day') / 7);
  return { weekNumber: weeks + 1, year: middle.year() };
}

export function startOfWeek(outlet: Owned, weekNumber: number, year: number): string {
  return dayAfter(weekStart(outlet, `${year}-01-04`), (weekNumber - 1) * 7);
}
