import type { PopupOptions } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { isRefusal, refusalText } from '../../../core/server/refusal';

/** What there is to say when a record, such as "the user", was not saved, or may have been. */
export function notSaved(record: string): (failure: unknown) => PopupOptions {
  return (failure) =>
    errorPopup(
      isRefusal(failure)
        ? refusalText(failure, `The server has refused to save ${record}.`)
        : `The server has not said whether ${record} is saved. Please try again.`,
    );
}

/** Why a form can't be saved: fields that are empty, and those that hold something impossible. */
export interface FormFaults {
  missing: readonly string[];
  wrong: readonly string[];
}

/** Null when nothing is wrong. */
export function faultPopup({ missing, wrong }: FormFaults): PopupOptions | null {
  // Several fields may share a label.
  const list = (labels: readonly string[]) => [...new Set(labels)].join(', ');
  const text = [
    missing.length && `Please fill in: ${list(missing)}.`,
    wrong.length && `Not valid: ${list(wrong)}.`,
  ];
  return missing.length || wrong.length
    ? { title: 'Not Saved', text: text.filter(Boolean).join('\n') }
    : null;
}
