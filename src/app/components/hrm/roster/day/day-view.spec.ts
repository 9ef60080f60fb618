import { wholeRoster } from '../../../../../common/hrm/roster-gaps';
import { employee, MONDAY, openShift, roster, shift } from '../../../../../testing/roster';
import { unpublishedDeletions, unpublishedShifts } from '../../roster-rules';
import { absencesOf, departmentGroups, jobGroups, type ShiftGroup, warningsOf } from './day-view';

const changed = { lastModified: 200 };
const overlap = { category: 'SHIFT_OVERLAP', message: 'Two at once' };

const departments = [
  { id: '1', description: 'service', rosterSections: [{ id: '11', description: 'Dining Room' }] },
  {
    id: '2',
    description: 'Kitchen',
    rosterSections: [
      { id: '21', description: 'Hot Line' },
      { id: '22', description: 'Pastry' },
    ],
  },
  { id: '3', description: 'Offices', rosterSections: [] },
];
const week = roster(
  [
    employee('31', 'Ann', [
      shift('1', '9:00-12:00'),
      shift('2', '17:00-22:00', { ...changed, jobId: '5', warnings: [overlap] }),
      shift('3', '17:00-23:00', { warnings: [] }),
    ]),
    employee('32', 'Bob', [
      shift('4', '10:00-18:00', { rosterSectionId: '21', warnings: [overlap] }),
      shift('5', '10:00-18:00', { ...changed, wasCancelled: true }),
      shift('6', '10:00-18:00', { ...changed, hiddenShift: true }),
      shift('7', '10:00-18:00', { ...changed, rosterSectionId: 'closed' }),
      shift('8', '10:00-18:00', { shiftDate: '2027-03-02' }),
    ]),
  ],
  [openShift('1', '12:00-16:00', { jobId: '5' })],
  { unpublishedDeletedShiftsCount: 2 },
);

const rowsOf = ({ description, shifts, openShifts, counts }: ShiftGroup) =>
  [
    description,
    ...openShifts.map(({ id }) => `open ${id}`),
    ...shifts.map((row) => row.shift.id),
    ...Object.values(counts),
  ].join(' ');

describe('the day of a roster', () => {
  it('lists and counts what is visible by department and section', () => {
    const groups = departmentGroups(week, departments, MONDAY);
    expect(groups.map(({ description, counts }) => [description, counts])).toEqual([
      ['Kitchen', { open: 0, unpublished: 0, published: 1 }],
      ['service', { open: 1, unpublished: 1, published: 2 }],
    ]);
    expect(groups.flatMap(({ sections }) => sections.map(rowsOf))).toEqual([
      'Hot Line 4 0 0 1',
      'Dining Room open 1 3 2 1 1 1 2',
    ]);
  });

  it('lists by job what has one', () => {
    const jobs = [
      { id: '5', description: 'Waiter' },
      { id: '6', description: 'Chef' },
    ];
    expect(jobGroups(week, jobs, MONDAY).map(rowsOf)).toEqual(['Waiter open 1 2 1 1 0']);
  });

  it('gathers warnings in the order of the departments, and each absence once', () => {
    const warnings = warningsOf(week, departments, MONDAY);
    expect(warnings.map(({ id, displayName }) => `${id} ${displayName}`)).toEqual([
      '2 Ann',
      '4 Bob',
    ]);
    const absence = { id: '9', startDate: MONDAY, endDate: MONDAY, approvalMessage: null };
    const [ann, bob] = week.employees.map((one) => ({ ...one, absences: { [MONDAY]: absence } }));
    const absences = absencesOf({ ...week, employees: [ann, bob] }, MONDAY);
    expect(absences.map(({ displayName }) => displayName)).toEqual(['Ann']);
  });
});

describe('what a publication tells staff', () => {
  it('is what changed since the last one, cancelled shifts and deletions included', () => {
    expect(unpublishedShifts(week).map(({ id }) => id)).toEqual(['2', '5', '7']);
    expect(unpublishedDeletions(week)).toBe(2);
    // Every shift of a published week has been deleted.
    expect(unpublishedDeletions({ ...week, employees: [] })).toBe(2);
  });

  it('is also a shift whose length is not known', () => {
    const lacking = shift('1', '9:00-17:00', { netDuration: null as never, lastModified: 200 });
    const known = wholeRoster(roster([employee('31', 'Ann', [lacking])]));
    expect(unpublishedShifts(known)).toHaveLength(1);
  });

  it('is everything the first time', () => {
    const isNew = { ...week, publishTime: null };
    expect(unpublishedShifts(isNew).map(({ id }) => id)).toEqual([
      '1',
      '2',
      '3',
      '4',
      '5',
      '7',
      '8',
    ]);
    expect(unpublishedDeletions(isNew)).toBe(0);
  });
});
