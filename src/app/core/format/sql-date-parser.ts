import dayjs from 'dayjs/esm';
import { calendarDay } from '../clock';
import { type DayList, localDay, localTime } from './local-day';
import { convertLocalDateToUserLocale } from './locale-dates';

const DAY = /^\d{4}-\d\d-\d\d$/;
const DAY_AND_TIME = /^\d{4}-\d\d-\d\dT\d\d/;

/** Between the service's dates, which are text, and dates in local time. */
export const SQLDateParser = {
  /** Local midnight of a "yyyy-MM-dd" day. */
  getDate(day: string): Date {
    return localDay(day.split('-'));
  },

  /** Local time of a "yyyy-MM-ddTHH:mm" text; a fraction of a second or a zone behind it does not count. */
  getDateTime(text: string): Date {
    const [year, month, rest = ''] = text.split('-');
    const [day, time] = rest.split('T');
    const [hours, minutes, seconds = '0'] = (time ?? '00:00').split(':');
    const [y, m, d, h, min, s] = [year, month, day, hours, minutes, seconds].map((part) =>
      parseInt(part, 10),
    );
    return localTime(y, m - 1, d, h, min, s);
  },

  /** A "yyyy-MM-dd" day as people of the locale write it in numbers. */
  getDateLocale(locale: string | null, day: string): string {
    return convertLocalDateToUserLocale(locale, day.split('-'));
  },

  /** "yyyy-MM-dd" of the local day. A text that is no date comes back as it is, and so does a missing value. */
  formatDate<T extends Date | number | string | null | undefined>(
    value: T,
  ): string | Extract<T, null | undefined> {
    if (value === null || value === undefined) return value as Extract<T, null | undefined>;
    const date = readDate(value);
    return isNaN(date.getTime()) ? String(value) : calendarDay(date);
  },

  /** Local midnight of a [year, month, day]. */
  convertCountDate(day: DayList): Date {
    return localDay(day);
  },
};

function readDate(value: Date | number | string): Date {
  if (value instanceof Date) return value;
  if (typeof value === 'number' || /^\d+$/.test(value)) return new Date(Number(value));
  if (DAY.test(value)) return localDay(value.split('-'));
  return DAY_AND_TIME.test(value) ? dayjs(value).toDate() : new Date(NaN);
}
