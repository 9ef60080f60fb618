import type { CountHeader } from '../../../../common/inventory/count-records';
import { calendarDay } from '../../../core/clock';
import { SQLDateParser } from '../../../core/format/sql-date-parser';
import type { StockTake } from '../../../domain/inventory/stock-take-tables';
import { type CountPeriod, dayOf, timeIn } from './count-period';

export const COVERED = 'You already have a stock take that was saved for this time period.';

/** The submitted counts that a count in hand may collide with: the outlet's others of its type. */
export function otherCounts<C extends CountHeader>(
  counts: readonly C[],
  { id, typeId, companyId }: Pick<StockTake, 'id' | 'typeId' | 'companyId'>,
): C[] {
  return counts.filter(
    (count) =>
      count.id !== id &&
      (count.typeId ?? typeId) === typeId &&
      (count.companyId ?? companyId) === companyId,
  );
}

/** The first submitted count with a counted time on the same day at the same minute. */
export function countAtSameTime<C extends CountHeader>(
  period: CountPeriod,
  counts: readonly C[],
): C | undefined {
  return counts.find(
    (count) => dayOf(count) === period.day && timeIn(count.countedDateTimeString) === period.time,
  );
}

/**
 * The first submitted count without a counted time that covers the same trading period: of the same day with the
 * same before-trading value, or after trading on the day before while this one is before trading.
 * The first other count of the day before ends the search.
 */
export function countOfSameTrading<C extends CountHeader>(
  period: CountPeriod,
  counts: readonly C[],
): C | undefined {
  const dayBefore = previousDay(period.day);
  for (const count of counts) {
    if (count.countedDateTime) continue;
    const day = dayOf(count);
    if (day === period.day && count.beforeTrading === period.beforeTrading) return count;
    if (day === dayBefore) {
      return count.beforeTrading === false && period.beforeTrading ? count : undefined;
    }
  }
  return undefined;
}

export function previousDay(day: string): string {
  const date = SQLDateParser.getDate(day);
  date.setDate(date.getDate() - 1);
  return calendarDay(date);
}
