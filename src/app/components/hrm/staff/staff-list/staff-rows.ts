import type { StaffListRecord } from '../../../../../common/employees/employee-records';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** By first name in any case; who shares one stays in the order of the service. */
export const byFirstName = inOrderOf(({ firstName }: StaffListRecord) => firstName);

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
