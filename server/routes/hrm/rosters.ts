/*
 * Serves the weekly rosters of outlets: reading a week, proposing the next one, creating,
 * publishing and locking. It also lists the sections, jobs, departments and staff a roster is
 * filled with. A week is found by outlet and start date through rosterOf, and shifts join it by
 * outlet and day. Publishing stamps a time on the roster, and later deletions are counted against
 * it. staffOf, departmentsOf and sectionAnswer also serve the end of night.
 */
import dayjs from 'dayjs';
import type {
  Department,
  NextRosterWeek,
  Roster,
  RosterSection,
  StaffMember,
} from '../../../src/common/hrm/roster-records';
import type { OutletRecord } from '../../sample/corporates';
import { dutiesOf, sectionsOf } from '../../sample/hrm/duties';
import type { ShiftRecord } from '../../sample/hrm/hrm';
import { dayAfter, daysFrom, startOfWeek, weekOfYear, weekStart } from '../../sample/hrm/weeks';
import type { Person } from '../../sample/people';
import type { StaffGroup } from '../../sample/task-groups';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { mayDo } from '../permissions';
import { rosterOf, timeAfterPublication } from './roster-changes';
import { absenceDays, byDay, isKept, openShiftAnswer, shiftAnswer } from './shift-answers';
import { managedOutlet, ownStaff } from '../staff-access';
import { sentDay } from '../sent-day';

const SECTION_COLOURS = ['#2e7d32', '#1565c0', '#ad1457', '#ef6c00'];
/**
 * The order matters: nextWeek takes the first for ordinary days and the second for busy ones.
 */
const TEMPLATES = [
  { id: '74901', name: 'Quiet day' },
  { id: '74902', name: 'Busy day' },
];

/** The weeks of the outlets: to read, create, publish and lock. */
export function rosterRoutes(service: Service): void {
  service.get('hrm/rosterEditor/roster/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return rosterAnswer(call.world, outlet, sentDay(call.query('date')));
  });

  service.get('hrm/rosterEditor/days/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    const { lockedDays } = call.world.hrm;
    // Locks are kept by outlet and day, apart from the roster, so this also answers for a week
    // that has none.
    return daysFrom(weekStart(outlet, sentDay(call.query('date')))).map((date) => ({
      date,
      locked: lockedDays.some((day) => day.companyId === outlet.id && day.date === date),
    }));
  });

  service.get('hrm/rosterEditor/roster/:outletId/isPublished', (call) => {
    const { id: companyId } = call.outlet(call.param('outletId'));
    const shiftDate = sentDay(call.query('date'));
    return { success: rosterOf(call.world, companyId, shiftDate)?.publishTime != null };
  });

  service.get('hrm/rosterEditor/roster/nextNew/:outletId', (call) =>
    nextWeek(call.world, managedOutlet(call, call.param('outletId'))),
  );

  service.post('hrm/rosterEditor/roster', (call) => {
    const outlet = managedOutlet(call, call.id('companyId'));
    const { week, year } = call.body;
    // Written as a negated condition so that missing values, which fail each comparison, are
    // refused too.
    if (!(week >= 1 && week <= 53 && year > 2000)) throw new Refusal(400, 'There is no such week.');
    const startDate = startOfWeek(outlet, week, year);
    // Keeps one roster for each outlet and week. rosterOf returns the first match, so a second one
    // would never be found.
    if (rosterOf(call.world, outlet.id, startDate)) {
      throw new Refusal(409, 'This week has a roster already.');
    }
    const id = call.world.newId();
    // A publishTime of null means never published, which the publishing route and isPublished rely
    // on.
    const isNew = { publishTime: null, locked: false };
    call.world.hrm.rosters.push({ id, companyId: outlet.id, startDate, ...isNew });
    return { id };
  });

  service.post('hrm/rosterEditor/roster/publish/:id', (call) => {
    const roster = call.world.hrm.rosters.find(({ id }) => id === call.param('id'));
    if (!roster) throw new Refusal(404, 'There is no such roster.');
    managedOutlet(call, roster.companyId);
    const changesOnly = call.query('changesOnly');
    // The choice is sent twice, in the query and in the body, and both must agree. The body's
    // value is made text first, so true matches 'true'.
    if (changesOnly !== String(call.body['changesOnly'])) {
      throw new Refusal(400, '"changesOnly" is missing.');
    }
    if (changesOnly === 'true' && roster.publishTime === null) {
      throw new Refusal(409, 'The first publication sends everything.');
    }
    // Publishing again moves the time forward, and deletions made before it drop out of the
    // unpublished count.
    roster.publishTime = timeAfterPublication(roster);
  });

  service.put('hrm/rosterEditor/lockDate/:outletId/:date', (call) => {
    const day = dayToLock(call, 'ROSTER_LOCK_DAY');
    call.world.hrm.lockedDays.push(day);
  });
  service.put('hrm/rosterEditor/unlockDate/:outletId/:date', (call) => {
    const { companyId, date } = dayToLock(call, 'ROSTER_UNLOCK_DAY');
    const { hrm } = call.world;
    // Removes each match, so a day that was locked twice is open after a single unlock.
    hrm.lockedDays = hrm.lockedDays.filter(
      (day) => day.companyId !== companyId || day.date !== date,
    );
  });

  service.get('hrm/rosterEditor/departmentSectionMap/:outletId', (call) => {
    const { id } = call.outlet(call.param('outletId'));
    return departmentsOf(call.world, id);
  });
  service.get('hrm/rosterEditor/workableSections/:personId', (call) => {
    const person = ownStaff(call, call.param('personId'));
    return sectionsOf(person, call.world.rosterSections).map(sectionAnswer);
  });
  service.get('hrm/rosterEditor/workableJobs/:personId', (call) => {
    const person = ownStaff(call, call.param('personId'));
    const { corporateId } = call.world.homeOf(person);
    // A duty is tied to a job by its description within the corporate of the person's home. A duty
    // without such a job adds nothing.
    return dutiesOf(person).flatMap((duty) =>
      call.world.jobs
        .filter(({ companyId, description }) => companyId === corporateId && description === duty)
        .map(({ id, description }) => ({ id, description })),
    );
  });

  service.get('HRMServicesManager/outlet/staff', (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    // No shifts are passed, so people who have left are missing from this list.
    return staffOf(call.world, outlet.id).map(({ employee }): StaffMember => {
      const { id, firstName, lastName, email } = employee;
      return { id, personId: id, firstName, lastName, email };
    });
  });
}

/**
 * Locking and unlocking need different rights, so the caller names the one to test. Nothing is
 * changed here.
 */
function dayToLock(call: Call, right: string) {
  const { id: companyId } = call.outlet(call.param('outletId'));
  if (!mayDo(call.person, right)) throw new Refusal(403, 'You may not do this.');
  return { companyId, date: sentDay(call.param('date')) };
}

/** Those who belong to the outlet, and those whom others have lent. Who has left since is there for their shifts. */
export function staffOf(
  { people }: World,
  outletId: string,
  shifts: readonly ShiftRecord[] = [],
): Person[] {
  // The shifts decide only about people who are gone, and are not checked for outlet or date. Pass
  // only those of the outlet and period in question, or someone who left long ago turns up again.
  return people
    .filter(({ employee, lentTo }) => employee.companyId === outletId || lentTo === outletId)
    .filter(({ id, gone }) => !gone || shifts.some(({ personId }) => personId === id));
}

/**
 * A section belongs to a department when each of its jobs is among the department's. With the jobs
 * cook and cleaner, a section for cooks is in, and one for cooks and waiters is not. A section
 * without jobs fits each department of the outlet, and a section may appear in several.
 */
export function departmentsOf({ departments, rosterSections }: World, outletId: string) {
  const inOutlet = ({ companyId }: StaffGroup) => companyId === outletId;
  return departments.filter(inOutlet).map(({ id, description, jobs }): Department => ({
    id,
    description,
    rosterSections: rosterSections
      .filter(inOutlet)
      .filter((section) => section.jobs.every((job) => jobs.includes(job)))
      .map(sectionAnswer),
  }));
}

export function sectionAnswer({ id, description }: StaffGroup): RosterSection {
  // The colour follows from the id, so it stays the same between requests: id 7 leaves a remainder
  // of 3 and takes the fourth colour. The id has to be numeric.
  return { id, description, displayColor: SECTION_COLOURS[Number(id) % SECTION_COLOURS.length] };
}

function rosterAnswer(world: World, outlet: OutletRecord, date: string): Roster {
  const roster = rosterOf(world, outlet.id, date);
  // A week without a roster is a normal answer with null fields and empty lists, not a 404.
  if (!roster) {
    const noWeek = { id: null, startDate: null, endDate: null, publishTime: null, locked: false };
    return { ...noWeek, days: [], employees: [], openShifts: {} };
  }
  const { id, startDate, publishTime, locked } = roster;
  const days = daysFrom(startDate);
  // Shifts carry no roster id, so outlet and day decide which week they are in.
  const ofWeek = (shift: { companyId: string; shiftDate: string }) =>
    shift.companyId === outlet.id && days.includes(shift.shiftDate);
  // Deleted shifts stay in this list because the count at the end needs them, so other uses filter
  // with isKept. Somebody who has left and has only deleted shifts is therefore not shown.
  const shifts = world.hrm.shifts.filter(ofWeek);
  const staff = staffOf(world, outlet.id, shifts.filter(isKept));
  const openShifts = world.hrm.openShifts.filter(ofWeek).filter(isKept);
  // The count of unpublished deletions takes those later than publishTime: published at 1000,
  // deletions at 900 and 1200 count as one. Before the first publication it is null, not 0.
  return {
    id,
    startDate,
    endDate: days[6],
    days: days.map((day) => ({
      date: day,
      dayShort: dayjs(day).format('ddd'),
      dayOfMonth: dayjs(day).date(),
    })),
    employees: staff.map((person) => ({
      id: person.id,
      displayName: person.employee.displayName,
      avatarURL: person.employee.avatarURL,
      shifts: byDay(
        shifts
          .filter((shift) => shift.personId === person.id && isKept(shift))
          .map((shift) => shiftAnswer(world, shift)),
      ),
      absences: absenceDays(world, person.id, startDate, 7),
    })),
    openShifts: byDay(openShifts.map(openShiftAnswer)),
    shiftBlocks: [],
    publishTime,
    locked,
    unpublishedDeletedShiftsCount:
      publishTime && shifts.filter(({ deletedTime }) => (deletedTime ?? 0) > publishTime).length,
  };
}

/** The one after the last roster, but none that is over. */
function nextWeek({ hrm }: World, outlet: OutletRecord): NextRosterWeek {
  const own = hrm.rosters.filter(({ companyId }) => companyId === outlet.id);
  // The default sort compares text, so it relies on days being written with the year first.
  const following = own.map(({ startDate }) => dayAfter(startDate, 7)).sort();
  const thisWeek = weekStart(outlet, dayjs());
  // The later of two candidates wins: the present week and the one after the last roster. If the
  // last roster is for week 20, the answer in week 19 is 21, but in week 25 it is 25. Without
  // rosters the slice is empty and the present week remains. Gaps between earlier rosters are not
  // filled.
  const start = [thisWeek, ...following.slice(-1)].sort().at(-1)!;
  const days = daysFrom(start);
  // Day 0 is Sunday, so these are Friday and Saturday, whatever day the outlet's week starts on.
  const isBusy = (date: string) => [5, 6].includes(dayjs(date).day());
  return {
    ...weekOfYear(start),
    rosterTemplates: TEMPLATES,
    bestRosterTemplate: Object.fromEntries(
      days.map((date) => [date, { id: TEMPLATES[isBusy(date) ? 1 : 0].id }]),
    ),
    budgetFigures: Object.fromEntries(
      days.map((date) => {
        // Fixed sample figures, with wages at 30 percent of sales: 1920 on a busy day and 1140 on
        // others.
        const budgetNetSales = isBusy(date) ? 6400 : 3800;
        return [date, { budgetNetSales, budgetWages: budgetNetSales * 0.3 }];
      }),
    ),
  };
}
