import { holds } from '../../../../core/server/stored-record';
import type { AssignedPermission, StagedPermission } from './kinds/permission-kind';

/**
 * Leaves out what the role has although the answer to it was lost. Each permission that is new since then accounts for
 * one: what was chosen twice is also sent twice.
 */
export function withoutStored(
  staged: readonly StagedPermission[],
  assigned: readonly AssignedPermission[],
): readonly StagedPermission[] {
  const found = new Set<AssignedPermission>();
  return staged.filter(({ before, body }) => {
    if (!before) return true;
    const stored = assigned.find(
      (one) => !found.has(one) && !before.includes(one.removalId) && holds(one.asSent, body),
    );
    if (stored) found.add(stored);
    return !stored;
  });
}
