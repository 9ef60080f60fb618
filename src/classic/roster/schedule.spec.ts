/*
 * Checks how a week's roster is indexed and looked up again. One schedule serves all the tests, so
 * each test that reads shifts first parses the roster it needs, and whatever an earlier one left
 * must vanish with that. The departments are given once and stay the same throughout.
 */
import { employee, MONDAY, openShift, roster, shift } from '../../testing/roster';
import { Schedule } from './schedule';

const kitchen = {
  id: '1',
  description: 'Kitchen',
  rosterSections: [{ id: '11', description: 'Grill', displayColor: 'red' }],
};
/**
 * Ann's shift and the open shift both have the id '1', which the test of equal ids relies on.
 */
const week = roster(
  [
    employee('31', 'Ann', [shift('1', '9:00-17:00')]),
    employee('32', 'Bob', [shift('2', '9:00-17:00')]),
  ],
  [openShift('1', '18:00-22:00')],
);

describe('the schedule of a week', () => {
  const schedule = new Schedule([kitchen, { id: '2', description: 'Office', rosterSections: [] }]);
  // Gives undefined, not an empty list, when the section has no shift on that Monday.
  const idsIn = (sectionId: string) =>
    schedule.getShiftsForRosterSection(sectionId, MONDAY)?.map(({ id }) => id);

  it('holds each shift and person once, whatever was shown before', () => {
    schedule.parseShiftData(week);
    schedule.parseShiftData(roster([employee('33', 'Cy', [shift('3', '9:00-17:00')])]));
    expect([idsIn('11'), schedule.getStaffDisplayNames()]).toEqual([['3'], ['Cy']]);
    expect([schedule.getShiftById('1'), schedule.getOpenShiftsForDate(MONDAY)]).toEqual([
      undefined,
      undefined,
    ]);
    // Parsing the first week a second time must give '1' and '2' once each, with nothing left of
    // '3'.
    schedule.parseShiftData(week);
    expect([idsIn('11'), schedule.getStaffDisplayNames()]).toEqual([
      ['1', '2'],
      ['Ann', 'Bob'],
    ]);
  });

  it('keeps a shift and an open shift with the same id apart', () => {
    schedule.parseShiftData(week);
    expect(schedule.getShiftById('1')).toMatchObject({ personId: '31' });
    expect(schedule.getOpenShiftById('1')!.startTime.hour24).toBe(18);
  });

  it('finds the shifts of a section that the outlet no longer has', () => {
    // Section '99' is in no department. Its shift is still found, because shifts are grouped by
    // the section they name themselves, while the lookup of the section gives undefined and the
    // colour falls back to green.
    const old = shift('4', '9:00-17:00', { rosterSectionId: '99' });
    schedule.parseShiftData(roster([employee('31', 'Ann', [old])]));
    expect([idsIn('99'), idsIn('11'), schedule.getRosterSection('99')]).toEqual([
      ['4'],
      undefined,
      undefined,
    ]);
    expect(schedule.getDepartmentByRosterSectionId('11')).toBe(kitchen);
    expect(['11', '99'].map((id) => schedule.getShiftBackgroundColor(id))).toEqual([
      'red',
      '#51a351',
    ]);
  });

  // The fifth shows that the day of the month comes without a leading zero, as the number 5.
  it.each([
    ['2019-08-05', 'Mon', 5],
    ['2019-08-23', 'Fri', 23],
  ])('names the day %s', (date, name, day) => {
    expect([
      schedule.getDayShortName(date),
      schedule.getDayOfMonth(date),
      schedule.getMonthShort(date),
    ]).toEqual([name, day, 'AUG']);
  });
});
