import type { CountHeader } from '../../../../../common/inventory/count-records';
import { countAtSameTime, previousDay } from '../count-conflicts';
import { type CountPeriod, dayOf } from '../count-period';

const TRADING_STARTS = 11;

/** Today's count is taken before trading when the list was entered before 11:00; one of another day never is. */
export function isBeforeTradingByDefault(day: string, today: string, enteredAt: Date): boolean {
  return day === today && enteredAt.getHours() < TRADING_STARTS;
}

/** From the day of the last submitted count to today; any day when there is none. */
export function isAllowedCountDate(
  day: string,
  lastCountDay: string | null,
  today: string,
): boolean {
  return lastCountDay === null || (lastCountDay <= day && day <= today);
}

/**
 * The submitted count that leaves no room for a new one. Timed and other counts never meet.
 * Stricter than the editor's rule: once a day is counted after trading, no count of that day can begin.
 */
export function conflictingCount<C extends CountHeader>(
  period: CountPeriod,
  submitted: readonly C[],
): C | undefined {
  if (period.time) return countAtSameTime(period, submitted);
  return submitted.find((count) => !count.countedDateTime && leavesNoRoom(count, period));
}

function leavesNoRoom(count: CountHeader, { day, beforeTrading }: CountPeriod): boolean {
  if (count.beforeTrading === true) return beforeTrading && dayOf(count) === day;
  if (count.beforeTrading !== false) return false;
  return dayOf(count) === day || (beforeTrading && dayOf(count) === previousDay(day));
}
