/*
 * Reduces a plan to one badge, where delivery outranks the due date.
 */
import dayjs from 'dayjs/esm';
import type { PlanHeader } from '../../../../common/transactions/production-plan-records';

/** A plan's badge and its style; both empty for a day that is none. */
export interface PlanBadge {
  productionState: string;
  productionStateClass: string;
}

const badge = (productionState: string, productionStateClass: string): PlanBadge => ({
  productionState,
  productionStateClass,
});

/** Today is "yyyy-MM-dd". */
export function productionState(
  { delivered, dueDate }: Partial<PlanHeader>,
  today: string,
): PlanBadge {
  // Null and a missing value count as delivered too.
  if (delivered !== false) return badge('COMPLETED', 'inline-badge-balanced');
  // dayjs would take undefined for the present moment, so the given day stands in; null becomes
  // invalid.
  const due = dayjs(dueDate === undefined ? today : dueDate);
  if (!due.isValid()) return badge('', '');
  // Year first and padded with zeros, days compare correctly as text.
  const day = due.format('YYYY-MM-DD');
  if (day < today) return badge('NOT COMPLETE', 'inline-badge-warning');
  return day === today
    ? badge('ACTIVE', 'inline-badge-calm')
    : badge('PLANNING', 'inline-badge-energized');
}
