/*
 * Checks how requests are matched with shifts, how rows are sorted and divided by week, and how
 * the bounds of a week are found. The two tables run one shift against several sets of requests
 * and compare only the ids of the requests found. The later cases compare dates around the week of
 * 1 to 7 March 2027.
 */
import type { Shift } from '../../../../common/hrm/roster-records';
import type {
  RequestedShift,
  ShiftRequest,
  ShiftRequestStatus,
} from '../../../../common/hrm/shift-request-records';
import { MONDAY, shift } from '../../../../testing/roster';
import { drop, pickup, shiftRequests } from '../../../../testing/shift-requests';
import { availableShifts, dropRequests, ownShifts, pickupRequests } from './request-matching';
import { boundsOf, otherWeek } from './week-bounds';

/**
 * Both ends belong to the week, so 1 and 7 March are inside, and 28 February and 8 March are
 * outside.
 */
const WEEK = { start: MONDAY, end: '2027-03-07' };
const openPickup = (id: string, status?: ShiftRequestStatus) =>
  pickup(id, status, { shiftType: 'OPEN_SHIFT' });
const requestIds = (rows: { request?: ShiftRequest }[]) => rows.map(({ request }) => request?.id);

// The last value is the id of the request expected. A declined one is still found, because it
// keeps the shift closed to new requests; a withdrawn one does not.
it.each<[string, ShiftRequest[], string | undefined]>([
  ['to drop it', [drop('7')], '7'],
  ['that was declined', [drop('7', 'REJECTED')], '7'],
  ['that was withdrawn', [drop('7', 'CANCELLED')], undefined],
  ['for the open shift with its id', [openPickup('8')], undefined],
  ['of which the open shift’s comes later', [drop('7'), openPickup('8')], '7'],
  ['for another shift', [{ ...drop('7'), shiftId: '2' }], undefined],
])('finds the request on an own shift: %s', (_, requests, expected) => {
  // The shift keeps its row without a request, so that case expects a list holding undefined and
  // not an empty list.
  expect(requestIds(ownShifts([shift('1', '9:00-17:00')], requests))).toEqual([expected]);
});

it.each<[string, Partial<RequestedShift>, ShiftRequest[], (string | undefined)[]]>([
  ['open shift', { shiftType: 'OPEN_SHIFT' }, [drop('7'), openPickup('8'), pickup('9')], ['8']],
  ['colleague’s shift', {}, [openPickup('8'), pickup('9', 'REJECTED')], ['9']],
  ['shift asked for twice', {}, [pickup('8', 'CANCELLED'), pickup('9')], ['8', '9']],
  ['shift that nobody asked for', {}, [], []],
])('finds the requests on an available %s', (_, more, requests, expected) => {
  const shifts = [shiftRequests([], more)];
  expect(requestIds(pickupRequests(shifts, requests))).toEqual(expected);
  const { thisWeek } = availableShifts(shifts, requests, WEEK);
  // availableShifts has one row for each shift, with the last request: 8 and 9 above become 9
  // alone. Where no request is expected, at(-1) gives undefined, which matches a row without one.
  expect(requestIds(thisWeek)).toEqual([expected.at(-1)]);
});

it('sorts by date what counts, and parts the week from those after it', () => {
  const on = (date: string, more: Partial<Shift> = {}) =>
    shift('1', '9:00-17:00', { shiftDate: date, ...more });
  const own = [
    on('2027-03-05'),
    on('2027-03-02'),
    on('2027-03-03', { hiddenShift: true }),
    on('2027-03-04', { wasCancelled: true }),
  ];
  expect(ownShifts(own, []).map((row) => row.shift.shiftDate)).toEqual([
    '2027-03-02',
    '2027-03-05',
  ]);

  const days = ['2027-03-15', '2027-03-08', '2027-03-07', '2027-03-01', '2027-02-28'];
  const available = days.map((shiftDate) => shiftRequests([], { shiftDate }));
  // 28 February is before the week and so belongs to neither list.
  const { thisWeek, later } = availableShifts(available, [], WEEK);
  expect(thisWeek.map((row) => row.shift.shiftDate)).toEqual(['2027-03-01', '2027-03-07']);
  expect(later.map((row) => row.shift.shiftDate)).toEqual(['2027-03-08', '2027-03-15']);
  const drops = days.map((date) => ({ ...drop('7'), date }));
  // dropRequests filters without sorting, so 7 March stays ahead of 1 March as handed in.
  // MyRequestsCtrl sorts once it has the shifts.
  expect(dropRequests(drops, WEEK).map(({ date }) => date)).toEqual(['2027-03-07', '2027-03-01']);
});

it('takes the week from the service, and others by whole weeks, over a change of clocks too', () => {
  // Gives 21 to 27 March. Clocks change on 14 March in the United States and on 28 March in much
  // of Europe, so steps of 7 times 24 hours in local time could miss a date there.
  const days = Array.from({ length: 7 }, (_, day) => ({
    date: `2027-03-2${day + 1}`,
    locked: false,
  }));
  const week = boundsOf(days)!;
  expect(week).toEqual({ start: '2027-03-21', end: '2027-03-27' });
  expect(otherWeek(week, 1)).toEqual({ start: '2027-03-28', end: '2027-04-03' });
  expect(otherWeek(week, -1)).toEqual({ start: '2027-03-14', end: '2027-03-20' });
  // Six days are no week; OwnWeek turns this null into a NoWeek failure.
  expect(boundsOf(days.slice(1))).toBeNull();
});
