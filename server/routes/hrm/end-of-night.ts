/*
 * Lets a manager confirm after closing what was worked on a day. Loading an end of night returns
 * the shifts with proposed times, and saving stores the manager's results on those shifts. Loading
 * also remembers outlet and day under the signed-in person, which createMissing needs, so it must
 * come first. Two further routes check typed times and breaks without storing anything.
 */
import type {
  AddedMissingShift,
  CheckedShiftTimes,
  EndOfNightSaved,
  PersonShiftResult,
  RosterEON,
  RosterEONEntry,
} from '../../../src/common/hrm/end-of-night-records';
import { sectionsOf } from '../../sample/hrm/duties';
import type { ShiftRecord } from '../../sample/hrm/hrm';
import { readShiftText, shiftDuration, shiftText, shiftTime } from '../../sample/hrm/shift-times';
import { today } from '../../sample/hrm/weeks';
import type { Person } from '../../sample/people';
import type { World } from '../../sample/world';
import { Refusal, type Service } from '../../service';
import { addShift, known, rosterOf } from './roster-changes';
import { departmentsOf, sectionAnswer, staffOf } from './rosters';
import { isKept, isVisible, spanOf } from './shift-answers';
import { proposalFor, withBreaks, type Worked } from './worked-times';
import { managedOutlet, ownStaff } from '../staff-access';
import { sentDay } from '../sent-day';

/** After closing, a manager confirms what was worked. */
export function endOfNightRoutes(service: Service): void {
  service.get('hrm/endOfNight/:outletId', (call): RosterEON => {
    const outlet = managedOutlet(call, call.param('outletId'));
    const date = sentDay(call.query('date'));
    const closing = closingTime(call.query('closingTime'));
    // An absent or empty type means FULL, while an unknown one is refused.
    const eonType = TYPES.find((type) => type === (call.query('eonType') || 'FULL'));
    if (!eonType) throw new Refusal(400, 'There is no such end of night.');
    const department = departmentsOf(call.world, outlet.id).find(
      ({ id }) => id === call.query('eonTypeOption'),
    );
    // These problems are part of a normal answer instead of a refusal. With at least one of them
    // staff stays empty, and so do entries and notRostered.
    const loadErrors = [
      ...(eonType.includes('DEPARTMENT') && !department ? ['There is no such department.'] : []),
      ...(date > today() ? ['This day has not come yet.'] : []),
      ...(rosterOf(call.world, outlet.id, date) ? [] : ['There is no roster for this day.']),
    ];
    const sectionIds = department?.rosterSections.map(({ id }) => id) ?? [];
    // The type narrows the shifts by its name: TIME keeps those that start no later than closing,
    // DEPARTMENT those in the department's sections, and DEPARTMENT_TIME contains both words and
    // so applies both filters.
    const shifts = workedShifts(call.world, outlet.id, date)
      .filter((shift) => !eonType.includes('TIME') || spanOf(shift).start <= closing)
      .filter(
        ({ rosterSectionId }) =>
          !eonType.includes('DEPARTMENT') || sectionIds.includes(rosterSectionId),
      );
    // Passing the shifts along brings back people who have left but worked on this day.
    const staff = loadErrors.length ? [] : staffOf(call.world, outlet.id, shifts);
    // A missing shift is added to the end of night that its manager has before them.
    call.world.hrm.endOfNights[call.person.id] = { companyId: outlet.id, date };
    // Judged by the filtered shifts, so somebody who worked only in another department appears
    // under notRostered when one department is asked for.
    const isRostered = ({ id }: Person) => shifts.some(({ personId }) => personId === id);
    return {
      hasLoadError: loadErrors.length > 0,
      loadErrors,
      companyId: outlet.id,
      company: { name: outlet.name },
      date,
      closingTime: { display24: shiftTime(closing).display24 },
      eonType,
      eonTypeOption: department?.id,
      entries: staff.filter(isRostered).map((person) =>
        entryOf(
          call.world,
          person,
          shifts.filter(({ personId }) => personId === person.id),
        ),
      ),
      notRostered: staff
        .filter((person) => !isRostered(person))
        .map((person) => ({
          id: person.id,
          knownAs: person.employee.displayName,
          allowedSections: allowedSections(call.world, person),
        })),
    };
  });

  service.post('hrm/endOfNight/:outletId', (call): EndOfNightSaved => {
    const { id: companyId } = managedOutlet(call, call.param('outletId'));
    const date = sentDay(call.body['date']);
    const results: PersonShiftResult[] = call.body['results'] ?? [];
    // The results are examined together before any shift is touched, so the manager sees the
    // errors of everyone at once and nothing is saved while one remains.
    const errors = results.flatMap((result) => errorsIn(call.world, result));
    if (errors.length) return { saved: false, errors };
    for (const result of results) {
      const shift = known(call.world.hrm.shifts, result.shiftId ?? '');
      if (shift.companyId !== companyId || shift.shiftDate !== date) {
        throw new Refusal(400, 'This shift belongs to another end of night.');
      }
      shift.confirmed = result;
    }
    return { saved: true, errors: [] };
  });

  // One that comes twice is kept twice.
  service.post('hrm/endOfNight/createMissing/:personId', (call): AddedMissingShift => {
    const { world } = call;
    const person = ownStaff(call, call.param('personId'));
    // Holds the end of night this manager loaded last; loading another day or outlet replaces it.
    // The added shift takes its outlet and date from here, not from the request.
    const endOfNight = world.hrm.endOfNights[call.person.id];
    if (!endOfNight) throw new Refusal(409, 'Which day is this for?');
    const span = readShiftText(call.query('shiftText'));
    const section = allowedSections(world, person).find(
      ({ id }) => id === call.query('rosterSectionId'),
    );
    // Unreadable times are reported ahead of a wrong section when both apply.
    if (!span || !section) {
      const errorText = span ? 'This person does not work in this section' : UNREADABLE;
      return { hasError: true, errorText, entries: [] };
    }
    const shift = addShift(call, person.id, {
      companyId: endOfNight.companyId,
      shiftDate: endOfNight.date,
      shiftText: shiftText(span).time24Hr,
      rosterSectionId: section.id,
      jobId: null,
      lastModified: Date.now(),
    });
    return { hasError: false, errorText: null, entries: [entryOf(world, person, [shift])] };
  });

  service.post('hrm/endOfNight/validateShift', (call) => {
    ownStaff(call, call.id('employeeId'));
    const span = readShiftText(String(call.body['shiftText']));
    // No breaks are sent here, so withBreaks supplies them; checkShift below takes those the
    // manager typed.
    return span ? accepted(withBreaks(span)) : refused(UNREADABLE);
  });
  service.post('hrm/endOfNight/checkShift', (call) => {
    ownStaff(call, call.id('employeeId'));
    const span = readShiftText(String(call.body['shiftText']));
    if (!span) return refused(UNREADABLE);
    const breaks = minutesIn(call.body['breaks']);
    // Breaks must be shorter than the shift: for 480 minutes, 479 pass and 480 do not. Zero is
    // allowed, hence the comparison with null.
    const fits = breaks !== null && breaks < span.end - span.start;
    return fits ? accepted({ span, breaks }) : refused(NO_MINUTES);
  });
}

/**
 * The words TIME and DEPARTMENT within these names switch the filters on, so a new name containing
 * either would be filtered too.
 */
const TYPES = ['FULL', 'TIME', 'DEPARTMENT', 'DEPARTMENT_TIME'] as const;
/** The hour until which a night belongs to the day before. */
const MORNING = 4;

const UNREADABLE = 'The times cannot be read';
const NO_MINUTES = 'Breaks are minutes within the shift';

function accepted({ span, breaks }: Worked): CheckedShiftTimes {
  const { time24Hr, time12Hr } = shiftText(span);
  // Breaks are taken off: a shift of 480 minutes with 30 of breaks lasts 450.
  const duration = shiftDuration(span.end - span.start - breaks);
  return {
    hasError: false,
    errorText: null,
    times24: time24Hr,
    times12: time12Hr,
    breaks,
    duration,
  };
}

function refused(errorText: string): Partial<CheckedShiftTimes> {
  return { hasError: true, errorText };
}

/** Whole minutes, also as people type them; an empty text is none. */
function minutesIn(breaks: unknown): number | null {
  // " 15 " gives 15 and an empty text 0, while "1.5", "-5" and a missing value give null. Callers
  // must tell 0 from null.
  return /^\s*\d*\s*$/.test(String(breaks)) ? Number(breaks) : null;
}

function errorsIn(world: World, result: PersonShiftResult): string[] {
  const person = world.person(result.personId);
  if (!person) throw new Refusal(404, 'There is no such person.');
  // Times need not be readable for somebody who was sick, did not show up or was cancelled. Breaks
  // and section are checked regardless.
  const isWorked = !result.sick && !result.noShow && !result.cancelled;
  const isAllowed = allowedSections(world, person).some(({ id }) => id === result.rosterSectionId);
  const errors = [
    ...(isWorked && !readShiftText(result.shiftText) ? [UNREADABLE] : []),
    ...(minutesIn(result.breaks) === null ? [NO_MINUTES] : []),
    ...(isAllowed ? [] : ['This person does not work in this section']),
  ];
  // The name goes in front because the errors of several people end up in one list.
  return errors.map((error) => `${person.employee.displayName}: ${error}`);
}

/** Minutes since the midnight with which the day began; many close after the next one. */
function closingTime(text: string): number {
  const [hours, minutes] = text.split(':').map(Number);
  // The test is negated so that NaN and missing minutes fail it too: "abc" and "12" are both
  // refused.
  if (!(hours < 24 && minutes < 60)) throw new Refusal(400, '"closingTime" is no time.');
  // "23:30" becomes 1410 and "01:15" becomes 1515, which keeps a closing after midnight later than
  // the evening's shifts. "04:00" is no longer night and stays 240.
  return (hours < MORNING ? hours + 24 : hours) * 60 + minutes;
}

/**
 * A shift that isVisible turns down is still included once it has been confirmed, so saved results
 * do not vanish from the end of night.
 */
function workedShifts({ hrm }: World, companyId: string, date: string): ShiftRecord[] {
  return hrm.shifts.filter(
    (shift) =>
      shift.companyId === companyId &&
      shift.shiftDate === date &&
      isKept(shift) &&
      (isVisible(shift) || shift.confirmed),
  );
}

/**
 * Serves the loaded list and a shift just added, so both have the same form.
 */
function entryOf(world: World, person: Person, shifts: ShiftRecord[]): RosterEONEntry {
  const { id, displayName } = person.employee;
  return {
    person: { id, displayName },
    shifts: shifts.map((shift) => proposalFor(world, shift)),
    allowedSections: allowedSections(world, person),
  };
}

function allowedSections({ rosterSections }: World, person: Person) {
  return sectionsOf(person, rosterSections).map(sectionAnswer);
}
