import type { CountHeader } from '../../../../common/inventory/count-records';
import { countAtSameTime, countOfSameTrading, otherCounts } from './count-conflicts';

const count = (id: string, countDate: [number, number, number], more: Partial<CountHeader> = {}) =>
  ({ id, typeId: '5', companyId: '2', countDate, ...more }) as CountHeader;

const before = (id: string, ...day: [number, number, number]) =>
  count(id, day, { beforeTrading: true });
const after = (id: string, ...day: [number, number, number]) =>
  count(id, day, { beforeTrading: false });
const timed = (id: string, time: string) =>
  count(id, [2024, 3, 1], { countedDateTime: 1, countedDateTimeString: `2024-03-01T${time}` });

describe('a count of 1 March 2024', () => {
  it.each<[string, boolean, CountHeader[], string | undefined]>([
    ['the same day, both before trading', true, [before('a', 2024, 3, 1)], 'a'],
    ['the same day, both after trading', false, [after('a', 2024, 3, 1)], 'a'],
    ['the same day, before and now after', false, [before('a', 2024, 3, 1)], undefined],
    ['the same day, after and now before', true, [after('a', 2024, 3, 1)], undefined],
    ['after trading on the day before', true, [after('a', 2024, 2, 29)], 'a'],
    ['after trading on both days', false, [after('a', 2024, 2, 29)], undefined],
    ['two days before', true, [after('a', 2024, 2, 28)], undefined],
    [
      'a later one of the same day',
      true,
      [after('a', 2024, 3, 1), before('b', 2024, 3, 1), after('c', 2024, 2, 29)],
      'b',
    ],
    [
      'one behind a harmless count of the day before',
      true,
      [before('a', 2024, 2, 29), after('b', 2024, 2, 29), before('c', 2024, 3, 1)],
      undefined,
    ],
    ['one without a day', true, [{ ...before('a', 2024, 3, 1), countDate: null }], undefined],
    ['a timed one', false, [{ ...timed('a', '10:30:00'), beforeTrading: false }], undefined],
  ])('against %s', (_case, beforeTrading, counts, colliding) => {
    const period = { day: '2024-03-01', beforeTrading, time: '' };
    expect(countOfSameTrading(period, counts)?.id).toBe(colliding);
  });

  it.each<[string, CountHeader, boolean]>([
    ['the same minute', timed('a', '10:30:59'), true],
    ['the next minute', timed('a', '10:31:00'), false],
    ['another day', { ...timed('a', '10:30:00'), countDate: [2024, 3, 2] }, false],
    ['no time', before('a', 2024, 3, 1), false],
  ])('at 10:30 against one of %s', (_case, other, collides) => {
    const period = { day: '2024-03-01', beforeTrading: true, time: '10:30' };
    expect(countAtSameTime(period, [other])).toBe(collides ? other : undefined);
  });
});

it('leaves out the count itself and those of other types and outlets', () => {
  const counts = [
    count('900', [2024, 3, 1]),
    count('901', [2024, 3, 1], { typeId: '6' }),
    count('902', [2024, 3, 1], { companyId: '3' }),
    count('903', [2024, 3, 1], { companyId: undefined }),
  ];
  const others = otherCounts(counts, { id: '900', typeId: '5', companyId: '2' });
  expect(others.map(({ id }) => id)).toEqual(['903']);
});
