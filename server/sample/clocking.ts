import dayjs, { type Dayjs } from 'dayjs';
import type { ClockEventType } from '../../src/common/clocking/clock-records';
import { sectionsOf } from './hrm/duties';
import type { Person } from './people';
import type { StaffGroup } from './task-groups';
import { businessDate } from './tasks';

/** One clock action, as it was stored: also one that came twice, or late from a device without a network. */
export interface ClockEventRecord {
  id: string;
  personId: string;
  eventType: ClockEventType;
  /** Epoch milliseconds, by the clock of the device. */
  eventTime: number;
  /** Of a break that starts, when the person chose one. */
  breakTypeId: string | null;
  /** Of a start of work, when the outlet asks for it. */
  sectionId: string | null;
  /** The answer to the waiver question, when it was asked. */
  breaksWaiverAgreed: boolean | null;
}

export const CLOCK_EVENT_TYPES: readonly ClockEventType[] = [
  'CLOCK_IN',
  'CLOCK_OUT_BREAK',
  'CLOCK_IN_BREAK',
  'CLOCK_OUT',
];

/** Nobody returns from a break before its `minutes` are over. */
export interface BreakType {
  id: string;
  name: string;
  minutes: number;
}

/** Tips that today's payments show for a person. */
interface ChargedTips {
  personId: string;
  amount: number;
  /** What the tills say once they are polled again, where a payment was corrected. */
  corrected?: number;
}

interface TipDeclaration {
  id: string;
  personId: string;
  amount: number;
  /** The manager who signed off on less than was charged. */
  authorisedBy: string | null;
  previousAttempts: number[];
  time: number;
}

export interface Clocking {
  events: ClockEventRecord[];
  breakTypes: BreakType[];
  chargedTips: ChargedTips[];
  tipDeclarations: TipDeclaration[];
}

/** When the present business day of an outlet with these settings began. */
export function dayStart(settings: Record<string, string> | undefined, now = dayjs()): number {
  const [hours, minutes] = (settings?.['DAY_CUT_OFF_TIME'] ?? '00:00').split(':').map(Number);
  return dayjs(businessDate(settings, now)).hour(hours).minute(minutes).valueOf();
}

/** The bakery's staff in every clock state; who is not here has not clocked in today. */
export function sampleClocking(
  { people, rosterSections }: { people: readonly Person[]; rosterSections: readonly StaffGroup[] },
  now: Dayjs,
  dayStart: number,
): Clocking {
  const events: ClockEventRecord[] = [];
  const sectionId = (personId: string) => {
    const person = people.find(({ id }) => id === personId)!;
    return sectionsOf(person, rosterSections)[0].id;
  };
  const clock = (
    personId: string,
    eventType: ClockEventType,
    hoursAgo: number,
    more: Partial<ClockEventRecord> = {},
  ) =>
    events.push({
      id: String(71_001 + events.length),
      personId,
      eventType,
      eventTime: now.subtract(hoursAgo * 60, 'minute').valueOf(),
      breakTypeId: null,
      sectionId: eventType === 'CLOCK_IN' ? sectionId(personId) : null,
      breaksWaiverAgreed: eventType === 'CLOCK_IN' ? false : null,
      ...more,
    });

  clock('3303', 'CLOCK_IN', 4, { breaksWaiverAgreed: true });
  clock('3304', 'CLOCK_IN', 5);
  clock('3304', 'CLOCK_OUT_BREAK', 0.75, { breakTypeId: mealBreak.id });
  clock('3307', 'CLOCK_IN', 6);
  clock('3307', 'CLOCK_OUT_BREAK', 3, { breakTypeId: mealBreak.id });
  clock('3307', 'CLOCK_IN_BREAK', 2.5);
  // Too short a break as yet.
  clock('3308', 'CLOCK_IN', 5);
  clock('3308', 'CLOCK_OUT_BREAK', 0.1, { breakTypeId: mealBreak.id });
  clock('3310', 'CLOCK_IN', 9);
  clock('3310', 'CLOCK_OUT', 1);
  // A working day that is over is no longer today's once the next one has begun.
  events.at(-1)!.eventTime = Math.max(events.at(-1)!.eventTime, dayStart);

  return {
    events,
    breakTypes: [mealBreak, { id: '72002', name: 'Tea Break', minutes: 10 }],
    chargedTips: [
      { personId: '3303', amount: 12.5 },
      { personId: '3304', amount: 18, corrected: 8 },
      { personId: '3305', amount: 15 },
      { personId: '3307', amount: 24.5 },
    ],
    tipDeclarations: [],
  };
}

const mealBreak: BreakType = { id: '72001', name: 'Meal Break', minutes: 30 };
