import type {
  ClockEventType,
  LastClockEvent,
  PersonClockStatus,
} from '../../../common/clocking/clock-records';
import { momentFormat } from '../../core/format/locale-dates';
import type { WaitingEvent } from '../../domain/clocking/sql-clock-in.service';

/** What can follow each clock event of a day. */
const NEXT: Record<ClockEventType, readonly ClockEventType[]> = {
  CLOCK_IN: ['CLOCK_OUT_BREAK', 'CLOCK_OUT'],
  CLOCK_OUT_BREAK: ['CLOCK_IN_BREAK'],
  CLOCK_IN_BREAK: ['CLOCK_OUT_BREAK', 'CLOCK_OUT'],
  CLOCK_OUT: ['CLOCK_IN'],
};

const DONE: Record<ClockEventType, string> = {
  CLOCK_IN: 'Clocked In',
  CLOCK_OUT_BREAK: 'Went on Break',
  CLOCK_IN_BREAK: 'Returned From Break',
  CLOCK_OUT: 'Clocked Out',
};

/** What the person can do next; nothing while nobody knows what came last. */
export function nextActions(status: PersonClockStatus | null): readonly ClockEventType[] {
  if (!status) return [];
  const last = status.lastClockEvent?.eventType;
  if (!last) return ['CLOCK_IN'];
  return isKnown(last) ? NEXT[last] : [];
}

/** Something else came first, as when the browser's back button brings back the screen of an event that is done. */
export function isOutOfTurn(event: ClockEventType, status: PersonClockStatus | null): boolean {
  return !!status && !nextActions(status).includes(event);
}

/** "Clocked In @ 09:05 AM". */
export function lastAction(
  event: Pick<LastClockEvent, 'eventType' | 'eventTime'> | null | undefined,
): string {
  if (!event) return 'Has not clocked today';
  const { eventType, eventTime } = event;
  const done = isKnown(eventType) ? DONE[eventType] : 'Did something';
  return `${done} @ ${timeOfDay(eventTime)}`;
}

/** "Sat, Jan 2: Clocked In @ 09:05 AM", and below it why the service does not take that. */
export function refusalNotice(events: readonly WaitingEvent[]): string {
  const refusals = events.map((event) => {
    const day = momentFormat(Number(event.eventTime), 'ddd, MMM D');
    return `${day}: ${lastAction(event)}\n${event.message}`;
  });
  return [...refusals, 'It stays on this device. Please ask a manager to correct your hours.'].join(
    '\n\n',
  );
}

/** An instant in epoch milliseconds or their digits, such as "09:05 AM". */
export function timeOfDay(instant: number | string): string {
  return momentFormat(Number(instant), 'hh:mm A');
}

function isKnown(type: string): type is ClockEventType {
  return Object.hasOwn(NEXT, type);
}
