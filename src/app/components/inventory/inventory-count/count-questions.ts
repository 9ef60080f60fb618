/*
 * Builds the options of two confirmation popups and shows neither itself. What a button does is
 * handed in by the caller, and the wording follows the kind of count.
 */
import { isTrue } from '../../../core/database/rows';
import type { PopupOptions } from '../../../core/dialogs/dialogs';
import type { StockTake } from '../../../domain/inventory/stock-take-tables';

type Kind = 'Count' | 'Waste Count';

/** Asked before a count is begun beside one of its type. */
export function resumeOrOverwrite(
  kind: Kind,
  answers: { overwrite: () => void; resume: () => void },
): PopupOptions {
  // For use within a sentence: 'Waste Count' becomes 'waste count'.
  const count = kind.toLowerCase();
  return {
    title: 'Resuming Counts',
    text: `You already have a ${count} of this type in progress.\n\nWould you like to resume previous ${count} or overwrite previous data with a new ${count}?`,
    buttons: [
      { text: 'Overwrite', tapped: answers.overwrite },
      { text: 'Resume', main: true, tapped: answers.resume },
    ],
  };
}

/** Asked before a count is deleted that is on the device alone. */
export function removeLocalCount(
  kind: Kind,
  { isNewCount }: StockTake,
  remove: () => void,
): PopupOptions {
  const isNew = isTrue(isNewCount);
  // The second paragraph is only for a copy of a submitted count, since a new one has nothing
  // submitted to reassure about.
  const text = [
    'Your local count changes have not been submitted and will be deleted from this device.',
    ...(isNew
      ? []
      : ['This will not delete any count information that has already been submitted.']),
    'Are you sure you wish to delete?',
  ];
  // Cancel carries no action, so the removal runs from Delete alone.
  return {
    title: `Remove ${isNew ? 'New' : 'Existing'} Local ${kind}`,
    text: text.join('\n\n'),
    buttons: [
      { text: 'Cancel' },
      { text: 'Delete', main: true, destructive: true, tapped: remove },
    ],
  };
}
