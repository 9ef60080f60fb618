import type { DisciplinaryRecord } from '../../../../../common/employees/disciplinary.service';
import { isCalendarDay } from '../../../../core/format/local-day';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';

/** The local day, "yyyy-MM-dd", of an instant or of a day. */
export function dayOf(date: string | number | null | undefined): string {
  return SQLDateParser.formatDate(date) ?? '';
}

/** As the service takes a date: an instant in ISO text, for a day the one at which it begins here. */
export function asInstant(date: string | number | null | undefined): string | null | undefined {
  if (date === null || date === undefined || date === '') return date;
  const isNumber = /^-?\d+$/.test(String(date));
  const instant = isCalendarDay(date)
    ? SQLDateParser.getDate(date)
    : new Date(isNumber ? Number(date) : date);
  return isNaN(instant.getTime()) ? String(date) : instant.toISOString();
}

/** The dates of a record, each in another form. */
export function datesOf<T>(
  { issueDate, releaseDate, followUpDate }: DisciplinaryRecord,
  inForm: (date: string | null | undefined) => T,
) {
  return {
    issueDate: inForm(issueDate),
    releaseDate: inForm(releaseDate),
    followUpDate: inForm(followUpDate),
  };
}
