/*
 * Lets a real date with the year first through unchanged and refuses anything else.
 */
import { Refusal } from '../service';

/** "yyyy-MM-dd" */
export function sentDay(text: unknown): string {
  if (typeof text !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(text) || !Date.parse(text)) {
    throw new Refusal(400, 'There is no date.');
  }
  return text;
}
