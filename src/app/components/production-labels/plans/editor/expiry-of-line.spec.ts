/*
 * Checks expiries for labels printed on 3 May 2024 at 14:20, with and without the cut to midnight.
 */
import { expiryOfLine } from './expiry-of-line';

/**
 * Months count from 0, so 4 is May.
 */
const may = (day: number, hours: number, minutes: number) =>
  new Date(2024, 4, day, hours, minutes).getTime();

it.each<[number | null | undefined, boolean, number]>([
  [48, false, may(5, 14, 20)],
  [48, true, may(5, 0, 0)],
  [0.5, false, may(3, 14, 50)],
  [undefined, true, may(3, 14, 20)],
  [null, false, may(3, 14, 20)],
  [0, true, may(3, 14, 20)],
])('a shelf life of %s hours, ending at midnight: %s', (shelfLife, atMidnight, expected) => {
  expect(expiryOfLine({ shelfLife }, may(3, 14, 20), atMidnight)).toBe(expected);
});
