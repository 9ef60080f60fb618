import type { TrackedCase } from '../../../../common/operations/case-records';
import { countsOfAll, countsOfAssigned } from './case-counts';

const today = '2027-03-02';
const now = Date.parse('2027-03-02T09:00Z');
const due = (dateDue: string | null, more: TrackedCase = {}): TrackedCase => ({
  type: 'ISSUE',
  status: 'New',
  dateDue,
  ...more,
});

it.each([
  ['yesterday and next week', [due('2027-03-01'), due('2027-03-09')], [2, 1, 0], [1, 1, 0]],
  ['today', [due(today)], [1, 1, 0], [1, 0, 0]],
  ['never', [due(null)], [1, 1, 0], [0, 1, 0]],
  ['once resolved', [due('2027-03-09', { status: 'Resolved' })], [1, 0, 0], [1, 0, 0]],
  ['once closed', [due(null, { status: 'Closed' })], [0, 0, 1], [0, 0, 1]],
])('cases due %s count among all, and among one’s own', (_, cases, all, own) => {
  const numbers = ({ open, overdue, closed } = { open: -1, overdue: -1, closed: -1 }) => [
    open,
    overdue,
    closed,
  ];
  expect(numbers(countsOfAll(cases, ['ISSUE'], now)['ISSUE'])).toEqual(all);
  expect(numbers(countsOfAssigned(cases, now, today)['ISSUE'])).toEqual(own);
});

it('a complaint due today is overdue among one’s own too; types without a setting have no counts', () => {
  const complaint = due(today, { type: 'COMPLAINT' });
  expect(countsOfAssigned([complaint], now, today)['COMPLAINT']).toMatchObject({ overdue: 1 });
  expect(countsOfAll([complaint], ['ISSUE', ' COMPLAINT'], now)['COMPLAINT']).toBeUndefined();
});
