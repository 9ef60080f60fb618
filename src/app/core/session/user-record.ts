import type { Outlet } from '../../../common/outlet';

/** What sign-in reads of the server's record of a person. */
export interface UserRecord {
  userRoles?: unknown[] | null;
  firstName?: string | null;
  lastName?: string | null;
  username?: string | null;
  allowedCompanies?: Outlet[] | null;
  pin?: string | number | null;
}

export function displayNameOf(record: UserRecord): string {
  if ('firstName' in record && 'lastName' in record) {
    return `${record.firstName ?? ''} ${record.lastName ?? ''}`;
  }
  return record.username || 'Quorvane';
}

export function outletsOf(record: UserRecord): Outlet[] {
  return (record.allowedCompanies ?? []).map((outlet) => ({ ...outlet, code: outlet.companyCode }));
}

/** Outlets of the other types cannot be worked in. */
export function isWorkplace(outlet: Outlet): boolean {
  return outlet.typeId === '0' || outlet.typeId === '1';
}
