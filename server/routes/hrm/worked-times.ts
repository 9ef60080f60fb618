/*
 * Sets the rostered, the clocked and the rule-adjusted times of a shift side by side and proposes
 * which to confirm. `proposalFor` gathers the clock events around the shift, derives the versions
 * from them and picks one through `bestSource`, unless the shift is already confirmed, when the
 * confirmed result is shown instead. Times are minutes since the midnight that began the shift's
 * day, so work after the next midnight counts on past 1440. Nothing is stored here.
 */
import dayjs from 'dayjs';
import type {
  MatchedClockEvent,
  PersonShiftResult,
  RosterEONShift,
} from '../../../src/common/hrm/end-of-night-records';
import type { ClockEventRecord } from '../../sample/clocking';
import type { ShiftRecord } from '../../sample/hrm/hrm';
import {
  breakMinutes,
  readShiftText,
  shiftDuration,
  shiftText,
  shiftTime,
  type ShiftSpan,
} from '../../sample/hrm/shift-times';
import { minutesSince, timeOn } from '../../sample/hrm/weeks';
import { salaried } from '../../sample/people';
import type { World } from '../../sample/world';
import { shiftAnswer, spanOf } from './shift-answers';

/** Minutes by which people may clock beside their roster and still get its times. */
const TOLERANCE = 15;
/** Minutes up to which a break is paid. */
const PAID_BREAK = 15;
/** Minutes before and after a shift in which its clock events are looked for. */
const EARLIEST = 4 * 60;
const LATEST = 6 * 60;

/** Times with the unpaid breaks in them, in minutes. */
export interface Worked {
  /**
   * The span runs from start to end with the breaks inside it, so a duration has to take `breaks`
   * off.
   */
  span: ShiftSpan;
  breaks: number;
}

type Source = RosterEONShift['confirmTimeSource'];

export function withBreaks(span: ShiftSpan): Worked {
  return { span, breaks: breakMinutes(span.end - span.start) };
}

/** What the roster, the clock and the outlet's rules say about a shift, and which of them to take. */
export function proposalFor(world: World, shift: ShiftRecord): RosterEONShift {
  const events = clockEvents(world, shift);
  const rostered = withBreaks(spanOf(shift));
  const clocked = clockedTimes(events, shift);
  // `ruled` is null exactly when `clocked` is, since the rules have nothing else to work on.
  const ruled = clocked && byRules(clocked, rostered.span);
  const { confirmed } = shift;
  const source = confirmed ? confirmedSource(confirmed) : bestSource(world, shift, clocked, ruled);
  // A confirmed result brings its own times, so later clock events or roster changes do not alter
  // it. Otherwise the source is the key to the version proposed.
  const proposed = confirmed
    ? confirmedTimes(confirmed)
    : { ROSTERED: rostered, CLOCKED: clocked, RULES: ruled, NONE: null }[source];
  // INCOMPLETE means that there are events near the shift, but not both a CLOCK_IN and a
  // CLOCK_OUT.
  const clockStatus = clocked ? 'OK' : events.length ? 'INCOMPLETE' : 'MISSING';
  const [confirm, clock, rules] = [proposed, clocked, ruled].map(inWords);
  return {
    shift: {
      ...shiftAnswer(world, shift),
      breaksDuration: shiftDuration(rostered.breaks),
      eonConfirmed: confirmed !== null,
    },
    confirmTime24: confirm.time24,
    confirmTime12: confirm.time12,
    confirmTimeAutoBreaks: confirm.breaks,
    confirmTimeDuration: confirm.duration,
    confirmTimeSource: source,
    confirmRosterSectionId: confirmed?.rosterSectionId ?? shift.rosterSectionId,
    rosteredStatus: 'OK',
    clockDataStatus: clockStatus,
    rulesStatus: clockStatus,
    clockText24: clock.time24,
    clockText12: clock.time12,
    clockedAutoBreaks: clock.breaks,
    clockedDuration: clock.duration,
    rulesApplied24: rules.time24,
    rulesApplied12: rules.time12,
    rulesAppliedAutoBreaks: rules.breaks,
    rulesAppliedDuration: rules.duration,
    paidBreaks: sum(breaksIn(events).filter((minutes) => minutes <= PAID_BREAK)),
    sick: confirmed?.sick ?? false,
    noShow: confirmed?.noShow ?? false,
    cancelled: confirmed?.cancelled ?? false,
    requiresAction: !confirmed && source === 'NONE',
    matchedEvents: events.map((event, index) => eventAnswer(world, event, index)),
  };
}

function bestSource(
  { people }: World,
  { personId, shiftDate, lastModified, shiftText: text }: ShiftRecord,
  clocked: Worked | null,
  ruled: Worked | null,
): Source {
  // The assertion needs the person of every shift passed in to be among `people`.
  const { payType } = people.find(({ id }) => id === personId)!.employee;
  const { start, end } = readShiftText(text)!;
  // What a manager entered afterwards is what was worked.
  const isAddedLater = lastModified > timeOn(shiftDate, end);
  // For these two cases the clock is not looked at, even if it has complete times.
  if (payType.code === salaried.code || isAddedLater) return 'ROSTERED';
  if (!clocked || !ruled) return 'NONE';
  // RULES is proposed only if both ends came out as rostered. With a roster of 1080 to 1380,
  // clocking 1075 to 1390 gives RULES. Clocking 1075 to 1410 leaves the end at 1410, so the source
  // is CLOCKED, with the start at 1075 and not the adjusted 1080.
  return ruled.span.start === start && ruled.span.end === end ? 'RULES' : 'CLOCKED';
}

function confirmedSource({ clockedUsed, rosteredUsed, rulesUsed }: PersonShiftResult): Source {
  // The order decides if more than one flag is set: clock, then roster, then rules.
  if (clockedUsed) return 'CLOCKED';
  if (rosteredUsed) return 'ROSTERED';
  return rulesUsed ? 'RULES' : 'NONE';
}

function confirmedTimes({ shiftText: text, breaks }: PersonShiftResult): Worked | null {
  const span = readShiftText(text);
  // Text that cannot be read gives null, which `inWords` turns into empty fields.
  return span && { span, breaks: Number(breaks) };
}

function inWords(worked: Worked | null) {
  // Missing times become empty texts and zeros, so `proposalFor` can read the same fields from all
  // three versions.
  if (!worked) return { time24: '', time12: '', breaks: 0, duration: shiftDuration(0) };
  const { time24Hr: time24, time12Hr: time12 } = shiftText({ ...worked.span, toClose: false });
  const { span, breaks } = worked;
  return { time24, time12, breaks, duration: shiftDuration(span.end - span.start - breaks) };
}

function clockEvents({ clocking }: World, shift: ShiftRecord): ClockEventRecord[] {
  const { start, end } = spanOf(shift);
  // Filtering makes a new array, so the sort below leaves the stored events alone. The order by
  // time matters: `clockedTimes` takes the first and last match, and `breaksIn` looks at
  // neighbours.
  return clocking.events
    .filter(({ personId }) => personId === shift.personId)
    .filter((event) => {
      const minutes = minutesOf(event, shift);
      // A shift from 1080 to 1380 takes events from 840 to 1740, that is from 14:00 until 05:00
      // the next morning.
      return minutes >= start - EARLIEST && minutes <= end + LATEST;
    })
    .sort((a, b) => a.eventTime - b.eventTime);
}

function clockedTimes(events: ClockEventRecord[], shift: ShiftRecord): Worked | null {
  // The first arrival and the last departure make the span; clocking out and in again between them
  // does not shorten it.
  const came = events.find(({ eventType }) => eventType === 'CLOCK_IN');
  const left = events.findLast(({ eventType }) => eventType === 'CLOCK_OUT');
  if (!came || !left) return null;
  const span = { start: minutesOf(came, shift), end: minutesOf(left, shift), toClose: false };
  // Short breaks are paid and not taken off: of breaks of 10 and 30 minutes, 30 count here, and
  // the 10 appear in `paidBreaks`.
  return { span, breaks: sum(breaksIn(events).filter((minutes) => minutes > PAID_BREAK)) };
}

/** Who clocks close to the roster has worked its times, others those of the clock. */
function byRules({ span, breaks }: Worked, rostered: ShiftSpan): Worked {
  // The limit itself still counts as near: for a planned 1080, a clocked 1065 becomes 1080, while
  // 1064 stays.
  const near = (time: number, planned: number) =>
    Math.abs(time - planned) <= TOLERANCE ? planned : time;
  const start = near(span.start, rostered.start);
  const end = near(span.end, rostered.end);
  // Takes the longer of the clocked breaks and the break that goes with the adjusted length, so
  // leaving out a break on the clock does not add to the time worked.
  return { span: { ...span, start, end }, breaks: Math.max(breaks, breakMinutes(end - start)) };
}

function breaksIn(events: ClockEventRecord[]): number[] {
  return events.flatMap(({ eventType, eventTime }, index) => {
    const next = events[index + 1];
    // A break counts only if its end is the very next event; one that was not ended, or has
    // another event in between, is ignored.
    if (eventType !== 'CLOCK_OUT_BREAK' || next?.eventType !== 'CLOCK_IN_BREAK') return [];
    return [Math.round((next.eventTime - eventTime) / 60_000)];
  });
}

function sum(values: number[]): number {
  return values.reduce((total, value) => total + value, 0);
}

/** Since the midnight with which the shift's day began. */
function minutesOf({ eventTime }: ClockEventRecord, { shiftDate }: ShiftRecord): number {
  return minutesSince(shiftDate, eventTime);
}

function eventAnswer(world: World, event: ClockEventRecord, eventIndex: number): MatchedClockEvent {
  const { eventType, eventTime, sectionId, breakTypeId, breaksWaiverAgreed } = event;
  const time = dayjs(eventTime);
  // This is the time of day in the local zone of the process, not the minutes since the shift's
  // day, so 01:30 after midnight gives 90.
  const { display24, display12 } = shiftTime(time.hour() * 60 + time.minute());
  const section = world.rosterSections.find(({ id }) => id === sectionId);
  const breakType = world.clocking.breakTypes.find(({ id }) => id === breakTypeId);
  return {
    eventType,
    eventTime,
    eventIndex,
    eventTimeDetail: { display24, display12 },
    section: section && { description: section.description },
    breakType: breakType && { name: breakType.name },
    breaksWaiverAgreed,
  };
}
