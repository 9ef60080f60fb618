import type { SubTaskRecord } from '../../../common/checklists/checklist-records';
import { userLocaleDate } from '../../core/format/locale-dates';
import { SQLDateParser } from '../../core/format/sql-date-parser';

/** Minutes since midnight of "18:30", "18" or "6:30 pm"; null for a text that is no time. */
export function minutesOfDay(text: string | null | undefined): number | null {
  const [hours, minutes = 0] = (text ?? '').split(':').map((part) => parseInt(part, 10));
  const inDay = on24Hours(hours, text ?? '') * 60 + minutes;
  return Number.isNaN(inDay) ? null : inDay;
}

function on24Hours(hours: number, text: string): number {
  if (/p/i.test(text)) return (hours % 12) + 12;
  return /a/i.test(text) ? hours % 12 : hours;
}

/** The same as "18:30"; a text that is no time stays as it is. */
export function clockTime(text: string | null | undefined): string | null | undefined {
  const minutes = minutesOfDay(text);
  if (minutes === null) return text;
  const two = (n: number) => String(n).padStart(2, '0');
  return `${two(Math.trunc(minutes / 60))}:${two(minutes % 60)}`;
}

/** The time as people of the locale write it; one with seconds stays as it is. */
export function deadlineText(locale: string | null, text: string): string {
  const minutes = minutesOfDay(text);
  if (minutes === null || /^\d+:\d+:\d+$/.test(text)) return text;
  return userLocaleDate(locale, new Date(2000, 0, 1, 0, minutes), 'LT');
}

/**
 * When a sub-task of the business date is due. That day ends at the cut-off of the next morning: what is due before the
 * cut-off is due then.
 */
export function deadlineOf(
  minutes: number,
  businessDate: string,
  cutOff: string | null | undefined,
): Date {
  const deadline = SQLDateParser.getDate(businessDate);
  const isNextMorning = (minutesOfDay(cutOff) ?? 0) > minutes;
  deadline.setDate(deadline.getDate() + (isNextMorning ? 1 : 0));
  deadline.setMinutes(minutes);
  return deadline;
}

/** How the mark of a sub-task's deadline looks at a moment. */
export function deadlineLook(
  { completeByTime, result }: Pick<SubTaskRecord, 'completeByTime' | 'result'>,
  day: { businessDate: string; cutOff: string | null | undefined; now: number },
): 'done' | 'ahead' | 'missed' {
  const minutes = minutesOfDay(completeByTime);
  if (result?.completed || minutes === null) return 'done';
  const deadline = deadlineOf(minutes, day.businessDate, day.cutOff);
  return day.now < deadline.getTime() ? 'ahead' : 'missed';
}
