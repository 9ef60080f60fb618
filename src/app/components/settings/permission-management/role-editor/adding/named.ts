/** The records whose names hold the text, in any case; all of them for an empty one. */
export function named<T>(
  records: readonly T[],
  text: string,
  nameOf: (record: T) => string | null | undefined,
): readonly T[] {
  const wanted = text.trim().toLowerCase(); // keyboards add a blank behind a word
  return records.filter((record) => (nameOf(record) ?? '').toLowerCase().includes(wanted));
}
