/*
 * Builds the sample rosters, shifts and open shifts around `now`, covering last week, this week
 * and the next. The repeating patterns are laid out first, then shifts that begin around the
 * current time, then a handful of late changes, some of which look up shifts already made. The
 * locked day is read from the rosters and the first open shift borrows its id from the finished
 * shifts, so both lists must exist before the result is put together.
 */
import type { Dayjs } from 'dayjs';
import { HARBOUR, type OutletRecord } from '../corporates';
import type { StaffGroup } from '../task-groups';
import type { Hrm, OpenShiftRecord, RosterRecord, ShiftRecord } from './hrm';
import {
  bar,
  beginningSoon,
  diningRoom,
  downtownHotLine,
  hotLine,
  patterns,
  shop,
  type Place,
} from './shift-patterns';
import { shiftText } from './shift-times';
import { dayAfter, daysFrom, weekStart } from './weeks';

export interface RosterSources {
  outlets: readonly OutletRecord[];
  rosterSections: readonly StaffGroup[];
  jobs: readonly { id: string; companyId: string; description: string }[];
}

export function sampleRosters(
  sources: RosterSources,
  now: Dayjs,
): Pick<Hrm, 'rosters' | 'lockedDays' | 'shifts' | 'openShifts'> {
  const today = dayAfter(now);
  const rosters = sampleWeeks(sources, now);
  const shifts = sampleShifts(sources, now);
  const open = (id: string, place: Place, text: string, days: number): OpenShiftRecord => ({
    id,
    ...shiftFields(sources, now, place, text, dayAfter(now, days)),
  });
  return {
    rosters,
    lockedDays: [{ companyId: HARBOUR.quayside, date: lockedDay(rosters, today) }],
    shifts,
    openShifts: [
      // The id of a shift of hers on the same day.
      open(shifts.find(isOf('3102', today))!.id, diningRoom, '19:00-CL', 0),
      open('76001', { ...bar, job: 'Bartender' }, '12:00-18:00', 0),
      open('76002', hotLine, '6:00-10:00', 0),
      open('76003', diningRoom, '10:00-15:00', 1),
      open('76004', hotLine, '16:00-22:00', 7),
      open('76005', shop, '15:00-19:00', 0),
      open('76006', downtownHotLine, '17:00-22:00', 0),
    ],
  };
}

/**
 * Makes a test for `find`, which stops at the first match. Where somebody has two shifts today,
 * that is the one from the patterns, because the extra ones are added after it.
 */
export function isOf(personId: string, date: string) {
  return (shift: ShiftRecord) => shift.personId === personId && shift.shiftDate === date;
}

/** The last week, this one and the next, which is not published yet. */
function sampleWeeks({ outlets }: RosterSources, now: Dayjs): RosterRecord[] {
  // Only outlets that a pattern names get rosters, and `place` counts those: the second has ids
  // 74011 to 74013. Last week was published ten days ago and this week three days ago.
  return outlets
    .filter(({ id }) => patterns.some(({ place }) => place.outletId === id))
    .flatMap((outlet, place) =>
      [-7, 0, 7].map((days, index) => ({
        id: String(74_001 + place * 10 + index),
        companyId: outlet.id,
        startDate: weekStart(outlet, now.add(days, 'day')),
        publishTime: days > 0 ? null : now.add(days - 3, 'day').valueOf(),
        locked: false,
      })),
    );
}

function sampleShifts(sources: RosterSources, now: Dayjs): ShiftRecord[] {
  const today = dayAfter(now);
  const shifts: ShiftRecord[] = [];
  const add = (
    personId: string,
    place: Place,
    text: string,
    date = today,
    more: Partial<ShiftRecord> = {},
  ) =>
    shifts.push({
      id: String(75_001 + shifts.length),
      personId,
      hiddenShift: false,
      wasCancelled: false,
      confirmed: null,
      ...shiftFields(sources, now, place, text, date),
      ...more,
    });

  for (const { personId, place, shiftText: text, daysOff } of patterns) {
    const outlet = sources.outlets.find(({ id }) => id === place.outletId)!;
    for (const date of daysFrom(weekStart(outlet, now.subtract(7, 'day')), 21)) {
      // Days off repeat every seven days from today. With 2 in `daysOff`, the date two days ahead
      // gives -2 + 2 = 0 and the one five days back gives 5 + 2 = 7, so both are free.
      const isFree = daysOff.some((day) => (now.startOf('day').diff(date, 'day') + day) % 7 === 0);
      if (!isFree) add(personId, place, text, date);
    }
  }
  for (const [personId, place, minutes] of beginningSoon) {
    add(personId, place, textFrom(now, minutes));
  }

  // Changes since the week was published.
  const changed = { lastModified: now.subtract(2, 'hour').valueOf() };
  // Changed in place. Two hours ago is later than the publishing of this week, whereas the 20 days
  // that `shiftFields` sets lie before it.
  Object.assign(shifts.find(isOf('3108', today))!, changed, { shiftText: '17:00-1:00' });
  add('3108', diningRoom, '15:00-18:00', today, changed);
  add('3106', hotLine, '18:00-22:00', today, { ...changed, wasCancelled: true });
  add('3104', hotLine, '6:00-9:00', today, { ...changed, hiddenShift: true });
  add('3205', diningRoom, '9:00-11:00', today, { deletedTime: changed.lastModified });

  confirm(shifts.find(isOf('3105', dayAfter(now, -1)))!);
  return shifts;
}

function shiftFields(
  { outlets, rosterSections, jobs }: RosterSources,
  now: Dayjs,
  { outletId, section, job }: Place,
  text: string,
  shiftDate: string,
): Omit<OpenShiftRecord, 'id'> {
  const { corporateId } = outlets.find(({ id }) => id === outletId)!;
  // Sections belong to an outlet but jobs to its corporate, hence the differing ids. Without a job
  // name nothing matches, and `jobId` becomes null.
  const idOf = (list: RosterSources['jobs'], companyId: string, name?: string) =>
    list.find((other) => other.companyId === companyId && other.description === name)?.id;
  return {
    companyId: outletId,
    shiftDate,
    shiftText: text,
    rosterSectionId: idOf(rosterSections, outletId, section)!,
    jobId: idOf(jobs, corporateId, job) ?? null,
    costs: '',
    lastModified: now.subtract(20, 'day').valueOf(),
    deletedTime: null,
  };
}

/** As an earlier end of night did. */
function confirm(shift: ShiftRecord): void {
  shift.confirmed = {
    personId: shift.personId,
    shiftId: shift.id,
    rosterSectionId: shift.rosterSectionId,
    jobId: null,
    shiftText: '14:00-23:15',
    breaks: 30,
    paidBreaks: 0,
    sick: false,
    noShow: false,
    cancelled: false,
    rosteredUsed: false,
    clockedUsed: false,
    rulesUsed: false,
    handUsed: true,
    confirmTimesText: '14:00-23:00',
  };
}

/** A day of this week, but not today. */
function lockedDay(rosters: RosterRecord[], today: string): string {
  // Dates in this form sort as text. An outlet's rosters run from oldest to newest, so the last
  // one that has begun is this week's.
  const { startDate } = rosters.findLast(
    (roster) => roster.companyId === HARBOUR.quayside && roster.startDate <= today,
  )!;
  return startDate === today ? dayAfter(startDate, 6) : startDate;
}

/** A shift of today that begins in so many minutes. */
function textFrom(now: Dayjs, minutes: number): string {
  const sinceMidnight = now.hour() * 60 + now.minute() + minutes;
  // Keeps the start within today, from 0:00 to 23:00. At 1:00 with -120 minutes the sum is -60, so
  // the shift begins at 0:00; at 22:00 with 180 it begins at 23:00 and ends at 7:00.
  const start = Math.min(Math.max(sinceMidnight, 0), 23 * 60);
  return shiftText({ start, end: start + 8 * 60, toClose: false }).time24Hr;
}
