/*
 * Checks which requests the open and closed lists show for a shift, in what order, and how the
 * filters divide them. Each case builds groups with one mix of states and compares the ids that
 * remain.
 */
import type { ShiftRequest } from '../../../../common/hrm/shift-request-records';
import { drop, pickup, shiftRequests } from '../../../../testing/shift-requests';
import { closedRequests, openRequests, requestsThatCount } from './request-lists';

/**
 * Joined ids check content and order at once: two requests give "1 2", an empty list gives "".
 */
const ids = (requests: readonly ShiftRequest[]) => requests.map(({ id }) => id).join(' ');

// The last two columns differ only where a withdrawn request stands beside a waiting one: both are
// listed, but only the waiting one counts.
it.each([
  ['one that waits', [drop('1')], '1', '1'],
  ['a withdrawn one', [drop('1', 'CANCELLED')], '1', '1'],
  ['one that waits and a withdrawn one', [pickup('1', 'CANCELLED'), drop('2')], '1 2', '2'],
  ['a rejected one as well', [drop('1', 'REJECTED'), drop('2')], '2', '2'],
  ['a new one after an approved one', [drop('1', 'APPROVED'), drop('2')], '2', '2'],
])('lists a shift with %s', (_, requests, listed, counting) => {
  const [group] = openRequests([shiftRequests(requests)]);
  expect([ids(group.requests), ids(requestsThatCount(group))]).toEqual([listed, counting]);
});

// The last case drops the whole group, even its valid first request, because one request names
// another shift.
it.each([
  ['none', []],
  ['answered ones alone', [drop('1', 'REJECTED')]],
  ['an approved one and a withdrawn one', [drop('1', 'APPROVED'), drop('2', 'CANCELLED')]],
  ['one about another shift', [drop('1'), pickup('2', 'PENDING', { shiftId: '9' })]],
])('does not list a shift with %s', (_, requests) => {
  expect(openRequests([shiftRequests(requests)])).toEqual([]);
});

it('lists drops apart from open shifts', () => {
  const groups = [
    shiftRequests([drop('1')]),
    shiftRequests([pickup('2')], { shiftType: 'OPEN_SHIFT' }),
  ];
  const listed = (['all', 'drop', 'open shifts'] as const).map((filter) =>
    ids(openRequests(groups, filter).flatMap(({ requests }) => requests)),
  );
  expect(listed).toEqual(['1 2', '1', '2']);
});

/**
 * Number 3 is withdrawn and so appears in none of the expected lists.
 */
const closed = [pickup('2', 'REJECTED'), pickup('3', 'CANCELLED'), pickup('4', 'APPROVED')];

// The last three columns are the results for all, drops and open shifts. An original request
// replaces the others, even when it is withdrawn itself and nothing remains. Number 5, the chosen
// one, is left out under "drop".
it.each([
  ['SHIFT', drop('1', 'APPROVED'), '1', '1', ''],
  ['SHIFT', drop('1', 'CANCELLED'), '', '', ''],
  ['SHIFT', null, '2 4 5', '2 4', ''],
  ['OPEN_SHIFT', null, '2 4 5', '', '2 4 5'],
] as const)('lists the closed requests of a %s with %o', (shiftType, originalRequest, ...lists) => {
  const chosenRequest = pickup('5', 'APPROVED');
  const groups = [{ shiftType, originalRequest, otherRequests: closed, chosenRequest }];
  const listed = (['all', 'drop', 'open shifts'] as const).map((filter) =>
    ids(closedRequests(groups, filter)),
  );
  expect(listed).toEqual(lists);
});
