import { isCalendarDay } from '../../../../core/format/local-day';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';

/** The local day, "yyyy-MM-dd", of an instant or of a day. */
export function dayOf(date: string | null | undefined): string {
  return SQLDateParser.formatDate(date) ?? '';
}

/** As the service keeps a day: the instant at which it begins here. Other dates stay as they are. */
export function asInstant<T extends string | null | undefined>(date: T): T | string {
  return isCalendarDay(date) ? SQLDateParser.getDate(date).toISOString() : date;
}
