import { calendarDay } from '../clock';

/** A calendar day as some records of the service carry it: year, month (1 to 12), day. */
export type DayList = readonly (number | string)[];

/** Midnight of that day where the device is. */
export function localDay([year, month, day]: DayList): Date {
  return localTime(Number(year), Number(month) - 1, Number(day));
}

/** What `new Date` makes of it, except that it takes the years below 100 for 19xx. */
export function localTime(year: number, month: number, day: number, ...time: number[]): Date {
  const date = new Date(year, month, day, ...time);
  if (year < 100) date.setFullYear(year, month, day);
  return date;
}

/** Whether a text from outside, such as a part of an address, is a "yyyy-MM-dd" day that there is, from 1900 on. */
export function isCalendarDay(text: unknown): text is string {
  if (typeof text !== 'string' || !/^(19|2\d)\d\d-\d\d-\d\d$/.test(text)) return false;
  return calendarDay(localDay(text.split('-'))) === text;
}
