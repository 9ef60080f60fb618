/*
 * Turns clock events into the icon, heading and details of a list entry, and puts them in order.
 * The text functions take partial records, so missing fields lead to fallback texts and not to
 * errors.
 */
import type { MatchedClockEvent } from '../../../../common/hrm/end-of-night-records';

const TYPES: Record<string, string> = {
  CLOCK_IN: 'Clock In',
  CLOCK_OUT: 'Clock Out',
  CLOCK_IN_BREAK: 'Clock In Break',
  CLOCK_OUT_BREAK: 'Clock Out Break',
};

export function getClockEventText(event: Partial<MatchedClockEvent>): string {
  // A missing type reads "Unknown", but a type that is not in the table gives an empty text.
  return event.eventType ? (TYPES[event.eventType] ?? '') : 'Unknown';
}

export function getClockEventIcon({ eventType }: Partial<MatchedClockEvent>): string {
  // The prefix covers CLOCK_IN_BREAK too. Everything else, a missing type included, gets the other
  // icon.
  return eventType?.startsWith('CLOCK_IN') ? 'log-in-outline' : 'log-out-outline';
}

/** Where and as what somebody clocked in, or which break began. */
export function getClockEventParametersText({
  eventType,
  section,
  job,
  breakType,
  breaksWaiverAgreed,
}: Partial<MatchedClockEvent>): string {
  if (!section && !job && !breakType) return ' ';
  const parts: string[] = [];
  if (eventType === 'CLOCK_IN') {
    if (section) parts.push(section.description);
    if (job) parts.push(` - ${job.description}`);
    // False has to be shown as "NO"; only null and undefined leave the waiver out.
    if (breaksWaiverAgreed != null) {
      parts.push(` - Breaks Waiver Agreed: ${breaksWaiverAgreed ? 'YES' : 'NO'}`);
    }
  }
  if (eventType === 'CLOCK_OUT_BREAK' && breakType) parts.push(breakType.name);
  return `( ${parts.join('')} )`;
}

export function inOrder(events: readonly MatchedClockEvent[]): MatchedClockEvent[] {
  // Events at the same time are ordered by their index. toSorted makes a new array, so the
  // readonly input stays as it was.
  return events.toSorted((a, b) => a.eventTime - b.eventTime || a.eventIndex - b.eventIndex);
}
