/*
 * Checks the earliest absence date against a table of restriction, today and expected day: week
 * names, day counts given as text, and values that restrict nothing.
 */
import { earliestDate } from './earliest-date';

// 2024-05-15 is a Wednesday, two days after Monday, so CURRENT_WEEK adds 7 - 2 = 5 days.
it.each([
  ['CURRENT_WEEK', '2024-05-15', '2024-05-20'],
  ['CURRENT_WEEK', '2024-05-19', '2024-05-20'],
  ['CURRENT_WEEK', '2024-05-20', '2024-05-27'],
  ['NEXT_WEEK', '2024-05-15', '2024-05-27'],
  ['NEXT_WEEK', '2024-05-19', '2024-05-27'],
  ['NEXT_WEEK', '2024-05-20', '2024-06-03'],
  ['NEXT_WEEK', '2024-12-25', '2025-01-06'],
  ['0', '2024-05-15', '2024-05-15'],
  ['', '2024-05-15', '2024-05-15'],
  ['10', '2024-05-15', '2024-05-25'],
  ['1', '2024-12-31', '2025-01-01'],
  ['SOON', '2024-05-15', '2024-05-15'],
  [undefined, '2024-05-15', '2024-05-15'],
])('with "%s" on %s, an absence may begin on %s', (restriction, today, expected) => {
  expect(earliestDate(restriction, today)).toBe(expected);
});
