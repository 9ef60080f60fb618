/*
 * Checks the rules for a new count: its default period, its allowed dates, and its conflicts with
 * submitted counts. Today and the time of entry are passed in, so no result hangs on the clock.
 * Today is 1 March of a leap year, which makes 29 February the day before.
 */
import type { CountHeader } from '../../../../../common/inventory/count-records';
import { conflictingCount, isAllowedCountDate, isBeforeTradingByDefault } from './new-count-rules';

const TODAY = '2024-03-01';

describe('a new count starts as a before-trading count', () => {
  // The limit itself is outside: 10:59:59 still counts as before trading, 11:00:00 does not. On
  // any other day the hour is of no account.
  it.each([
    [TODAY, '10:59:59', true],
    [TODAY, '11:00:00', false],
    ['2024-02-29', '08:00:00', false],
    ['2024-03-02', '08:00:00', false],
  ])('of %s, the list entered at %s: %s', (day, time, expected) => {
    expect(isBeforeTradingByDefault(day, TODAY, new Date(`2024-03-01T${time}`))).toBe(expected);
  });
});

// Both ends are allowed. When the last count lies after today, as with 2024-03-05, no date fits;
// with null there is no lower or upper limit.
it.each([
  ['2024-02-28', '2024-02-28', true],
  ['2024-02-27', '2024-02-28', false],
  [TODAY, '2024-02-28', true],
  ['2024-03-02', '2024-02-28', false],
  [TODAY, '2024-03-05', false],
  ['2024-03-05', '2024-03-05', false],
  ['1999-12-31', null, true],
])('the date %s after a last count of %s is allowed: %s', (day, last, allowed) => {
  expect(isAllowedCountDate(day, last, TODAY)).toBe(allowed);
});

describe('a new count and a submitted one', () => {
  const count = (more: Partial<CountHeader>): CountHeader => ({
    id: '9',
    typeId: '5',
    countDate: [2024, 3, 1],
    status: 1,
    beforeTrading: false,
    ...more,
  });
  // A countedDateTime makes the count a timed one, which the rule for periods passes over; the
  // string supplies the minute to compare.
  const at = (time: string) => ({
    countedDateTime: 1,
    countedDateTimeString: `2024-03-01T${time}`,
  });
  const before = { beforeTrading: true };
  // The type forbids null, hence the cast. The rule compares with true and false strictly, so null
  // collides with neither period.
  const unknown = { beforeTrading: null as unknown as boolean };

  it.each<[string, Partial<CountHeader>, [beforeTrading: boolean, afterTrading: boolean]]>([
    ['before trading', before, [true, false]],
    ['after trading', {}, [true, true]],
    ['after trading the day before', { countDate: [2024, 2, 29] }, [true, false]],
    ['before trading the day before', { ...before, countDate: [2024, 2, 29] }, [false, false]],
    ['after trading the day after', { countDate: [2024, 3, 2] }, [false, false]],
    ['with a time', at('08:00:00'), [false, false]],
    ['without a trading period', unknown, [false, false]],
    ['without a day', { countDate: null }, [false, false]],
  ])('%s: collides when new before and after trading %s', (_name, submitted, expected) => {
    // An empty time selects the rule for periods instead of the one for times.
    const collides = (beforeTrading: boolean) =>
      Boolean(conflictingCount({ day: TODAY, beforeTrading, time: '' }, [count(submitted)]));
    expect([collides(true), collides(false)]).toEqual(expected);
  });

  // Seconds are ignored, so 14:30:59 meets 14:30. In the third case the string still says 1 March,
  // so it is countDate that decides the day.
  it.each<[string, Partial<CountHeader>, boolean]>([
    ['the same minute', at('14:30:59'), true],
    ['the next minute', at('14:31:00'), false],
    ['the same minute of another day', { ...at('14:30:00'), countDate: [2024, 2, 29] }, false],
    ['no time', {}, false],
  ])('a timed count at 14:30 and one at %s: %s', (_name, submitted, expected) => {
    const period = { day: TODAY, beforeTrading: false, time: '14:30' };
    expect(Boolean(conflictingCount(period, [count(submitted)]))).toBe(expected);
  });

  it('names the first count in conflict, in the order of the list', () => {
    const counts = [
      count({ id: '1', countDate: [2024, 2, 1] }),
      count({ id: '2' }),
      count({ id: '3' }),
    ];
    const period = { day: TODAY, beforeTrading: false, time: '' };
    // Count 1 is a month older and leaves room; 2 and 3 both collide, and the earlier in the list
    // is returned.
    expect(conflictingCount(period, counts)?.id).toBe('2');
  });
});
