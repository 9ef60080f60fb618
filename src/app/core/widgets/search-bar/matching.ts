import { asSearched } from '../../format/as-searched';

/** What a search must not bring to light, and addresses that nobody sees: that of an "avatar" would be found for "Ava". */
const NOT_SEARCHED: ReadonlySet<string> = new Set(['pin', 'serverNumber', 'avatarURL']);

/**
 * The records in which the text occurs, in any value and however it is written. Empty text leaves none out. Where a
 * list `excludes`, a text that begins with "!" finds what the rest of it would not.
 */
export function matching<T extends object>(
  records: readonly T[],
  text: string,
  { excludes = false } = {},
): readonly T[] {
  const wanted = asSearched(text);
  if (excludes && wanted.startsWith('!')) {
    const unwanted = new Set(matching(records, wanted.slice(1)));
    return records.filter((record) => !unwanted.has(record));
  }
  return wanted ? records.filter((record) => occursIn(record, wanted)) : records;
}

function occursIn(value: unknown, wanted: string): boolean {
  if (value === null || value === undefined || typeof value === 'boolean') return false;
  if (typeof value !== 'object') return asSearched(String(value)).includes(wanted);
  return Object.entries(value).some(([field, inner]) => {
    return !NOT_SEARCHED.has(field) && occursIn(inner, wanted);
  });
}
