import { calendarDay } from '../../core/clock';
import { momentFormat } from '../../core/format/locale-dates';
import { SQLDateParser } from '../../core/format/sql-date-parser';

export const ROSTER_MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

/** Counted from 0. */
export function monthOf(date: string): number {
  return Number(date.slice(5, 7)) - 1;
}

export function movedByDays(date: string, days: number): string {
  return moved(date, (day) => day.setDate(day.getDate() + days));
}

/** The same day of another month of the year; where that month is shorter, it is a day early in the next one. */
export function movedToMonth(date: string, month: number): string {
  return moved(date, (day) => day.setMonth(month));
}

/** "Today", or the name of the weekday. */
export function dayName(date: string, today: string): string {
  return date === today ? 'Today' : momentFormat(date, 'dddd');
}

function moved(date: string, move: (day: Date) => void): string {
  const day = SQLDateParser.getDate(date);
  move(day);
  return calendarDay(day);
}
