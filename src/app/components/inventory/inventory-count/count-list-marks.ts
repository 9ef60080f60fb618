import type { CountHeader } from '../../../../common/inventory/count-records';
import { localDay } from '../../../core/format/local-day';
import type { ListedCount } from './count-hand-over';

const LOCKED = '2';

export interface MarkRules {
  /** The type allows several counts a day, each with a time. */
  isJumpCount: boolean;
  /** The outlet takes such times. */
  showJumpCountTime: boolean;
}

/** A locked count locks every count behind it, in the service's order: the latest comes first. */
export function markedCounts(counts: readonly CountHeader[], rules: MarkRules): ListedCount[] {
  let locked = false;
  return counts.map((count) => {
    locked ||= isLocked(count);
    return {
      ...count,
      status: locked ? LOCKED : count.status,
      // One without its day stands behind the others.
      convertedCountDate: localDay(count.countDate ?? [0, 1, 1]),
      canEdit: !rules.isJumpCount || fitsSetting(count, rules.showJumpCountTime),
    };
  });
}

export function isLocked({ status }: CountHeader): boolean {
  return String(status) === LOCKED;
}

export function canBeChanged(count: ListedCount): boolean {
  return count.canEdit && !isLocked(count);
}

/** By date and time, the latest first; counts without a time stand behind those of the day that have one. */
export function latestFirst(counts: readonly ListedCount[]): ListedCount[] {
  return [...counts].sort(
    (a, b) =>
      b.convertedCountDate.getTime() - a.convertedCountDate.getTime() ||
      (b.countedDateTimeString ?? '').localeCompare(a.countedDateTimeString ?? ''),
  );
}

/** A count that was taken under the other setting cannot be edited. */
function fitsSetting({ countedDateTimeString: time }: CountHeader, showJumpCountTime: boolean) {
  return showJumpCountTime ? Boolean(time) : time === null || time === undefined;
}
