/**
 * Waits for a change at the service. Only its answer may have been lost: after a failure the service is asked whether it
 * is done.
 *
 *     await changeOrFind(this.client.deleteRole(id), async () => !(await this.isHeld(id)));
 */
export async function changeOrFind(
  change: Promise<unknown>,
  isDone: () => Promise<boolean>,
): Promise<void> {
  try {
    await change;
  } catch (failure) {
    if (!(await isDone().catch(() => false))) throw failure;
  }
}

/** The same for a deletion: it is done when the list lacks the record. */
export function deleteOrMiss(
  deletion: Promise<unknown>,
  id: string,
  list: () => Promise<readonly { id?: string }[]>,
): Promise<void> {
  return changeOrFind(deletion, async () => !(await list()).some((record) => record.id === id));
}
