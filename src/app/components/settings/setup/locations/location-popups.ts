import type { PopupOptions } from '../../../../core/dialogs/dialogs';

/** Asks before a location is deleted. Only the words follow the right: the service decides. */
export function toDelete(name: string, allowed: boolean): PopupOptions {
  return {
    title: `Deleting - ${name}`,
    closesWithScreen: true,
    markup: allowed
      ? `<p>Deleting a location will:</p>
        <ul>
          <li><b>Remove all products</b> from the location</li>
          <li><b>Delete</b> the location itself</li>
        </ul>
        <p>As this location will be deleted, you will not be able to see it in any historical inventory counts. This will not interfere with reporting.</p>`
      : `<p>You are about to delete a location. You do not have permission to delete the location without first removing the products</p>
        <p><b>Please ensure no products are assigned to this location</b></p>`,
  };
}

export function notDeleted(
  name: string,
  outcome: 'refused' | 'failed',
  allowed: boolean,
): PopupOptions {
  const again = 'Please try again.';
  if (outcome === 'refused') return { title: `Failed to delete ${name}`, text: again };
  if (allowed) return { title: `Error Deleting ${name}`, text: again };
  const reasons = [
    'You may not have access to delete the entire location.',
    'Please check no products exsist in this location',
  ];
  return { title: `Failed to delete ${name}`, text: [again, ...reasons].join('\n') };
}
