import dayjs from 'dayjs/esm';
import { calendarDay } from '../../app/core/clock';

/** Rows on a page; 0 stands for all. */
export const itemsPerPageOptions = [
  { val: 25, display: '25 Rows' },
  { val: 50, display: '50 Rows' },
  { val: 100, display: '100 Rows' },
  { val: 0, display: 'All' },
] as const;

export type ItemsPerPage = (typeof itemsPerPageOptions)[number];

/** A "yyyy-MM-dd" day, weeks before or after another one. */
export function weeksAfter(day: string, weeks: number): string {
  return calendarDay(dayjs(day).add(weeks, 'week').toDate());
}

/** The filter is a pattern, or plain text when it is none that is valid. */
export function passesFilter(name: string, filter: string): boolean {
  try {
    return new RegExp(filter, 'i').test(name);
  } catch {
    return name.toLowerCase().includes(filter.toLowerCase());
  }
}
