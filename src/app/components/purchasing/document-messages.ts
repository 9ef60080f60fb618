import type { Dialogs } from '../../core/dialogs/dialogs';

// What the lists of orders and of supplier documents say and ask alike.

export const NOT_SENT =
  'There is an error with sending your order. Please check your vendor configuration.';
/** Where the service does not say why. */
export const NOT_ACCEPTED =
  'The server did not confirm it. Please check what you entered, and try again.';
const NOT_DELETED = 'An error occurred while deleting transaction. Please try again later!';

export function sayNotDeleted(dialogs: Dialogs, reason?: string | null): Promise<void> {
  return dialogs.alert({ title: 'Error', text: reason || NOT_DELETED });
}

/** Asked where the device has changes of what is to be sent as the service has it. */
export function mayLoseChanges(dialogs: Dialogs): Promise<boolean> {
  return dialogs.confirm(
    {
      title: 'Warning',
      text: 'The transaction is in progress and changes will be lost. Do you want to continue?',
    },
    { no: 'No', yes: 'Yes', destructive: true },
  );
}
