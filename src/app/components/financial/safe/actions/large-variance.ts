/*
 * Builds the note popup's request for a safe count that is off by too much. The wording depends on
 * whether another count is allowed, and only then is there a cancel button, labelled "Re-count".
 */
import type { SafeConfig, VarianceCheck } from '../../../../../common/cash/safe-records';
import type { NoteRequest } from '../../../../core/dialogs/note-popup';
import { exact } from '../../../../core/format/amounts';

/** Asks for an explanation, or for a new count while there may be one. */
export function largeVariance(
  total: number,
  { variance }: VarianceCheck,
  { showExpectedSafeBalance, currency }: SafeConfig,
  mayRecount: boolean,
): NoteRequest {
  // The expected amount is the count less the variance: 480 counted with a variance of -20 gives
  // 500. Without a variance, or with one of 0, no amount is named.
  const expected =
    showExpectedSafeBalance && variance
      ? `${currency?.symbol ?? ''}${exact(total - variance)}`
      : null;
  return {
    icon: 'alert',
    title: 'Large Variance',
    text: mayRecount
      ? `There is a large variance with your count total.${expected ? ` The expected count amount is ${expected}.` : ''}\n\nYou can re-count or submit an explanation.`
      : `There is a large variance with your count total${expected ? ` (expected ${expected})` : ''}, and you have exceeded the maximum number of re-counts.\n\nPlease submit an explanation.`,
    rows: 3,
    demand: 'Please enter an explanation.',
    save: 'Submit',
    ...(mayRecount && { cancel: 'Re-count' }),
    closesWithScreen: true,
  };
}
