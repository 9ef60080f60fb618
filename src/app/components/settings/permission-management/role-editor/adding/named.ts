import { asSearched } from '../../../../../core/format/as-searched';

/** The records whose names hold the text, however it is written; all of them for an empty one. */
export function named<T>(
  records: readonly T[],
  text: string,
  nameOf: (record: T) => string | null | undefined,
): readonly T[] {
  const wanted = asSearched(text);
  return records.filter((record) => asSearched(nameOf(record) ?? '').includes(wanted));
}
