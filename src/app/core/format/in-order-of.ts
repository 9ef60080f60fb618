const texts = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/**
 * The order of a text as people look for it: in any case, "Table 9" before "Table 10". Who lacks the text comes first.
 *
 *     staff.toSorted(inOrderOf(({ lastName }) => lastName));
 */
export function inOrderOf<T>(
  text: (record: T) => string | null | undefined,
): (a: T, b: T) => number {
  return (a, b) => texts.compare(text(a) ?? '', text(b) ?? '');
}
