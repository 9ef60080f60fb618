import dayjs from 'dayjs/esm';
import localizedFormat from 'dayjs/esm/plugin/localizedFormat';
import './date-locales';
import { type DayList, localDay } from './local-day';

dayjs.extend(localizedFormat);

/**
 * A date, epoch milliseconds, which may be a text, or a date text, which is local time when it names no zone. A text may
 * hold the time of day alone. One that is no date shows as it came.
 */
export type DateValue = Date | number | string;

const DEFAULT_LOCALE = 'en';

/** A date as people of the locale write it; a missing value shows nothing. `L` is the numeric date, `LT` the time of day. */
export function userLocaleDate(
  locale: string | null,
  value: DateValue | null | undefined,
  pattern?: string,
): string {
  return format(dateLocale(locale), value, pattern || 'L');
}

/** The same for records that carry their day as [year, month, day]. */
export function convertLocalDateToUserLocale(
  locale: string | null,
  value: DateValue | DayList | null | undefined,
  pattern?: string,
): string {
  return userLocaleDate(locale, isDayList(value) ? localDay(value) : value, pattern);
}

/** A date that leaves the current year out. */
export function userLocaleDateShort(
  locale: string | null,
  currentYear: number,
  value: DateValue | null | undefined,
  pattern?: string,
): string {
  // The separator on each side goes with the year, but a full stop before it belongs to the month.
  return userLocaleDate(locale, value, pattern).replace(new RegExp(`[^.]?${currentYear}.?`), '');
}

/** The day that a value stands for in UTC, the same in every time zone. */
export function convertToTrueDate(
  locale: string | null,
  value: DateValue | DayList | null | undefined,
  pattern?: string,
): string {
  if (value === null || value === undefined) return '';
  const date = isDayList(value) ? localDay(value) : utcReading(new Date(withMilliseconds(value)));
  const isDate = !isNaN(date.getTime());
  return userLocaleDate(locale, isDate || isDayList(value) ? date : value, pattern);
}

/** A date in a fixed pattern, whatever the locale. */
export function momentFormat(value: DateValue | null | undefined, pattern: string): string {
  return format(DEFAULT_LOCALE, value, pattern);
}

function format(locale: string, value: DateValue | null | undefined, pattern: string): string {
  if (value === null || value === undefined) return '';
  const isTime = typeof value === 'string' && TIME_OF_DAY.test(value);
  const date = dayjs(isTime ? `2000-01-01T${value}` : withMilliseconds(value));
  const canShow = date.isValid() && !(isTime && showsDay(pattern));
  if (canShow) return date.locale(locale).format(pattern);
  return typeof value === 'string' ? value : '';
}

const TIME_OF_DAY = /^\d\d:\d\d(:\d\d(\.\d+)?)?$/;

/** Some records carry them as a text, which the date library would take for a day long past. */
function withMilliseconds(value: DateValue): DateValue {
  return typeof value === 'string' && /^\d{13}$/.test(value) ? Number(value) : value;
}

/** Whether the pattern has more in it than hours, minutes and seconds. */
function showsDay(pattern: string): boolean {
  return /[^\WhHmsSAa]/.test(pattern.replace(/\[.*?\]|LTS?/g, ''));
}

/** The local date whose clock shows what the UTC clock shows at that instant. */
function utcReading(instant: Date): Date {
  return new Date(
    instant.getUTCFullYear(),
    instant.getUTCMonth(),
    instant.getUTCDate(),
    instant.getUTCHours(),
    instant.getUTCMinutes(),
    instant.getUTCSeconds(),
  );
}

function isDayList(value: unknown): value is DayList {
  return Array.isArray(value);
}

/** A list asks for it with every date, and asking the browser takes its time. */
const dateLocales = new Map<string | null, string>();

function dateLocale(locale: string | null): string {
  const known = dateLocales.get(locale) ?? findDateLocale(locale);
  dateLocales.set(locale, known);
  return known;
}

/** The date library's name for a device's locale such as "en_gb" or "zh-hans-cn". */
function findDateLocale(locale: string | null): string {
  const [language, ...others] = (locale ?? '').toLowerCase().split(/[-_]/);
  const region = others.find((part) => /^([a-z]{2}|\d{3})$/.test(part));
  const known = [`${language}-${region}`, language].find((name) => name in dayjs.Ls);
  // The library knows some English regions only, and takes the others for American.
  if (known === 'en' && region && !monthComesFirst(`en-${region}`)) return 'en-gb';
  return known ?? DEFAULT_LOCALE;
}

function monthComesFirst(language: string): boolean {
  return new Intl.DateTimeFormat(language).formatToParts()[0].type === 'month';
}
