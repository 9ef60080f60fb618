import type { PopupOptions } from '../../../core/dialogs/dialogs';

/** The page under which the count editor writes its log entries. */
export const LOG_PAGE = 'Inventory Count Edit';

/** A connection that scores less is poor: its ping took longer than 2400 ms. */
export const GOOD_CONNECTION = 20;

export function codedFailure(title: string, code: number): PopupOptions {
  return { title, text: 'Please try again.', markup: `<b>Error Code: ${code}</b>` };
}

/** What went wrong, for the log. */
export function failureText(failure: unknown): string {
  const { message, ...fields } = failure as Error;
  return JSON.stringify({ message, ...fields });
}
