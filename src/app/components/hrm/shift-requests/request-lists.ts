import type {
  ClosedShiftRequestGroup,
  RequestedShiftType,
  ShiftRequest,
  ShiftRequestGroup,
} from '../../../../common/hrm/shift-request-records';

export type RequestFilter = 'all' | 'drop' | 'open shifts';

/** The shifts with requests to answer, each without those that have been answered. */
export function openRequests(
  groups: readonly ShiftRequestGroup[],
  filter: RequestFilter = 'all',
): ShiftRequestGroup[] {
  return groups.filter(fits(filter)).flatMap((group) => {
    // An approved request settles a shift, until somebody asks again.
    const isSettled =
      !group.requests.some(isPending) && group.requests.some(({ status }) => status === 'APPROVED');
    const requests = group.requests.filter(
      ({ status }) => status === 'PENDING' || status === 'CANCELLED',
    );
    const areOfShift = requests.every(({ shiftId }) => shiftId === group.shiftId);
    return requests.length && areOfShift && !isSettled ? [{ ...group, requests }] : [];
  });
}

/** What there is to tell of a shift: the requests that wait, or the withdrawn ones when none does. */
export function requestsThatCount({ requests }: ShiftRequestGroup): ShiftRequest[] {
  const waiting = requests.filter(isPending);
  return waiting.length ? waiting : requests;
}

/** The answered requests. Of a shift that its owner asked to drop, that request stands for all. */
export function closedRequests(
  groups: readonly ClosedShiftRequestGroup[],
  filter: RequestFilter = 'all',
): ShiftRequest[] {
  return groups
    .filter(fits(filter))
    .flatMap(({ originalRequest, otherRequests, chosenRequest }) => {
      if (originalRequest) return [originalRequest];
      // Who took over a dropped shift did not ask to drop one.
      return filter === 'drop' || !chosenRequest
        ? otherRequests
        : [...otherRequests, chosenRequest];
    })
    .filter(({ status }) => status === 'APPROVED' || status === 'REJECTED');
}

export function isPending({ status }: ShiftRequest): boolean {
  return status === 'PENDING';
}

function fits(filter: RequestFilter) {
  const wanted = { all: null, drop: 'SHIFT', 'open shifts': 'OPEN_SHIFT' }[filter];
  return ({ shiftType }: { shiftType: RequestedShiftType }) => !wanted || shiftType === wanted;
}
