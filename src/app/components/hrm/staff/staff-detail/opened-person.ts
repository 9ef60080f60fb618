import type {
  PersonRecord,
  StaffListRecord,
} from '../../../../../common/employees/employee-records';

/** Tills know somebody's PIN as their number, and some records have it there alone. */
export function withPin(person: PersonRecord): PersonRecord {
  const isMissing = !person.pin && 'serverNumber' in person;
  return isMissing ? { ...person, pin: person.serverNumber } : person;
}

/** Whoever leaves already, or belongs to another outlet, can't be. Without a row of the staff list nothing speaks against it. */
export function mayBeTerminated(listed: StaffListRecord | null): boolean {
  if (!listed) return true;
  const { endDate, statuses } = listed;
  return (endDate ?? null) === null && !statuses?.leaving && !statuses?.loanedIn;
}
