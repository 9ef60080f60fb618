import type { StaffListRecord } from '../../../../../common/employees/employee-records';

/** By first name in any case; who shares one stays in the order of the service. */
export function byFirstName(a: StaffListRecord, b: StaffListRecord): number {
  return (a.firstName ?? '').localeCompare(b.firstName ?? '', undefined, { sensitivity: 'accent' });
}

/** The one way to reach somebody that a row has room for. */
export function contactOf({ mobile, email }: StaffListRecord): Contact | null {
  if (isKnown(mobile)) return { icon: 'call-outline', text: mobile };
  return isKnown(email) ? { icon: 'mail-outline', text: email } : null;
}

interface Contact {
  icon: 'call-outline' | 'mail-outline';
  text: string;
}

/** The service writes a missing value as the word, too. */
function isKnown(value: string | null | undefined): value is string {
  return !!value && value !== 'NULL';
}
