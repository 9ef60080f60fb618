/*
 * Takes in clock events and answers, from that one list, how each person stands today. An event
 * that passes `sentEvent` is appended to `world.clocking.events`; the status, current section and
 * break return routes read it back through `todaysEvents`, which sorts a person's events and
 * decides where their day begins. No status is stored by itself, so whatever changes the list or
 * that cut-off changes these answers together. Sections come from the latest event that names one,
 * or else from the person's own sections.
 */
import dayjs from 'dayjs';
import { CLOCK_EVENT_TYPES, type ClockEventRecord, dayStart } from '../sample/clocking';
import type { OutletRecord } from '../sample/corporates';
import { sectionsOf } from '../sample/hrm/duties';
import { timeOn, today } from '../sample/hrm/weeks';
import type { Person } from '../sample/people';
import type { World } from '../sample/world';
import { Refusal, type Call, type Service } from '../service';
import { isVisible, spanOf } from './hrm/shift-answers';
import { shiftsOf } from './hrm/shifts';
import { manages } from './staff-access';

/** Milliseconds. */
const LONGEST_SHIFT = 14 * 3_600_000;

/** What people do at the clock, and how they stand there today. */
export function clockingRoutes(service: Service): void {
  // One that comes twice is kept twice.
  service.post('hrm/clocking/clockEvent', (call) => {
    // Every check in `sentEvent` throws before this push, so a refused event leaves the list as it
    // was.
    const event = sentEvent(call);
    call.world.clocking.events.push(event);
    return { id: event.id };
  });

  service.get('hrm/clocking/companyClockStatus/today/:outletId', (call) => {
    const outlet = call.outlet(call.param('outletId'));
    return { personClockStatus: clockStatuses(call, outlet) };
  });

  service.get('hrm/clocking/personClockStatus/today/:personId', (call) =>
    clockStatus(call.world, call.staff(call.param('personId'))),
  );

  service.get('hrm/clocking/personClockStatus/:personId/current/section', (call) => {
    const person = call.staff(call.param('personId'));
    const section = currentSection(call.world, person);
    if (!section) throw new Refusal(404, 'This person works in no section today.');
    return section;
  });

  service.get('hrm/clocking/breakTypes/:personId', (call) => {
    // The person is looked up only for the check; the break types are the same for everybody.
    call.staff(call.param('personId'));
    return call.world.clocking.breakTypes.map(({ id, name }) => ({ id, name }));
  });

  service.get('hrm/clocking/breakReturnAllowed/:personId', (call) => {
    const { breakTypes } = call.world.clocking;
    const last = todaysEvents(call.world, call.staff(call.param('personId'))).at(-1);
    // A last event without a break type, or no event at all, counts as a break of 0 minutes. A 30
    // minute break begun at 12:00 gives 12:30: at 12:29 `canReturnNow` is false, at 12:30 it is
    // true. Without events the time is 0, so returning is allowed.
    const minutes = breakTypes.find(({ id }) => id === last?.breakTypeId)?.minutes ?? 0;
    const returnAllowedTime = (last?.eventTime ?? 0) + minutes * 60_000;
    return { canReturnNow: returnAllowedTime <= Date.now(), returnAllowedTime };
  });
}

/** Everybody's PINs are among them. */
export function clockStatuses({ world, person }: Call, outlet: OutletRecord) {
  // A signed-in person marked `isTablet` passes as a manager does. The refusal comes before any
  // status is built, since each one carries a PIN.
  if (!manages(person) && !person.isTablet)
    throw new Refusal(403, 'Only managers see how others have clocked.');
  return world.staff
    .filter(({ employee }) => employee.companyId === outlet.id)
    .map((member) => clockStatus(world, member));
}

/**
 * The last event of the day is the status; null tells that there is none yet. The expected start
 * comes from the roster and is given whether or not the person has clocked in.
 */
function clockStatus(world: World, person: Person) {
  const { id, displayName, firstName, lastName, avatarURL, pin, staffNumber, companyId } =
    person.employee;
  const last = todaysEvents(world, person).at(-1);
  return {
    person: {
      id,
      displayName,
      firstName,
      lastName,
      avatarURL,
      pin,
      serverNumber: pin,
      rosterSectionId: homeSection(world, person)?.id ?? null,
      staffNumber,
      companyId,
    },
    lastClockEvent: last
      ? {
          id: last.id,
          eventType: last.eventType,
          eventTime: last.eventTime,
          eventTimeDetail: { display12: dayjs(last.eventTime).format('h:mm') },
          section: sectionOf(world, last.sectionId) ?? undefined,
        }
      : null,
    expectedClockInTime: rosteredStart(world, person),
  };
}

/** In order. Who works through the night is still at work when the next business day begins. */
function todaysEvents(world: World, person: Person): ClockEventRecord[] {
  // Events can arrive later than they happened, so the order of the list is not the order of time.
  // `filter` makes a new array, which keeps the sort from reordering the stored one.
  const events = world.clocking.events
    .filter(({ personId }) => personId === person.id)
    .sort((a, b) => a.eventTime - b.eventTime);
  const last = events.at(-1);
  const dayBegan = dayStart(world.settings[person.employee.companyId]);
  // The earlier of the two, so that the window for people at work is never shorter than the day.
  // If the day begins at 05:00, then at 06:00 this is 16:00 yesterday, but at 20:00 it is 05:00,
  // because 14 hours back is only 06:00.
  const nightBegan = Math.min(dayBegan, Date.now() - LONGEST_SHIFT);
  // Anything but a clock-out leaves a person at work, a break too. At 06:00, someone whose last
  // event is a clock-in at 22:00 still has it in the list; one from 15:00 yesterday is too old and
  // drops out. After a clock-out at 06:10 the list is cut at the start of the day again.
  const isAtWork = last && last.eventType !== 'CLOCK_OUT' && last.eventTime > nightBegan;
  return events.filter(({ eventTime }) => eventTime >= (isAtWork ? nightBegan : dayBegan));
}

/** Of the first shift today; null without one. */
function rosteredStart(world: World, person: Person): number | null {
  const starts = shiftsOf(world, person, today())
    .filter(isVisible)
    .map((shift) => timeOn(shift.shiftDate, spanOf(shift).start));
  // `Math.min` of nothing is Infinity, hence the test for an empty list.
  return starts.length ? Math.min(...starts) : null;
}

function currentSection(world: World, person: Person) {
  // Events without a section are passed over, so a break does not undo the section chosen at
  // clock-in.
  const chosen = todaysEvents(world, person).findLast(({ sectionId }) => sectionId);
  // An id that is no longer among the roster sections yields null here, and the home section takes
  // its place.
  return sectionOf(world, chosen?.sectionId ?? null) ?? homeSection(world, person);
}

function homeSection(world: World, person: Person) {
  return sectionOf(world, sectionsOf(person, world.rosterSections)[0]?.id ?? null);
}

function sectionOf({ rosterSections }: World, sectionId: string | null) {
  const section = rosterSections.find(({ id }) => id === sectionId);
  return section ? { id: section.id, description: section.description } : null;
}

/** Straight from the clock screen, or from a device that kept it as text while it had no network. */
function sentEvent(call: Call): ClockEventRecord {
  const { body, world } = call;
  const person = call.staff(call.id('personId'));
  // The match is exact, and taking the value from the list gives it the type that a sent string
  // lacks.
  const eventType = CLOCK_EVENT_TYPES.find((type) => type === body['eventType']);
  if (!eventType) throw new Refusal(400, '"eventType" is unknown.');
  // `Number` turns null and empty text into 0, which would pass as a time in 1970; `|| NaN` makes
  // these fail the next test. Digits sent as text become a number.
  const eventTime = Number(body['eventTime'] || NaN);
  if (!Number.isSafeInteger(eventTime)) throw new Refusal(400, '"eventTime" is no time.');
  const breakTypeId: string | null = body['breakTypeId'] ?? null;
  if (breakTypeId && !world.clocking.breakTypes.some(({ id }) => id === breakTypeId)) {
    throw new Refusal(400, 'There is no such break type.');
  }
  const sectionId: string | null = body['sectionId'] ?? null;
  if (sectionId && !sectionOf(world, sectionId))
    throw new Refusal(400, 'There is no such section.');
  // Null means that nothing was sent about the waiver, which differs from a refusal. True and the
  // text "true" both count as agreed, anything else as not agreed.
  const waiver = body['breaksWaiverAgreed'] ?? null;
  return {
    id: world.newId(),
    personId: person.id,
    eventType,
    eventTime,
    breakTypeId,
    sectionId,
    breaksWaiverAgreed: waiver === null ? null : String(waiver) === 'true',
  };
}
