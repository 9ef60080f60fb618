import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { movedByDays } from '../../roster-dates';

/** The first day on which an absence may begin, as the outlet's setting restricts it. Its weeks begin on Monday. */
export function earliestDate(restriction: unknown, today: string): string {
  const sinceMonday = (SQLDateParser.getDate(today).getDay() + 6) % 7;
  if (restriction === 'CURRENT_WEEK') return movedByDays(today, 7 - sinceMonday);
  if (restriction === 'NEXT_WEEK') return movedByDays(today, 14 - sinceMonday);
  const days = Number(restriction ?? 0);
  return Number.isInteger(days) ? movedByDays(today, days) : today;
}
