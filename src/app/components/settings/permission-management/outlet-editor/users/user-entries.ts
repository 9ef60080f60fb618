import type { OutletUser } from '../../../../../../common/employees/employee-records';
import { idAsReceived } from '../../../../../../common/record-json';
import { calendarDay } from '../../../../../core/clock';
import { isEmailAddress } from '../../../../../core/format/email-address';
import { isCalendarDay } from '../../../../../core/format/local-day';
import { SQLDateParser } from '../../../../../core/format/sql-date-parser';
import type { FormFaults } from '../../not-saved';
import { USER_SLIDES, type UserField } from './user-fields';
import type { UserOption } from './user-options';

type Stored = Readonly<Partial<OutletUser>>;
/** What was entered, by field: texts, days as "yyyy-MM-dd", chosen options, and whether a switch is on. */
export type UserEntries = Readonly<Record<string, string | boolean | UserOption>>;

const FIELDS = USER_SLIDES.flatMap(({ fields }) => fields);

/** What a line shows. The password of before is nobody's business: only a new one shows. */
export function textOf({ name, kind }: UserField, user: Stored, entries: UserEntries): string {
  if (name in entries) return String(entries[name]);
  if (kind === 'password') return '';
  return kind === 'date' ? dayOf(user[name]) : String(user[name] ?? '');
}

/** The option that a chooser holds, by the field that tells it from others. */
export function chosenKey(
  field: UserField,
  key: 'id' | 'code',
  user: Stored,
  entries: UserEntries,
): string {
  const entry = entries[field.name] as UserOption | undefined;
  if (!entry && hasIdAlone(field)) return String(user[field.name] ?? '');
  return String((entry ?? (user[field.name] as UserOption | null))?.[key] ?? '');
}

export function faultsIn(user: Stored, entries: UserEntries): FormFaults {
  const isEmpty = (field: UserField) =>
    !textOf(field, user, entries).trim() && !(field.kind === 'password' && user[field.name]);
  const isWrong = (field: UserField) => {
    const text = textOf(field, user, entries).trim();
    if (!text) return false;
    if (field.kind === 'email') return !isEmailAddress(text);
    return field.kind === 'date' && field.name in entries && !isCalendarDay(text);
  };
  const labels = (test: (field: UserField) => boolean) =>
    FIELDS.filter((field) => !field.list && test(field)).map(({ label }) => label);
  return { missing: labels((field) => !!field.required && isEmpty(field)), wrong: labels(isWrong) };
}

/** The record as it is sent. What nobody has changed goes back as it came. */
export function enteredUser(user: Stored, entries: UserEntries): Stored {
  const changed = FIELDS.filter(({ name }) => name in entries);
  const changes = changed.map((field) => [
    field.name,
    sentValue(field, entries[field.name], user[field.name]),
  ]);
  return { ...user, ...Object.fromEntries(changes) };
}

function sentValue(field: UserField, entry: UserEntries[string], stored: unknown): unknown {
  if (field.list) return hasIdAlone(field) ? idAsReceived(entry as UserOption, 'id') : entry;
  if (typeof entry !== 'string') return entry;
  if (field.kind === 'password') return entry || stored;
  if (field.kind !== 'date') return entry.trim();
  // Midnight differs between time zones: a day that is still the same keeps its own.
  if (entry === dayOf(stored)) return stored;
  return entry ? SQLDateParser.getDate(entry).getTime() : null;
}

/** The record has the whole option in its other choices. */
function hasIdAlone({ name, list }: UserField): boolean {
  return !!list && name.endsWith('Id');
}

function dayOf(milliseconds: unknown): string {
  return typeof milliseconds === 'number' ? calendarDay(new Date(milliseconds)) : '';
}
