/*
 * Handles the roster editor's changes to shifts and open shifts, and answers with the shifts and
 * absences of one person by day. Changes are written straight to the records in `call.world.hrm`,
 * after sections and people have been checked against the outlet concerned. Where a shift changes
 * hands, opens up or is deleted, `settleRequests` follows to close what is still pending about it.
 * Reads start from `shiftsOf`, drop what the viewer may not see yet, and are shaped by
 * `shiftAnswer`.
 */
import dayjs from 'dayjs';
import type { EmployeeShifts, RosterEmployee } from '../../../src/common/hrm/roster-records';
import type { ShiftRecord } from '../../sample/hrm/hrm';
import { dayAfter } from '../../sample/hrm/weeks';
import type { Person } from '../../sample/people';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import {
  addShift,
  assign,
  changeTime,
  isPublished,
  known,
  openUp,
  removeShift,
  sentDuty,
  sentShiftText,
} from './roster-changes';
import { settleRequests } from './shift-requests';
import { absenceDays, byDay, isKept, requestDays, shiftAnswer } from './shift-answers';
import { worksIn, manages, ownStaff } from '../staff-access';
import { sentDay } from '../sent-day';

/** The shifts of the staff, and those that wait for somebody. */
export function shiftRoutes(service: Service): void {
  // One that comes twice is kept twice.
  service.post('hrm/rosterEditor/shift', (call) => {
    const openShiftId = call.query('openShiftId');
    // With an open shift named, that one is filled and its own day, time and section hold; of the
    // other parameters only `employeeId` is read.
    if (openShiftId) {
      const openShift = known(call.world.hrm.openShifts, openShiftId);
      assign(call, openShift, worker(call, openShift.companyId, call.query('employeeId')));
      // Comes after `assign`, so a refused worker leaves the requests pending. Offers for this
      // open shift are then rejected.
      settleRequests(call.world, 'OPEN_SHIFT', openShiftId);
      return;
    }
    const shiftDate = sentDay(call.query('shiftDate'));
    // The query names no outlet, so it follows from the section, and the worker is then checked
    // against it.
    const companyId = outletOfSection(call, call.query('rosterSectionId'));
    addShift(call, worker(call, companyId, call.query('employeeId')), {
      companyId,
      shiftDate,
      lastModified: changeTime(call, companyId, shiftDate),
      shiftText: sentShiftText(call.query('shiftText')),
      ...sentDuty(call, companyId, call.query('rosterSectionId'), call.query('jobId')),
    });
  });

  service.put('hrm/rosterEditor/shift/:id', (call) => {
    const shift = known(call.world.hrm.shifts, call.param('id'));
    const { companyId, shiftDate } = shift;
    // The new values are all worked out before `Object.assign` writes the first, so a refusal
    // halfway leaves the shift as it was.
    Object.assign(shift, {
      lastModified: changeTime(call, companyId, shiftDate),
      shiftText: sentShiftText(call.query('shiftText')),
      ...sentDuty(call, companyId, call.query('rosterSectionId'), call.query('jobId')),
    });
  });

  service.post('hrm/rosterEditor/shift/reassign', (call) => {
    const shift = known(call.world.hrm.shifts, call.id('shiftId'));
    const { companyId, shiftDate } = shift;
    // Person, time, section and job can change here, but not the day; the sent one is only
    // compared.
    if (call.text('shiftDate') !== shiftDate) throw new Refusal(400, 'This is another day.');
    Object.assign(shift, {
      lastModified: changeTime(call, companyId, shiftDate),
      personId: worker(call, companyId, call.id('personId')),
      shiftText: sentShiftText(call.text('shiftText')),
      ...sentDuty(call, companyId, call.body['rosterSectionId'], call.body['jobId']),
    });
    // Pending wishes to drop the shift become approved and pending offers rejected, whoever was
    // chosen here.
    settleRequests(call.world, 'SHIFT', shift.id);
  });

  service.delete('hrm/rosterEditor/shift/:id', (call) => {
    const shift = known(call.world.hrm.shifts, call.param('id'));
    removeShift(call, shift);
    settleRequests(call.world, 'SHIFT', shift.id);
  });

  service.post('hrm/rosterEditor/openShift', (call) => {
    const { hrm } = call.world;
    const roster = hrm.rosters.find(({ id }) => id === call.id('rosterId'));
    if (!roster) throw new Refusal(404, 'There is no such roster.');
    const { companyId, startDate } = roster;
    const shiftDate = sentDay(call.body['shiftDate']);
    // A roster covers seven days, its start and the six after it: one that starts on a Monday
    // takes days up to Sunday. Both ends are allowed.
    if (shiftDate < startDate || shiftDate > dayAfter(startDate, 6)) {
      throw new Refusal(400, 'The day belongs to another roster.');
    }
    hrm.openShifts.push({
      id: call.world.newId(),
      companyId,
      shiftDate,
      lastModified: changeTime(call, companyId, shiftDate),
      shiftText: sentShiftText(String(call.body['shiftText']?.time24Hr)),
      ...sentDuty(call, companyId, call.body['rosterSectionId'], call.body['jobId']),
      costs: String(call.body['notes'] ?? ''),
      deletedTime: null,
    });
  });

  service.delete('hrm/rosterEditor/openShift/:id', (call) => {
    const openShift = known(call.world.hrm.openShifts, call.param('id'));
    removeShift(call, openShift);
    settleRequests(call.world, 'OPEN_SHIFT', openShift.id);
  });

  service.put('hrm/rosterEditor/openShift/convert/:id', (call) => {
    const shift = known(call.world.hrm.shifts, call.param('id'));
    openUp(call, shift);
    // The requests were made about the assigned shift, so they are settled under SHIFT and its old
    // id, not as an OPEN_SHIFT.
    settleRequests(call.world, 'SHIFT', shift.id);
  });

  service.get('hrm/rosterEditor/shifts/myShifts', (call): { employees: RosterEmployee[] } => {
    const { world, person } = call;
    const { start, end } = sentPeriod(call);
    const { id, displayName, avatarURL } = person.employee;
    // Unpublished shifts are left out here for everyone, managers included, unlike in
    // `employeeShifts`.
    const shifts = shiftsOf(world, person, start, end)
      .filter((shift) => isPublished(world, shift))
      .map((shift) => shiftAnswer(world, shift));
    const absences = absenceDays(world, id, start, daysBetween(start, end));
    return { employees: [{ id, displayName, avatarURL, shifts: byDay(shifts), absences }] };
  });

  service.get('hrm/rosterEditor/shifts/person/:personId', (call) => {
    const person = ownStaff(call, call.param('personId'));
    const { start, end } = sentPeriod(call);
    return { start, end, ...employeeShifts(call, person, start, end) };
  });
}

/** Those of the days from `start` to `end`, whatever the outlet. */
export function shiftsOf(
  { hrm }: World,
  { id }: Person,
  start: string,
  end = start,
): ShiftRecord[] {
  // Without an `end` this gives a single day. Only deleted shifts are left out; hidden and
  // cancelled ones remain, and callers that do not want them must filter.
  return hrm.shifts.filter(
    (shift) =>
      shift.personId === id && isKept(shift) && start <= shift.shiftDate && shift.shiftDate <= end,
  );
}

function employeeShifts(call: Call, person: Person, start: string, end: string): EmployeeShifts {
  const { world } = call;
  const { hrm, rosterSections, jobs } = world;
  // What counts is who is looking, not whose shifts they are: a manager also sees those that are
  // not published yet.
  const shifts = shiftsOf(world, person, start, end)
    .filter((shift) => manages(call.person) || isPublished(world, shift))
    .map((shift) => ({
      ...shiftAnswer(world, shift),
      companyId: shift.companyId,
      section: named(rosterSections, shift.rosterSectionId)!,
      job: named(jobs, shift.jobId),
    }));
  // Shifts in the person's own outlet go to `shifts`, those worked elsewhere to `loanedShifts`, so
  // each lands in exactly one of them.
  const isOwn = ({ companyId }: { companyId: string }) => companyId === person.employee.companyId;
  const days = daysBetween(start, end);
  // Requests still waiting are included, which `absenceDays` leaves out. An approved one therefore
  // shows up under both `absences` and `absenceRequests`.
  const requests = hrm.absenceRequests.filter(
    ({ personId, status, cancelledByEmployee }) =>
      personId === person.id && status !== 'REJECTED' && !cancelledByEmployee,
  );
  const unavailable = hrm.unavailableDays.filter(
    ({ personId, date }) => personId === person.id && start <= date && date <= end,
  );
  return {
    employees: [
      {
        shifts: byDay(shifts.filter(isOwn)),
        loanedShifts: byDay(shifts.filter((shift) => !isOwn(shift))),
        absences: absenceDays(world, person.id, start, days),
        unavailable: Object.fromEntries(unavailable.map(({ date }) => [date, { date }])),
        absenceRequests: requestDays(requests, start, days, ({ id, status }) => ({ id, status })),
      },
    ],
  };
}

function named(records: { id: string; description: string }[], id: string | null) {
  const record = records.find((other) => other.id === id);
  return record ? { name: record.description } : null;
}

/** Somebody who can work in the outlet. */
function worker(call: Call, companyId: string, personId: string): string {
  // An unknown person and one from elsewhere get the same refusal. Callers use the returned id, so
  // the check cannot be passed over.
  const person = call.world.person(personId);
  if (!person || !worksIn(person, companyId)) {
    throw new Refusal(400, 'This person does not work here.');
  }
  return person.id;
}

function outletOfSection({ world }: Call, sectionId: string): string {
  const section = world.rosterSections.find(({ id }) => id === sectionId);
  if (!section) throw new Refusal(400, 'There is no such section.');
  return section.companyId;
}

function sentPeriod(call: Call): { start: string; end: string } {
  const date = call.query('date');
  // `date` stands in for whichever end is missing or empty, so sending it alone asks for that one
  // day.
  const start = sentDay(call.query('start') || date);
  return { start, end: sentDay(call.query('end') || date) };
}

function daysBetween(start: string, end: string): number {
  // Both ends count, hence the one added: Monday to Wednesday differ by 2 but are 3 days, and a
  // single day gives 1.
  return dayjs(end).diff(start, 'day') + 1;
}
