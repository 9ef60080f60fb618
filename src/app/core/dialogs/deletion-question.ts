import type { Dialogs } from './dialogs';

/** Asks before a record of that name goes for good: "Delete" lies beside "Edit". */
export async function isDeletionMeant(
  dialogs: Dialogs,
  kind: 'Appraisal' | 'Role' | 'User',
  name: string | null | undefined,
): Promise<boolean> {
  if (dialogs.busy()) return false;
  const what = kind.toLowerCase();
  const which = name ? `the ${what} "${name}"` : `this ${what}`;
  return dialogs.confirm(
    {
      title: `Delete ${kind}`,
      text: `Are you sure you want to delete ${which}?`,
      closesWithScreen: true,
    },
    { no: 'Cancel', yes: 'Delete', destructive: true },
  );
}
