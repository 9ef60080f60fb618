import type { TrackedCase } from '../../../../common/operations/case-records';

export interface CaseCounts {
  open: number;
  overdue: number;
  closed: number;
}

/** By the code of the cases' type. */
export type CaseTotals = Partial<Record<string, CaseCounts>>;

/** Among all cases, an overdue one is also open, and days are those of UTC. */
export function countsOfAll(
  cases: readonly TrackedCase[],
  types: readonly string[],
  now: number,
): CaseTotals {
  const totals = noneOf(types);
  for (const one of cases) {
    const counts = totals[one.type ?? ''];
    if (!counts) continue;
    if (isClosed(one)) counts.closed++;
    else {
      counts.open++;
      if (isPastUtcMidnight(one, now)) counts.overdue++;
    }
  }
  return totals;
}

/** Among somebody's own cases each counts once, and what is due today is not overdue but for complaints. */
export function countsOfAssigned(
  cases: readonly TrackedCase[],
  now: number,
  today: string,
): CaseTotals {
  const totals = noneOf(['COMPLAINT', 'ISSUE', 'REQUEST']);
  for (const one of cases) {
    const counts = totals[one.type ?? ''];
    if (!counts) continue;
    const isOverdue =
      one.type === 'COMPLAINT' ? isPastUtcMidnight(one, now) : !one.dateDue || one.dateDue < today;
    if (isClosed(one)) counts.closed++;
    else if (isOverdue) counts.overdue++;
    else counts.open++;
  }
  return totals;
}

function noneOf(types: readonly string[]): CaseTotals {
  return Object.fromEntries(types.map((type) => [type, { open: 0, overdue: 0, closed: 0 }]));
}

function isClosed({ status }: TrackedCase): boolean {
  return status === 'Closed';
}

/** What has no due date counts as overdue. */
function isPastUtcMidnight({ dateDue }: TrackedCase, now: number): boolean {
  return !dateDue || Date.parse(dateDue) < now;
}
