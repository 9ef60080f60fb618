import type { Dialogs } from '../../../core/dialogs/dialogs';

/** Asks before a record goes for good: "Delete" lies beside "Edit". */
export async function isDeletionMeant(
  dialogs: Dialogs,
  kind: 'User' | 'Role',
  name: string | null | undefined,
): Promise<boolean> {
  if (dialogs.busy()) return false;
  const what = [kind.toLowerCase(), name].filter(Boolean).join(' ');
  return dialogs.confirm(
    {
      title: `Deleting ${kind}`,
      text: `Are you sure you want to delete ${what}?`,
      closesWithScreen: true,
    },
    { no: 'Cancel', yes: 'Delete', destructive: true },
  );
}
