/*
 * Holds the rules for changing shifts, shared by the routes that edit rosters. A change passes
 * through changeTime, which checks the manager's right and the locks and returns the time to
 * stamp. Shifts and open shifts live in two lists, and moving work between them marks the old
 * record as deleted and adds a new one. Deleted records stay in their list, so readers have to
 * filter with isKept.
 */
import type { OpenShiftRecord, RosterRecord, ShiftRecord } from '../../sample/hrm/hrm';
import { readShiftText, shiftText } from '../../sample/hrm/shift-times';
import { weekStart } from '../../sample/hrm/weeks';
import type { World } from '../../sample/world';
import { Refusal, type Call } from '../../service';
import { isKept } from './shift-answers';
import { managedOutlet } from '../staff-access';

/**
 * In minutes, so 960 is still accepted and 961 is not.
 */
const LONGEST_SHIFT = 16 * 60;

export function rosterOf(world: World, companyId: string, date: string): RosterRecord | undefined {
  // Any day leads to its week's first day, which depends on the outlet, so all seven days find the
  // same roster.
  const startDate = weekStart(world.outlet(companyId)!, date);
  return world.hrm.rosters.find(
    (roster) => roster.companyId === companyId && roster.startDate === startDate,
  );
}

export function isPublished(world: World, { companyId, shiftDate }: OpenShiftRecord): boolean {
  // The loose comparison covers a week without a roster, which gives undefined, and one not yet
  // published, which gives null.
  return rosterOf(world, companyId, shiftDate)?.publishTime != null;
}

/** The time of a change on a day that its manager may change. */
export function changeTime(call: Call, companyId: string, date: string): number {
  managedOutlet(call, companyId);
  const roster = rosterOf(call.world, companyId, date);
  if (!roster) throw new Refusal(409, 'This week has no roster.');
  const isLocked = call.world.hrm.lockedDays.some(
    (day) => day.companyId === companyId && day.date === date,
  );
  // A lock on the whole week or on this single day is enough to refuse.
  if (roster.locked || isLocked) throw new Refusal(409, 'This day is locked.');
  return timeAfterPublication(roster);
}

/** The present, but later than the last publication, also when that was this very moment. */
export function timeAfterPublication({ publishTime }: RosterRecord): number {
  // Unpublished changes are found by a time strictly greater than publishTime. With a publication
  // at 1000 and a change in the same millisecond, the result is 1001 and the change still counts.
  return Math.max(Date.now(), (publishTime ?? 0) + 1);
}

/** The text of a shift in the form in which it is kept. */
export function sentShiftText(text: string): string {
  const span = readShiftText(text);
  // Unreadable text counts as zero minutes and meets the same refusal as an empty shift.
  const minutes = span ? span.end - span.start : 0;
  if (!span || minutes === 0 || minutes > LONGEST_SHIFT) {
    throw new Refusal(400, 'No shift is that long.', { hasError: 'true' });
  }
  return shiftText(span).time24Hr;
}

/** Where a shift is worked, and as what. */
export function sentDuty(call: Call, companyId: string, sectionId: unknown, jobId: unknown) {
  const { rosterSections, jobs } = call.world;
  const section = rosterSections.find(
    (other) => other.id === sectionId && other.companyId === companyId,
  );
  if (!section) throw new Refusal(400, 'The outlet has no such section.');
  const { corporateId } = call.world.outlet(companyId)!;
  const job = jobs.find((other) => other.id === jobId && other.companyId === corporateId);
  // A missing job is fine and is kept as null; only an id that matches no job of the corporate is
  // refused. Sections belong to the outlet, jobs to its corporate.
  if (jobId && !job) throw new Refusal(400, 'There is no such job.');
  return { rosterSectionId: section.id, jobId: job?.id ?? null };
}

export function known<T extends OpenShiftRecord>(shifts: T[], id: string): T {
  const shift = shifts.find((other) => other.id === id);
  if (!shift || !isKept(shift)) throw new Refusal(404, 'There is no such shift.');
  return shift;
}

/**
 * Checks neither rights nor locks, which is up to the caller.
 */
export function addShift(
  { world }: Call,
  personId: string,
  shift: Omit<OpenShiftRecord, 'id' | 'costs' | 'deletedTime'>,
): ShiftRecord {
  // The fields after the spread win. That matters for assign, which passes a whole open shift: its
  // id and deletedTime must not reach the new record.
  const added: ShiftRecord = {
    costs: '',
    ...shift,
    id: world.newId(),
    personId,
    hiddenShift: false,
    wasCancelled: false,
    confirmed: null,
    deletedTime: null,
  };
  world.hrm.shifts.push(added);
  return added;
}

export function removeShift(call: Call, shift: OpenShiftRecord): void {
  shift.deletedTime = changeTime(call, shift.companyId, shift.shiftDate);
}

/** The shift loses its person. */
export function openUp(call: Call, shift: ShiftRecord): void {
  // Comes first because it may refuse, and then no open shift may appear. It also sets the
  // deletedTime reused below, so both records bear the same moment.
  removeShift(call, shift);
  const { companyId, shiftDate, shiftText, rosterSectionId, jobId, costs } = shift;
  const fields = { companyId, shiftDate, shiftText, rosterSectionId, jobId, costs };
  const lastModified = shift.deletedTime!;
  call.world.hrm.openShifts.push({
    ...fields,
    id: call.world.newId(),
    lastModified,
    deletedTime: null,
  });
}

export function assign(call: Call, openShift: OpenShiftRecord, personId: string): void {
  removeShift(call, openShift);
  // The deletion time of the open shift becomes the modification time of the new one.
  addShift(call, personId, { ...openShift, lastModified: openShift.deletedTime! });
}

export function reassign(call: Call, shift: ShiftRecord, personId: string): void {
  // The shift keeps its id here, unlike with openUp and assign. changeTime may refuse, so it runs
  // before the person is replaced.
  shift.lastModified = changeTime(call, shift.companyId, shift.shiftDate);
  shift.personId = personId;
}
