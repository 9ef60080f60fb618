import type {
  ClockedPerson,
  LastClockEvent,
  PersonClockStatus,
} from '../../../common/clocking/clock-records';
import { asSearched } from '../../core/format/as-searched';
import { fullName } from '../../core/format/full-name';
import { inOrderOf } from '../../core/format/in-order-of';
import { momentFormat } from '../../core/format/locale-dates';

const DONE: Record<string, string> = {
  CLOCK_IN: 'Clocked in',
  CLOCK_OUT: 'Clocked out',
  CLOCK_OUT_BREAK: 'Clocked out for break',
  CLOCK_IN_BREAK: 'Clocked in from break',
};

export interface StaffRow {
  person: ClockedPerson;
  name: string;
  clockState: string;
}

/** The staff whose names hold the text: who has done the same at the clock stands together, who has not come last. */
export function staffRows(staff: readonly PersonClockStatus[], search: string): StaffRow[] {
  const wanted = asSearched(search);
  return staff
    .filter(({ person }) => asSearched(namesOf(person)).includes(wanted))
    .sort(
      (a, b) =>
        inOrder(a.lastClockEvent?.eventType ?? '~', b.lastClockEvent?.eventType ?? '~') ||
        byName(a, b),
    )
    .map(({ person, lastClockEvent }) => ({
      person,
      name: nameOf(person),
      clockState: clockState(lastClockEvent),
    }));
}

function namesOf({ firstName, lastName, displayName }: ClockedPerson): string {
  return `${firstName ?? ''} ${lastName ?? ''} ${displayName ?? ''}`;
}

function nameOf(person: ClockedPerson): string {
  return person.displayName || fullName(person);
}

const byName = inOrderOf(({ person }: PersonClockStatus) => nameOf(person));

function inOrder(a: string, b: string): number {
  return a < b ? -1 : Number(a > b);
}

function clockState(event: LastClockEvent | null | undefined): string {
  if (!event) return 'Has Not Clocked Yet';
  const done = DONE[event.eventType];
  return done ? `${done} @ ${momentFormat(Number(event.eventTime), 'hh:mm A')}` : '(Unknown)';
}
