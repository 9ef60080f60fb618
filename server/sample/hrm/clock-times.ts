/*
 * Turns a small table of clock times per person into clock events dated yesterday. The day is
 * worked out from `now`, so the table itself holds no dates, and each CLOCK_IN takes its section
 * from the shift that the person had on that day.
 */
import type { Dayjs } from 'dayjs';
import type { ClockEventType } from '../../../src/common/clocking/clock-records';
import type { ClockEventRecord } from '../clocking';
import type { Hrm } from './hrm';
import { isOf } from './rosters';
import { dayAfter, timeOn } from './weeks';

type Clocked = [eventType: ClockEventType, time: string];

/** What the restaurant's staff clocked yesterday, for its end of night. */
const yesterday: Record<string, Clocked[]> = {
  // Close to the roster.
  3102: [
    ['CLOCK_IN', '10:54'],
    ['CLOCK_OUT_BREAK', '15:02'],
    ['CLOCK_IN_BREAK', '15:31'],
    ['CLOCK_OUT', '19:07'],
  ],
  // Stayed much longer.
  3106: [
    ['CLOCK_IN', '8:31'],
    ['CLOCK_OUT', '19:20'],
  ],
  // Forgot to clock out.
  3107: [['CLOCK_IN', '16:58']],
  // Until after midnight.
  3108: [
    ['CLOCK_IN', '17:52'],
    ['CLOCK_OUT_BREAK', '21:00'],
    ['CLOCK_IN_BREAK', '21:10'],
    ['CLOCK_OUT', '25:04'],
  ],
};

/**
 * The people in the table need a shift yesterday in `shifts`: without one, the section lookup for
 * their CLOCK_IN throws.
 */
export function sampleClockTimes({ shifts }: Pick<Hrm, 'shifts'>, now: Dayjs): ClockEventRecord[] {
  const date = dayAfter(now, -1);
  return Object.entries(yesterday).flatMap(([personId, events]) =>
    events.map(([eventType, time], index) => ({
      id: `73${personId}${index}`,
      personId,
      eventType,
      eventTime: timeOn(date, minutesIn(time)),
      breakTypeId: eventType === 'CLOCK_OUT_BREAK' ? '72001' : null,
      sectionId:
        eventType === 'CLOCK_IN' ? shifts.find(isOf(personId, date))!.rosterSectionId : null,
      breaksWaiverAgreed: null,
    })),
  );
}

/**
 * Hours may pass 24: "25:04" gives 1504 minutes, which `timeOn` carries over to 1:04 on the
 * following day.
 */
function minutesIn(time: string): number {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 60 + minutes;
}
