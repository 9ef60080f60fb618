import type { PersonClockStatus } from '../../../common/clocking/clock-records';
import { staffRows } from './staff-rows';

describe('the staff on the lock screen', () => {
  const nineAtNight = new Date(2027, 0, 4, 21, 5).getTime();
  const status = (displayName: string, eventType?: string, names = {}): PersonClockStatus => ({
    person: { id: displayName, displayName, ...names },
    lastClockEvent: eventType ? { eventType, eventTime: String(nineAtNight) } : null,
  });
  const staff = [
    status('zoe'),
    status('Anna', undefined, { firstName: 'Annabel', lastName: 'Quay' }),
    status('Ben', 'CLOCK_OUT_BREAK'),
    status('cleo', 'CLOCK_IN'),
    status('Dan', 'LEFT'),
    status('Abe', 'CLOCK_IN'),
    status('Eve', 'CLOCK_IN_BREAK'),
    status('Finn', 'CLOCK_OUT'),
    status('7', 'CLOCK_OUT', { displayName: null, firstName: 'Gil', lastName: 'Ash' }),
  ];

  it('stand by what they did last, those who have not come at the end', () => {
    const rows = staffRows(staff, '').map((row) => `${row.name}: ${row.clockState}`);
    expect(rows).toEqual([
      'Abe: Clocked in @ 09:05 PM',
      'cleo: Clocked in @ 09:05 PM',
      'Eve: Clocked in from break @ 09:05 PM',
      'Finn: Clocked out @ 09:05 PM',
      'Gil Ash: Clocked out @ 09:05 PM',
      'Ben: Clocked out for break @ 09:05 PM',
      'Dan: (Unknown)',
      'Anna: Has Not Clocked Yet',
      'zoe: Has Not Clocked Yet',
    ]);
  });

  it.each([
    ['quay', ['Anna']],
    ['E', ['cleo', 'Abe', 'Eve', 'Ben', 'Anna', 'zoe']],
    ['2027', []],
  ])('are found by their names: %s', (search, found) => {
    const names = staffRows(staff, search).map(({ name }) => name);
    expect(names.sort()).toEqual(found.sort());
  });
});
