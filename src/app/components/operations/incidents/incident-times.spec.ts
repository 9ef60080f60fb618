import { timeIn } from './incident-times';

it.each([
  ['14:30', '14:30'],
  ['2:30 pm', '14:30'],
  ['2.30 PM', '14:30'],
  ['12 pm', '12:00'],
  ['12 am', '00:00'],
  ['12:15 am', '00:15'],
  ['9', '09:00'],
  ['', null],
  [null, null],
])('the time "%s" is %s', (text, time) => {
  expect(timeIn(text)).toBe(time);
});
