/*
 * Checks the keypad's arithmetic on whole expressions with `resultOf`, and the building of an
 * expression key by key with `withKey`.
 */
import { resultOf, withKey } from './calculator';

/**
 * Feeds the keys in one at a time: in '5++3' the second plus finds no digit before it and is
 * dropped, which leaves '5+3'.
 */
const typed = (keys: string, start = '') => [...keys].reduce(withKey, start);

it.each([
  ['5', '5'],
  ['5.', '5'],
  ['010', '10'],
  ['7*3+2', '23'],
  ['2+3*4', '14'],
  ['20-6/2-1', '16'],
  ['8/2*4', '16'],
  ['3-5', '-2'],
  ['-2+5', '3'],
  ['-2*3-1', '-7'],
  ['5-5', '0'],
  ['0*3', '0'],
  ['0.1+0.2', '0.3'],
  ['1.1*1.1', '1.21'],
  ['1/3', '0.3333333333333333'],
  ['1/3*3', '1'],
  ['1/10000000', '0.0000001'],
  ['5+', ''],
  ['5/0', ''],
  ['5/0*0', ''],
  ['1+5/0-2', ''],
  ['', ''],
])('%s comes to "%s"', (expression, result) => {
  expect(resultOf(expression)).toBe(result);
});

it.each([
  ['+', ''],
  ['.', ''],
  ['5++3', '5+3'],
  ['5.+3', '5.3'],
  ['1.2.3', '1.23'],
  ['1.2+3.4', '1.2+3.4'],
  ['5*.', '5*'],
])('of the keys %s remains "%s"', (keys, expression) => {
  expect(typed(keys)).toBe(expression);
});

it('goes on from a negative result', () => {
  expect(resultOf(typed('*4', '-2'))).toBe('-8');
});
