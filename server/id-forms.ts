import type { Person } from './sample/people';
import type { World } from './sample/world';

/** Some fields name a record by its kind alone: a food type's `cookingLimit` is an id, a `lowLimit` is a temperature. */
export const ID_FIELD =
  /(^|[_-])ids?$|I[dD]s?$|Action$|^(filterValue|event|appraisalLevel)$|(?<!low|mid|high)Limit$/;

/** A body with its ids as text, as the server's data has them. */
export function withTextIds(body: unknown): unknown {
  return JSON.parse(JSON.stringify(body), (field, value) => {
    if (!ID_FIELD.test(field)) return value;
    return eachId(value, (id) => (typeof id === 'number' ? String(id) : id));
  });
}

/** An answer as JSON text, its ids in the form of the reader's corporate; before sign-in each in that of its person's. */
export function answerText(world: World, reader: Person | undefined, answer: unknown): string {
  const sendsNumbers = (person: Person | undefined) =>
    person !== undefined && world.corporateOf(world.homeOf(person)).numericIds;
  const toNumber = (id: unknown) => {
    const number = Number(id);
    const isNumeric = String(number) === id && Number.isSafeInteger(number);
    return isNumeric && sendsNumbers(reader ?? world.person(id)) ? number : id;
  };
  return JSON.stringify(answer, (field, value) =>
    ID_FIELD.test(field) ? eachId(value, toNumber) : value,
  );
}

function eachId(value: unknown, change: (id: unknown) => unknown): unknown {
  return Array.isArray(value) ? value.map(change) : change(value);
}
