import type { Shift } from '../../../../common/hrm/roster-records';
import type { RequestedShift, ShiftRequest } from '../../../../common/hrm/shift-request-records';
import { inOrderOf } from '../../../core/format/in-order-of';
import { isVisible } from '../roster-rules';
import { isWithin, type WeekBounds } from './week-bounds';

/** A shift, and what the person has asked about it. */
export interface AskedShift<S> {
  shift: S;
  request?: ShiftRequest;
}

/** A shift and one of the requests about it. */
export type AskedRow = Required<AskedShift<RequestedShift>>;

export function isDrop({ requestType }: Pick<ShiftRequest, 'requestType'>): boolean {
  return requestType !== 'CAN_WORK';
}

/** An assigned shift and an open one can have the same id. */
export function isAbout(
  { shiftType, shiftId }: Pick<RequestedShift, 'shiftType' | 'shiftId'>,
  request: ShiftRequest,
): boolean {
  return request.shiftType === shiftType && request.shiftId === shiftId;
}

/** Nothing more can be asked about a shift while the manager has not answered, or has declined. */
export function isOpenToRequests(request: ShiftRequest | undefined): boolean {
  return request?.status !== 'PENDING' && request?.status !== 'REJECTED';
}

/** The person's shifts that count, by date, with the requests to drop them. */
export function ownShifts(
  shifts: readonly Shift[],
  requests: readonly ShiftRequest[],
): AskedShift<Shift>[] {
  const drops = requests.filter(isListedDrop);
  return shifts
    .filter(isVisible)
    .map((shift) => {
      const asked = { shiftType: 'SHIFT', shiftId: shift.id } as const;
      return { shift, request: drops.findLast((request) => isAbout(asked, request)) };
    })
    .sort(byDate);
}

/** What the person may ask to work, by date; of several requests on a shift the last one counts. */
export function availableShifts(
  shifts: readonly RequestedShift[],
  requests: readonly ShiftRequest[],
  week: WeekBounds,
): Record<'thisWeek' | 'later', AskedShift<RequestedShift>[]> {
  const rows = shifts
    .map((shift) => ({ shift, request: pickupsOf(shift, requests).at(-1) }))
    .sort(byDate);
  return {
    thisWeek: rows.filter(({ shift }) => isWithin(week, shift.shiftDate)),
    later: rows.filter(({ shift }) => shift.shiftDate > week.end),
  };
}

/** A row for every request to work a shift that is still to be had, whatever its week. */
export function pickupRequests(
  shifts: readonly RequestedShift[],
  requests: readonly ShiftRequest[],
): AskedRow[] {
  return shifts
    .flatMap((shift) => pickupsOf(shift, requests).map((request) => ({ shift, request })))
    .sort(byDate);
}

/** The requests of the week to drop an own shift, unless they were approved or withdrawn. */
export function dropRequests(requests: readonly ShiftRequest[], week: WeekBounds): ShiftRequest[] {
  return requests.filter((request) => isListedDrop(request) && isWithin(week, request.date));
}

export const byDate = inOrderOf(({ shift }: { shift: { shiftDate: string } }) => shift.shiftDate);

function isListedDrop(request: ShiftRequest): boolean {
  return request.shiftType === 'SHIFT' && isDrop(request) && !isOpenToRequests(request);
}

function pickupsOf(shift: RequestedShift, requests: readonly ShiftRequest[]): ShiftRequest[] {
  return requests.filter(
    (request) => isAbout(shift, request) && !isDrop(request) && request.status !== 'APPROVED',
  );
}
