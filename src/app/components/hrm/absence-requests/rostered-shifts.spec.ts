/*
 * Checks which rostered shifts fall on the days of an absence request, and how a period narrows
 * them. The tests share a person with two shifts on Monday, one on Tuesday and none on Wednesday,
 * and vary that record through days(). Shifts are compared by id, so order counts too.
 */
import type { EmployeeDays } from '../../../../common/hrm/roster-records';
import { MONDAY, shift } from '../../../../testing/roster';
import { collidingShifts, shiftsWithin } from './rostered-shifts';

const [TUESDAY, WEDNESDAY] = ['2027-03-02', '2027-03-03'];

const own = {
  [MONDAY]: [shift('1', '9:00-12:00'), shift('2', '18:00-23:00')],
  [TUESDAY]: [shift('3', '9:00-17:00', { shiftDate: TUESDAY })],
  [WEDNESDAY]: [],
};
/**
 * Tuesday's null still makes it an absence day: collidingShifts looks for the date as a key with
 * "in" and ignores the value.
 */
const absenceRequests = { [MONDAY]: {}, [TUESDAY]: null, [WEDNESDAY]: {} };
const days = (more: Partial<EmployeeDays> = {}) => ({
  employees: [
    { shifts: own, loanedShifts: {}, absences: {}, unavailable: {}, absenceRequests, ...more },
  ],
});
const loaned = shift('4', '9:00-17:00', { shiftDate: TUESDAY });

it.each([
  ['on every day of the absence', days(), ['1', '2', '3']],
  ['on no other day', days({ absenceRequests: { [TUESDAY]: {} } }), ['3']],
  ['in another outlet alone, if any', days({ loanedShifts: { [TUESDAY]: [loaned] } }), ['4']],
  ['in the own outlet without any', days({ loanedShifts: { [MONDAY]: [] } }), ['1', '2', '3']],
  [
    'that are not cancelled',
    days({ shifts: { [MONDAY]: [shift('1', '9:00-12:00', { wasCancelled: true })] } }),
    [],
  ],
  ['of a known person', { employees: [] }, []],
])('an absence collides with shifts %s', (_, employeeShifts, expected) => {
  expect(collidingShifts(employeeShifts).map(({ id }) => id)).toEqual(expected);
});

// Both ends of the period are included, so Monday to Monday keeps both of Monday's shifts. The
// dates compare correctly as text because they are written year first with padded numbers.
it.each([
  [MONDAY, MONDAY, ['1', '2']],
  [TUESDAY, WEDNESDAY, ['3']],
  [WEDNESDAY, '2027-03-09', []],
])('an absence from %s to %s leaves other shifts alone', (startDate, endDate, expected) => {
  const shifts = shiftsWithin(collidingShifts(days()), { startDate, endDate });
  expect(shifts.map(({ id }) => id)).toEqual(expected);
});
