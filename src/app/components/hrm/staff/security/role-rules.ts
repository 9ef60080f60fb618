import type { RoleRecord } from '../../../../../common/permissions/permission.service';

export interface PersonRole extends RoleRecord {
  /** Nobody may take it away here. */
  disabled: boolean;
}

/** What somebody holds, the highest first. One may take away what does not stand above one's own roles. */
export function heldRoles(held: readonly RoleRecord[], own: readonly RoleRecord[]): PersonRole[] {
  const highest = Math.min(...own.map(({ roleRank }) => roleRank));
  return held.toSorted(byRank).map((role) => ({
    ...role,
    disabled: role.roleRank < highest || role.description?.toUpperCase() === 'DEFAULT',
  }));
}

/** What can be given to somebody, the highest first. */
export function offeredRoles(
  all: readonly RoleRecord[],
  held: readonly RoleRecord[],
  /** Null when every role may be given. */
  own: readonly RoleRecord[] | null,
): RoleRecord[] {
  return all
    .filter((role) => !includesRole(held, role) && (!own || includesRole(own, role)))
    .sort(byRank);
}

export function includesRole(roles: readonly RoleRecord[], { id }: RoleRecord): boolean {
  return roles.some((role) => role.id === id);
}

function byRank(a: RoleRecord, b: RoleRecord): number {
  return a.roleRank - b.roleRank;
}
