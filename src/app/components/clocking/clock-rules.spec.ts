/*
 * Pins down the plain rules behind the clocking screens, without rendering anything: which actions
 * follow an event, when the roster lets somebody clock in, and how tip settings and typed amounts
 * are read. The tables feed each case straight to the functions, with fixed times of one day, so
 * no clock or server has a part in it.
 */
import type { ClockEventType } from '../../../common/clocking/clock-records';
import { lastAction, nextActions } from './clock-actions';
import { judgeClockIn } from './roster-rule';
import { amountWarning, attemptsLeft, isCheckOn, USUAL_LIMITS, wholeNumberOf } from './tip-limits';
import { tipAmountIn } from './tip-amount';

/**
 * Months count from zero, so this is 5 March 2027 in the local time zone.
 */
const at = (hour: number, minute = 0, second = 0) =>
  new Date(2027, 2, 5, hour, minute, second).getTime();

// An undefined event stands for somebody without one, passed on as null. The last row shows that
// an unknown type leaves no action at all rather than falling back to CLOCK_IN.
it.each<[string | undefined, ClockEventType[], string]>([
  [undefined, ['CLOCK_IN'], 'Has not clocked today'],
  ['CLOCK_IN', ['CLOCK_OUT_BREAK', 'CLOCK_OUT'], 'Clocked In @ 01:05 PM'],
  ['CLOCK_OUT_BREAK', ['CLOCK_IN_BREAK'], 'Went on Break @ 01:05 PM'],
  ['CLOCK_IN_BREAK', ['CLOCK_OUT_BREAK', 'CLOCK_OUT'], 'Returned From Break @ 01:05 PM'],
  ['CLOCK_OUT', ['CLOCK_IN'], 'Clocked Out @ 01:05 PM'],
  ['CORRECTED', [], 'Did something @ 01:05 PM'],
])('after %s comes %j', (eventType, next, said) => {
  const last = eventType ? { eventType, eventTime: String(at(13, 5)) } : null;
  const person = { id: '31', displayName: 'Ada' };
  expect(nextActions({ person, lastClockEvent: last })).toEqual(next);
  expect(lastAction(last)).toBe(said);
});

/**
 * Around a start at 9:00, ten minutes allow 8:50:00 to 9:10:00, both ends included. Zero is a real
 * value and allows no deviation, while null and empty text fall back to the usual grace; the rows
 * at 8:50 and 8:49 show that it ends between the two.
 */
const both = { enforceEarlyClockIn: true, enforceLateClockIn: true, graceClockInPeriod: 10 };
const early = { ...both, enforceLateClockIn: false };
const late = { ...both, enforceEarlyClockIn: false };
it.each([
  ['as early as the grace allows', both, at(8, 50), 'allowed'],
  ['a second earlier', both, at(8, 49, 59), 'outside the grace period'],
  ['as late as it allows', both, at(9, 10), 'allowed'],
  ['a second later', both, at(9, 10, 1), 'outside the grace period'],
  ['late where only early counts', early, at(12), 'allowed'],
  ['early where only late counts', late, at(6), 'allowed'],
  ['with minutes as text', { ...both, graceClockInPeriod: '15' }, at(8, 46), 'allowed'],
  ['with no grace', { ...both, graceClockInPeriod: 0 }, at(8, 59), 'outside the grace period'],
  ['without a grace period', { ...both, graceClockInPeriod: null }, at(8, 50), 'allowed'],
  [
    'beyond the usual one',
    { ...both, graceClockInPeriod: '' },
    at(8, 49),
    'outside the grace period',
  ],
])('judges a clock-in %s', (_, rule, now, verdict) => {
  expect(judgeClockIn(rule, String(at(9)), now)).toBe(verdict);
  // Without a start time there is no shift, whichever rule applies.
  expect(judgeClockIn(rule, 0, now)).toBe('no shift today');
});

describe('tips', () => {
  it.each([
    ['3', [2, 1, 0, 0]],
    [' 2.9 times', [1, 0, 0, 0]],
    ['1', [0, 0, 0, 0]],
    ['0', [0, 0, 0, 0]],
    ['-1', [Infinity, Infinity, Infinity, Infinity]],
    ['many', [0, 0, 0, 0]],
    [undefined, [0, 0, 0, 0]],
  ])('leaves of %j attempts %j', (value, left) => {
    // The list holds what is left after one to four bad attempts: '3' gives 2, 1, 0, 0. ' 2.9
    // times' counts as 2, a negative number lifts the limit, and text without a number leaves
    // nothing.
    const limits = { ...USUAL_LIMITS, maxAttempts: wholeNumberOf({ value }) };
    expect([1, 2, 3, 4].map((attempts) => attemptsLeft(limits, attempts))).toEqual(left);
  });

  it('are checked unless the outlet says something else than "true"', () => {
    // The comparison is exact: 'TRUE' and empty text switch the check off, while a missing value
    // leaves it on.
    const values = [undefined, null, 'true', true, 'false', 'TRUE', ''];
    const isOn = values.map((value) => isCheckOn({ value }));
    expect([isCheckOn(null), ...isOn]).toEqual([true, true, true, true, true, false, false, false]);
  });

  it('warn of an amount beyond the bounds that the outlet has', () => {
    const limits = { ...USUAL_LIMITS, minimum: 5, maximum: 200 };
    // The bounds themselves bring no warning, and a maximum of NaN sets no upper bound.
    const warnings = [null, 4, 5, 200, 201].map((amount) => amountWarning(limits, amount));
    expect(warnings).toEqual([
      '',
      expect.stringContaining('less than 5'),
      '',
      '',
      expect.stringContaining('greater than 200'),
    ]);
    expect(amountWarning({ ...limits, maximum: NaN }, 1000)).toBe('');
  });

  it('are read as people type them', () => {
    // '1,006' could be 1006 or 1.006, so it is not read as an amount.
    expect(['12.5', ' 12,5 ', '-3', '', ' ', 'x', '1,006'].map(tipAmountIn)).toEqual([
      12.5,
      12.5,
      -3,
      null,
      null,
      null,
      null,
    ]);
  });
});
