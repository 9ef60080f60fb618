import dayjs from 'dayjs/esm';
import type {
  ClockedPerson,
  LastClockEvent,
  PersonClockStatus,
} from '../../../common/clocking/clock-records';
import type { StoredStaff, WaitingEvent } from './sql-clock-in.service';

/** Milliseconds. What somebody clocked longer ago belongs to an earlier shift. */
const LONGEST_SHIFT = 16 * 60 * 60 * 1000;

type ClockedBy = Pick<WaitingEvent, 'personId' | 'eventType'> & { eventTime: number | string };

/**
 * The staff as they stand at the clock when what waits on the device counts too: the service does not know
 * of it yet.
 */
export function withWaiting(
  staff: readonly PersonClockStatus[],
  waiting: readonly ClockedBy[],
  now: number,
): PersonClockStatus[] {
  return staff.map((status) =>
    waiting
      .filter(({ personId }) => personId === status.person.id)
      .filter(({ eventTime }) => isOfThisShift(eventTime, now))
      .reduce(withLaterEvent, status),
  );
}

/** Without a network the list can be from yesterday, when somebody perhaps forgot to clock out. */
export function ofThisShift(status: PersonClockStatus, now: number): PersonClockStatus {
  const last = status.lastClockEvent;
  return !last || isOfThisShift(last.eventTime, now) ? status : { ...status, lastClockEvent: null };
}

export function isOfThisShift(eventTime: number | string, now: number): boolean {
  return now - Number(eventTime) < LONGEST_SHIFT;
}

/** Neither is the PIN kept in clear nor the person's number at the tills, which is the PIN too. */
export function withoutPin(status: PersonClockStatus): PersonClockStatus {
  const { pin: _pin, serverNumber: _number, ...person } = status.person;
  return { ...status, person };
}

function withLaterEvent(status: PersonClockStatus, event: ClockedBy): PersonClockStatus {
  const last = status.lastClockEvent;
  if (last && Number(last.eventTime) >= Number(event.eventTime)) return status;
  return { ...status, lastClockEvent: lastEvent(event.eventType, event.eventTime) };
}

function lastEvent(eventType: string, eventTime: number | string): LastClockEvent {
  const display12 = dayjs(Number(eventTime)).format('h:mm');
  return { eventType, eventTime, eventTimeDetail: { display12 } };
}

export function rowOf({ person, lastClockEvent, expectedClockInTime }: PersonClockStatus) {
  return {
    ...person,
    expectedClockInTime: digits(expectedClockInTime),
    lastClockEvent: lastClockEvent?.eventType,
    lastClockEventTime: digits(lastClockEvent?.eventTime),
  };
}

/** A number would be stored with a fraction. */
function digits(time: number | string | null | undefined): string | null {
  return time ? String(time) : null;
}

export function statusIn(row: StoredStaff): PersonClockStatus {
  const { expectedClockInTime, lastClockEvent, lastClockEventTime, ...person } = row;
  const status = { person: person as ClockedPerson, expectedClockInTime };
  if (!lastClockEvent) return status;
  return { ...status, lastClockEvent: lastEvent(lastClockEvent, lastClockEventTime ?? '') };
}
