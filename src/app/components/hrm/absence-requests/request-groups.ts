/*
 * Sorts absence requests into one group per status for display, leaving out withdrawn ones.
 */
import type { AbsenceRequest } from '../../../../common/hrm/absence-records';
import { inOrderOf } from '../../../core/format/in-order-of';

export interface RequestGroup {
  status: AbsenceRequest['status'];
  name: string;
  requests: AbsenceRequest[];
}

/**
 * The order of these keys is the order of the groups.
 */
const NAMES: Record<AbsenceRequest['status'], string> = {
  PENDING: 'Pending',
  APPROVED: 'Approved',
  REJECTED: 'Rejected',
};

/** By their answers, the earliest absence first. Withdrawn requests are nobody's business any more. */
export function requestGroups(requests: readonly AbsenceRequest[]): RequestGroup[] {
  // `filter` makes a new array, so sorting leaves the caller's list untouched.
  const kept = requests
    .filter(({ cancelledByEmployee }) => !cancelledByEmployee)
    .sort(inOrderOf(({ startDate }) => startDate));
  // A status without requests still gets its group, with an empty list.
  return (Object.keys(NAMES) as AbsenceRequest['status'][]).map((status) => ({
    status,
    name: NAMES[status],
    requests: kept.filter((request) => request.status === status),
  }));
}
