/*
 * Checks how received counts are marked as locked or editable and how they are sorted, on plain
 * objects without any service.
 */
import type { CountHeader } from '../../../../common/inventory/count-records';
import { canBeChanged, latestFirst, markedCounts } from './count-list-marks';

const count = (more: Partial<CountHeader> = {}): CountHeader => ({
  id: '9',
  typeId: '5',
  countDate: [2024, 3, 1],
  status: 1,
  beforeTrading: false,
  ...more,
});
/**
 * With these rules canEdit is true for every count, so only the lock decides.
 */
const rules = { isJumpCount: false, showJumpCountTime: false };

it('locks every count behind a locked one', () => {
  const counts = [1, 2, 1].map((status) => count({ status }));
  // The third count comes with 1 but lies behind the locked one, so it turns into '2' as well; the
  // first keeps its number as it came.
  expect(markedCounts(counts, rules).map(({ status }) => status)).toEqual([1, '2', '2']);
  expect(markedCounts(counts, rules).map(canBeChanged)).toEqual([true, false, false]);
  expect(markedCounts([count({ status: '2' })], rules).map(canBeChanged)).toEqual([false]);
});

// An empty time fits neither setting of a timed type: it is no time to show, yet it is not null or
// undefined either.
it.each<[string, string | null | undefined, [plain: boolean, untimed: boolean, timed: boolean]]>([
  ['a time', '2024-03-01T10:30:00', [true, false, true]],
  ['an empty time', '', [true, false, false]],
  ['null for a time', null, [true, true, false]],
  ['no time', undefined, [true, true, false]],
])('a count with %s fits its type and setting: %s', (_name, countedDateTimeString, expected) => {
  const canEdit = (isJumpCount: boolean, showJumpCountTime: boolean) =>
    markedCounts([count({ countedDateTimeString })], {
      ...rules,
      isJumpCount,
      showJumpCountTime,
    })[0].canEdit;
  // The same order as the tuple: a plain type, a timed type with times off, a timed type with
  // times on.
  expect([canEdit(false, true), canEdit(true, false), canEdit(true, true)]).toEqual(expected);
});

it('lists the latest date first, and within it the latest time', () => {
  const counts = [
    count({ id: 'first of March' }),
    count({ id: 'morning', countDate: [2024, 3, 2], countedDateTimeString: '2024-03-02T09:00:00' }),
    count({ id: 'no time', countDate: [2024, 3, 2] }),
    count({ id: 'evening', countDate: [2024, 3, 2], countedDateTimeString: '2024-03-02T21:00:00' }),
  ];
  // A missing time compares as an empty text, which puts it behind both times of its day.
  expect(latestFirst(markedCounts(counts, rules)).map(({ id }) => id)).toEqual([
    'evening',
    'morning',
    'no time',
    'first of March',
  ]);
});
