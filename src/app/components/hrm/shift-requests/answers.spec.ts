/*
 * Checks with two tables which answers each decision about a shift's requests yields, and what
 * stands in the way of another shift on a given day. A row holds a description, the input or its
 * result, and the expectation. Answers are turned into short texts first, so that the expectations
 * stay readable.
 */
import type { EmployeeDays } from '../../../../common/hrm/roster-records';
import { MONDAY, shift } from '../../../../testing/roster';
import { drop, pickup } from '../../../../testing/shift-requests';
import {
  type Answer,
  assignSelected,
  createAnOpenShift,
  declineAll,
  reassignShift,
} from './answers';
import { collisionOn } from './collision';

const chosen = pickup('2');
/**
 * The cancelled pickup is still declined in the rows below, because candidates are not filtered by
 * status.
 */
const requests = [drop('1'), chosen, pickup('3', 'CANCELLED')];
/**
 * Here the drop itself is withdrawn, so neither reassigning nor opening the shift yields an
 * answer.
 */
const withdrawn = [drop('1', 'CANCELLED'), chosen, pickup('3')];

// The answer functions run while the table is built, before the first test starts.
it.each<[string, Answer[], string[]]>([
  ['the chosen one gets the shift', reassignShift(requests, chosen), ['REASSIGN_SHIFT 2 for 2']],
  ['nobody is chosen', reassignShift(requests, undefined), []],
  ['its owner keeps it', reassignShift(withdrawn, chosen), []],
  [
    'it becomes an open one',
    createAnOpenShift(requests),
    ['CREATE_OPEN_SHIFT 1', 'DECLINE_REQUEST 2', 'DECLINE_REQUEST 3'],
  ],
  ['its owner keeps it, so it is not opened', createAnOpenShift(withdrawn), []],
  [
    'all are refused',
    declineAll(requests),
    ['FORCE_WORK 1', 'DECLINE_REQUEST 2', 'DECLINE_REQUEST 3'],
  ],
  ['the chosen one gets the open shift', assignSelected(chosen), ['ASSIGN_OPEN_SHIFT 2']],
  ['nobody is chosen for the open shift', assignSelected(undefined), []],
])('answers when %s', (_, answers, expected) => {
  // Gives 'REASSIGN_SHIFT 2 for 2' with an assignee and 'ASSIGN_OPEN_SHIFT 2' without one.
  const texts = answers.map(({ response, request, assigneeShiftRequestId: assignee }) =>
    [response, request.id, ...(assignee ? ['for', assignee] : [])].join(' '),
  );
  expect(texts).toEqual(expected);
});

const absence = { id: '9', startDate: MONDAY, endDate: MONDAY, approvalMessage: null };
const onMonday = (...shifts: ReturnType<typeof shift>[]) => ({ shifts: { [MONDAY]: shifts } });

// An empty object is enough for an unavailability, while a null absence counts as none.
it.each<[string, Partial<EmployeeDays>, string | null]>([
  ['nothing', {}, null],
  [
    'an absence and a shift',
    { ...onMonday(shift('1', '9:00-17:00')), absences: { [MONDAY]: absence } },
    'absence',
  ],
  ['an unavailability', { unavailable: { [MONDAY]: {} } }, 'absence'],
  [
    'no absence and a shift',
    { ...onMonday(shift('1', '9:00-17:00')), absences: { [MONDAY]: null } },
    'shift',
  ],
  [
    'a cancelled and a hidden shift',
    onMonday(
      shift('1', '9:00-17:00', { wasCancelled: true }),
      shift('2', '9:00-17:00', { hiddenShift: true }),
    ),
    null,
  ],
  [
    'a shift on another day',
    { shifts: { '2027-03-02': [shift('1', '9:00-17:00', { shiftDate: '2027-03-02' })] } },
    null,
  ],
])('finds in the way of a shift: %s', (_, days, expected) => {
  // Absences, unavailabilities and shifts are read without a guard, so each row overrides a person
  // with empty records.
  const free = { shifts: {}, loanedShifts: {}, absences: {}, unavailable: {}, absenceRequests: {} };
  expect(collisionOn(MONDAY, { employees: [{ ...free, ...days }] })).toBe(expected);
});

it('finds nothing in the way of somebody without a roster', () => {
  expect(collisionOn(MONDAY, { employees: [] })).toBeNull();
});
