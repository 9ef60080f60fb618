import { RequestFailure } from '../../../common/http/server-http';
import { SQLDateParser } from '../format/sql-date-parser';

/** Whether a record of the service holds all that was filled in, in whatever form. What it does not tell does not count. */
export function holds(stored: object, sent: object): boolean {
  return Object.entries(sent).every(([field, value]) => {
    const text = plain(value);
    return !text || !(field in stored) || plain(stored[field as never]) === text;
  });
}

/** A value as text, the same for every form in which it comes: of an instant, the local day. */
export function plain(value: unknown): string {
  const text = String(value ?? '').trim();
  return /^\d{4}-\d\d-\d\d/.test(text) ? SQLDateParser.formatDate(text) : text;
}

/** Null when the service has no such record. Other failures stay what they are. */
export async function ifThere<T>(record: Promise<T>): Promise<T | null> {
  try {
    return await record;
  } catch (failure) {
    if (failure instanceof RequestFailure && failure.status === 404) return null;
    throw failure;
  }
}
