import type { CountHeader, CountType } from '../../../../common/inventory/count-records';
import { calendarDay } from '../../../core/clock';
import { isTrue } from '../../../core/database/rows';
import { momentFormat } from '../../../core/format/locale-dates';
import { SQLDateParser } from '../../../core/format/sql-date-parser';
import type { CompanySettings } from '../../../core/server/company-settings.service';
import type { StockTake } from '../../../domain/inventory/stock-take-tables';

/** What a count says of its time. */
export interface CountPeriod {
  /** "yyyy-MM-dd" */
  day: string;
  beforeTrading: boolean;
  /** "HH:mm" of a timed count, else empty. */
  time: string;
}

export function periodOf(count: StockTake): CountPeriod {
  return {
    day: dayIn(count.countDate),
    beforeTrading: isTrue(count.beforeTrading),
    time: timeIn(count.countedDateTimeString),
  };
}

/** The day of a received count; empty where it lacks one. */
export function dayOf({ countDate }: Pick<CountHeader, 'countDate'>): string {
  return countDate ? calendarDay(SQLDateParser.convertCountDate(countDate)) : '';
}

/** "HH:mm" of a local date-time text; the seconds do not count. */
export function timeIn(dateTime: string | null | undefined): string {
  return (dateTime ?? '').slice(11, 16);
}

export function timeOfDay(date: Date): string {
  return momentFormat(date, 'HH:mm');
}

/** The local copy's form of a day: "MM/dd/yyyy". */
export function storedDay(day: string): string {
  const [year, month, date] = day.split('-');
  return `${month}/${date}/${year}`;
}

function dayIn(storedDate: string): string {
  const [month, date, year] = storedDate.split('/');
  return `${year}-${month}-${date}`;
}

/** The local copy's two forms of a counted time; empty without one. */
export function countedTime({ day, time }: Partial<CountPeriod>): {
  instant: number | '';
  text: string;
} {
  if (!time) return { instant: '', text: '' };
  const text = `${day}T${time}:00`;
  return { instant: SQLDateParser.getDateTime(text).getTime(), text };
}

/** Whether the outlet takes several counts a day, each with its time. Rejects when its setting cannot be read. */
export async function takesTimedCounts(
  settings: CompanySettings,
  outletId: string,
): Promise<boolean> {
  const key = 'JUMP_COUNT_MULTIPLE_COUNTS_PER_DAY';
  return String((await settings.getSettingPromise(outletId, key))?.value) === 'true';
}

/** Counts of such a type can be made several times a day, each at a time of its own. */
export function isTimedType(countTypeId: string, countTypes: readonly CountType[]): boolean {
  const type = countTypes.find((known) => known.countTypeId === countTypeId);
  return type?.lineCheck === true;
}
