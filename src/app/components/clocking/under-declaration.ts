/*
 * Words the popups for tips declared below the recorded payments: one still allows another entry,
 * the other demands a manager's signature.
 */
import type { PopupOptions } from '../../core/dialogs/dialogs';

const title = 'Tip Under-Declaration';

/** The person may still correct the amount; `attemptsLeft` is Infinity without a limit. */
export function mayReEnter(attemptsLeft: number): PopupOptions {
  // With 2 attempts left the markup names the 2; with Infinity it stays undefined, as there is no
  // count to show.
  return {
    title,
    text: [
      'You are declaring that you received less tips than payment records show.',
      'You may re-enter your declared tips or a Manager must sign off on the amount',
    ].join('\n\n'),
    markup: Number.isFinite(attemptsLeft)
      ? `<br><b>You have ${attemptsLeft} attempts remaining before manager signoff required</b>`
      : undefined,
  };
}

export const MUST_BE_SIGNED: PopupOptions = {
  title,
  text: [
    'You have declared that you received less tips than payment records show.',
    'A Manager must now sign off on the amount',
  ].join('\n\n'),
};
