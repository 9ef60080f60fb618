/*
 * Makes requests by staff about shifts that already exist, so it has to run after the rosters have
 * been built. Each call of `add` files one or more requests under a single shift, in the order
 * given, and ids run on from 77001 across all of them.
 */
import type { Dayjs } from 'dayjs';
import type { Hrm, ShiftRequestRecord } from './hrm';
import { isOf } from './rosters';
import { dayAfter } from './weeks';

type Request = Pick<ShiftRequestRecord, 'requesterId' | 'requestType'> &
  Partial<ShiftRequestRecord>;

/** Requests in every state, most of them about today's shifts. */
export function sampleShiftRequests(
  { shifts, openShifts }: Pick<Hrm, 'shifts' | 'openShifts'>,
  now: Dayjs,
): ShiftRequestRecord[] {
  const all: ShiftRequestRecord[] = [];
  const add = (
    shift: Pick<ShiftRequestRecord, 'shiftType' | 'shiftId'>,
    ...requests: Request[]
  ) => {
    for (const request of requests) {
      const id = String(77_001 + all.length);
      // The request is spread last, so its own status or note replaces the defaults; left out, it
      // is pending and without a note.
      all.push({ id, ...shift, status: 'PENDING', requesterNote: null, ...request });
    }
  };
  // Takes the person's first shift today, and throws when they have none.
  const shiftOf = (personId: string) => ({
    shiftType: 'SHIFT' as const,
    shiftId: shifts.find(isOf(personId, dayAfter(now)))!.id,
  });
  // `place` is the index in `openShifts`, so the order of that list matters: 1 is the shift 76001
  // at the bar.
  const openShift = (place: number) => ({
    shiftType: 'OPEN_SHIFT' as const,
    shiftId: openShifts[place].id,
  });

  // She took it over from a colleague, and now can't work either.
  add(
    shiftOf('3107'),
    { requesterId: '3205', requestType: 'PREFER_NOT_WORK', status: 'APPROVED' },
    { requesterId: '3107', requestType: 'CAN_WORK', status: 'APPROVED' },
    { requesterId: '3107', requestType: 'CANNOT_WORK', requesterNote: 'My train is cancelled.' },
  );
  // The open shift with the id of her own.
  add(openShift(0), { requesterId: '3102', requestType: 'CAN_WORK' });
  add(
    openShift(1),
    { requesterId: '3205', requestType: 'CAN_WORK', status: 'CANCELLED' },
    { requesterId: '3108', requestType: 'CAN_WORK', requesterNote: 'Straight before my own' },
    { requesterId: '3103', requestType: 'CAN_WORK' },
  );
  // Absent on that day.
  add(openShift(2), {
    requesterId: '3105',
    requestType: 'CAN_WORK',
    requesterNote: 'Back earlier than planned',
  });
  add(shiftOf('3106'), {
    requesterId: '3106',
    requestType: 'PREFER_NOT_WORK',
    status: 'REJECTED',
    requesterNote: 'The match is on.',
  });
  add(shiftOf('3104'), {
    requesterId: '3104',
    requestType: 'CANNOT_WORK',
    status: 'CANCELLED',
  });
  add(shiftOf('4103'), {
    requesterId: '4103',
    requestType: 'CANNOT_WORK',
    requesterNote: 'Dentist',
  });
  return all;
}
