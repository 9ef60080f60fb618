import { dayName, monthOf, movedByDays, movedToMonth } from './roster-dates';
import { shift } from '../../../testing/roster';
import { shiftText, shownTimes, timeOfDay } from '../../core/format/shift-text';

it.each([
  ['2027-03-26', 7, '2027-04-02'],
  // Clocks change in between.
  ['2027-03-28', -7, '2027-03-21'],
  ['2027-01-03', -7, '2026-12-27'],
])('moves %s by %i days to %s', (date, days, expected) => {
  expect(movedByDays(date, days)).toBe(expected);
});

it.each([
  ['2027-01-31', 1, '2027-03-03'],
  ['2028-01-31', 1, '2028-03-02'],
  ['2027-12-15', 0, '2027-01-15'],
])('moves %s to month %i of the same year: %s', (date, month, expected) => {
  expect(movedToMonth(date, month)).toBe(expected);
});

it('names days', () => {
  expect(['2027-03-05', '2027-03-06'].map((day) => dayName(day, '2027-03-05'))).toEqual([
    'Today',
    'Saturday',
  ]);
  expect(monthOf('2027-01-31')).toBe(0);
});

it.each([
  ['09:00', '17:30', false, '9:00-17:30'],
  ['22:00', '02:05', false, '22:00-2:05'],
  ['00:00', '06:00', false, '0:00-6:00'],
  ['09:00', '17:30', true, '9:00-CL'],
])('writes a shift from %s to %s, until closing %s: %s', (start, end, toClose, expected) => {
  expect(shiftText(start, end, toClose)).toBe(expected);
});

it('reads the time of a shift', () => {
  expect(timeOfDay({ hour24: 9, minute: 5, display12: '', display24: '' })).toBe('09:05');
});

it('shows the times of a shift, or the one that there is', () => {
  const whole = shift('1', '9:00-17:30');
  const endTime = { ...whole.endTime, display12: null as never };
  expect([whole, { ...whole, endTime }].map(shownTimes)).toEqual(['9:00 - 17:30', '9:00']);
});
