import { ID_FIELD } from './id-forms';

/**
 * An answer as an older record would give it: its field is null, in the first record of each list and in what stands in
 * no list. "*" stands for every field that is neither an id nor holds records with ids.
 */
export function withGaps(answer: unknown, field: string): unknown {
  const isGap = (name: string, value: unknown) =>
    field === '*' ? !ID_FIELD.test(name) && !holdsIds(value) : name === field;
  const change = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map((one, place) => (place ? one : change(one)));
    if (value === null || typeof value !== 'object') return value;
    return Object.fromEntries(
      Object.entries(value).map(([name, its]) => [name, isGap(name, its) ? null : change(its)]),
    );
  };
  return change(answer);
}

function holdsIds(value: unknown): boolean {
  if (value === null || typeof value !== 'object') return false;
  return Object.entries(value).some(([name, its]) => ID_FIELD.test(name) || holdsIds(its));
}
