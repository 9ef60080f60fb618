/**
 * Records as JSON text, for the service and for what the device stores.
 *
 * The service sends ids as numbers or as text. In the app each id is text, so ids compare and serve as keys wherever
 * they came from. A record remembers which of its ids came as numbers, and so do its copies (`{ ...record }`): as JSON
 * text they are numbers again.
 */
const ID_FIELD = /(?:^|[-_])ids?$|Ids?$|(?:^|[^A-Z])IDs?$/;

type Fields = Record<string | symbol, unknown>;

/** Marks a record whose id in the field came as a number; a mark of its own for each field, so that merged records keep all. */
const marks = new Map<string, symbol>();

export function parseRecords<T>(json: string): T {
  return withTextIds(JSON.parse(json) as T);
}

export function recordsToJson(records: unknown): string {
  return JSON.stringify(records, function (this: object, field: string, value: unknown) {
    return cameAsNumber(this, field) ? idAsReceived(this, field) : value;
  });
}

/** Turns the ids of new records into text, nested ones included; an address or a row of a table may hold numbers too. */
export function withTextIds<T>(records: T): T {
  if (Array.isArray(records)) {
    for (const entry of records) withTextIds(entry);
  } else if (typeof records === 'object' && records !== null) {
    const record = records as Fields;
    for (const field of Object.keys(record)) {
      const value = record[field];
      if (typeof value === 'number' || isNumberList(value)) {
        if (!ID_FIELD.test(field)) continue;
        record[field] = typeof value === 'number' ? String(value) : value.map(String);
        record[markOf(field)] = true;
      } else if (typeof value === 'object') {
        withTextIds(value);
      }
    }
  }
  return records;
}

/**
 * Ids that the service wants as text, also in the place of numbers:
 *
 *     { ...record, ...sentAsText({ companyId }) }
 */
export function sentAsText<T extends object>(ids: T): T {
  const unmarked = Object.keys(ids).map((field) => [markOf(field), false]);
  return { ...ids, ...Object.fromEntries(unmarked) };
}

/** An id in the form in which the service sent it: to the few rules that tell 2 from "2". */
export function idAsReceived(record: object, field: string): unknown {
  const value = (record as Fields)[field];
  if (!cameAsNumber(record, field)) return value;
  return Array.isArray(value) ? value.map(asNumber) : asNumber(value);
}

/**
 * An id of one record as a field of another, where it goes out in the form in which it came:
 *
 *     { ...body, ...idAs('absenceTypeId', type) }
 */
export function idAs<F extends string>(
  field: F,
  record: object,
  itsField = 'id',
): Record<F, string> {
  return withTextIds({ [field]: idAsReceived(record, itsField) }) as Record<F, string>;
}

/** The fields of a record that a body is to hold, and no others; ids go back in the form in which they came. */
export function onlyFields<T extends object, F extends keyof T & string>(
  record: T,
  fields: readonly F[],
): Pick<T, F> {
  const entries = fields.map((field) => [field, idAsReceived(record, field)]);
  return Object.fromEntries(entries) as Pick<T, F>;
}

function cameAsNumber(record: object, field: string): boolean {
  const mark = marks.get(field);
  return mark !== undefined && (record as Fields)[mark] === true;
}

/** What has taken the place of a number since, such as an id made on the device, may be no number. */
function asNumber(id: unknown): unknown {
  const number = Number(id);
  return Number.isSafeInteger(number) && String(number) === id ? number : id;
}

function isNumberList(value: unknown): value is number[] {
  return (
    Array.isArray(value) && value.length > 0 && value.every((entry) => typeof entry === 'number')
  );
}

function markOf(field: string): symbol {
  const mark = marks.get(field) ?? Symbol(field);
  marks.set(field, mark);
  return mark;
}
