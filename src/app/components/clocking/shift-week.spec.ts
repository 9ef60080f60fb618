/*
 * Checks how shifts become rows and in what order, when a week counts as empty, and how days are
 * counted. The two builders fill in an ordinary shift and week, so a test states just what
 * differs.
 */
import type { Shift } from '../../../common/hrm/roster-records';
import { dayAfter, isWithoutShifts, shiftRows, type ShiftWeek } from './shift-week';

const shift = (shiftDate: string, more: Partial<Shift> = {}) =>
  ({
    shiftDate,
    rosterSectionId: '5',
    startTime: { display12: '6:00am' },
    endTime: { display12: '2:00pm' },
    hiddenShift: false,
    wasCancelled: false,
    ...more,
  }) as Shift;
const week = (shifts: ShiftWeek['employees'][0]['shifts']) => ({
  start: '2027-03-01',
  end: '2027-03-07',
  employees: [{ shifts }],
});

it('lists the shifts that count by date, with the names of known sections', () => {
  // The 3rd stands before the 1st here, so the expected order can come only from the sort.
  const shifts = week({
    '2027-03-03': [shift('2027-03-03', { rosterSectionId: '9' })],
    '2027-03-01': [shift('2027-03-01'), shift('2027-03-01', { hiddenShift: true })],
    '2027-03-02': null,
    '2027-03-04': [shift('2027-03-04', { wasCancelled: true })],
  });
  expect(shiftRows(shifts, [{ id: '5', description: 'Ovens' }])).toEqual([
    { date: '2027-03-01', time: '6:00am - 2:00pm', section: 'Ovens' },
    { date: '2027-03-03', time: '6:00am - 2:00pm', section: '9' },
  ]);
});

it('tells a week without shifts from one whose shifts were cancelled', () => {
  const cancelled = week({ '2027-03-04': [shift('2027-03-04', { wasCancelled: true })] });
  expect([week({}), cancelled].map(isWithoutShifts)).toEqual([true, false]);
});

it('counts days over the end of a month and the change of the clocks', () => {
  // Where the clocks change on 2027-03-28, going back 7 times 24 hours from midnight of the 29th
  // would end on the 21st.
  expect([dayAfter('2027-02-26', 7), dayAfter('2027-03-29', -7)]).toEqual([
    '2027-03-05',
    '2027-03-22',
  ]);
});
