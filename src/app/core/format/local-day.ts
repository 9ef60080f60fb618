import { calendarDay } from '../clock';

/** A calendar day as some records of the service carry it: year, month (1 to 12), day. */
export type DayList = readonly (number | string)[];

/** Midnight of that day where the device is. */
export function localDay([year, month, day]: DayList): Date {
  return new Date(Number(year), Number(month) - 1, Number(day));
}

/** Whether a text from outside, such as a part of an address, is a "yyyy-MM-dd" day that there is. */
export function isCalendarDay(text: unknown): text is string {
  if (typeof text !== 'string' || !/^[12]\d{3}-\d\d-\d\d$/.test(text)) return false;
  return calendarDay(localDay(text.split('-'))) === text;
}
