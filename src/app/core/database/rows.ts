import { parseRecords, recordsToJson, withTextIds } from '../../../common/record-json';
import type { SqlResult } from '../../../platform/ports';
import { type BindValue, quoted, type SqlRunner } from './sql-runner';
import { SqliteService } from './sqlite.service';
import { createStatement, type TableName } from './tables';

/** True and false as the tables hold them; any boolean that is written becomes one. */
export type Flag = 'true' | 'false';

/** A stored or received flag, which may also come as a boolean or as 1. */
export function isTrue(value: unknown): boolean {
  return ['true', '1'].includes(String(value));
}

/** A stored number; null when there is none: a missing value, an empty text or any other text. */
export function numberIn(value: string | number | null | undefined): number | null {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  return typeof number === 'number' && !Number.isNaN(number) ? number : null;
}

/** A product code for the server, which takes plain whole numbers as numbers: 123, but "00123" and "A7". */
export function codeToSend<T>(code: T): T | number {
  const number = Number(code);
  return Number.isSafeInteger(number) && String(number) === code ? number : code;
}

/** A record for a text column: empty when there is none. */
export function toJson(record: unknown): string {
  return record === undefined || record === null ? '' : recordsToJson(record);
}

/** The record in a text column; undefined when it holds none. */
export function fromJson<T>(json: string | null | undefined): T | undefined {
  try {
    return parseRecords<T | null>(json ?? '') ?? undefined;
  } catch {
    return undefined;
  }
}

/** What a row holds in a column, and the record's field that fills it where that has another name. */
interface Column<Held = unknown, Field extends string = string> {
  readonly field?: Field;
  readonly held?: Held; // for the types only
}

const column =
  <Held>() =>
  <const Field extends string = never>(field?: Field): Column<Held, NoInfer<Field>> => ({ field });

export const text = column<string | null>();
/** Keeps fractions. What is no number, such as an empty text, stays text: read it with `numberIn`. */
export const numeric = column<number | string | null>();
export const flag = column<Flag | null>();
/** Columns declared NOT NULL. */
export const required = {
  text: column<string>(),
  numeric: column<number>(),
  flag: column<Flag>(),
};

type Columns = Record<string, Column>;
type FieldOf<Name, C> =
  C extends Column<unknown, infer F> ? ([F] extends [never] ? Name : F) : Name;

/** What a table is filled from: any record with fields of these names. What it lacks is stored as NULL. */
type RecordFor<C extends Columns> = {
  readonly [Name in keyof C as FieldOf<Name, C[Name]> & string]?: BindValue;
};
type Values<C extends Columns> = { readonly [Name in keyof C]?: BindValue };
type Row<C extends Columns> = {
  [Name in keyof C]: C[Name] extends Column<infer Held> ? Held : never;
};
export type RowOf<Table> = Table extends StoredTable<infer C> ? Row<C> : never;
export type RecordOf<Table> = Table extends StoredTable<infer C> ? RecordFor<C> : never;

/**
 * How a store reads and writes one of the `tables`, where a new column is defined too:
 *
 *     const areas = new StoredTable('areas', {
 *       id: required.text(),
 *       company_id: text('companyId'), // filled from the record's field `companyId`
 *       updated_date: numeric('updatedDate'),
 *       disabled: flag(),
 *     });
 *     export type Area = RowOf<typeof areas>;
 *
 *     areas.insert(sqlite, { ...area, companyId });
 *     areas.find(sqlite, { company_id: companyId }); // Promise<Area[]>, with the row just inserted
 *     areas.replace(sqlite, { company_id: companyId }, downloadedAreas);
 *
 * Every method takes the database or a transaction of it and issues its statement at once, so callers need
 * not wait between a write and the read that follows. Conditions name columns: a missing value matches no row,
 * no condition matches all.
 */
export class StoredTable<const C extends Columns> {
  private readonly names: string[];
  private readonly fields: string[];

  constructor(
    private readonly table: TableName,
    columns: C,
  ) {
    this.names = Object.keys(columns);
    this.fields = this.names.map((name) => columns[name].field ?? name);
  }

  create(db: SqlRunner): Promise<SqlResult> {
    return db.executeSql(createStatement(this.table));
  }

  drop(db: SqlRunner): Promise<SqlResult> {
    return db.executeSql(`DROP TABLE IF EXISTS ${quoted(this.table)}`);
  }

  /** One row with its `name` when the table exists, else none. */
  lookUp(db: SqlRunner): Promise<{ name: string }[]> {
    return db.getItems("SELECT name FROM sqlite_master WHERE type = 'table' AND name = ?", [
      this.table,
    ]);
  }

  insert(db: SqlRunner, record: RecordFor<C>): Promise<SqlResult> {
    const places = this.names.map(() => '?').join(', ');
    return db.executeSql(
      `INSERT INTO ${quoted(this.table)} (${this.names.map(quoted).join(', ')}) VALUES (${places})`,
      this.valuesOf(record),
    );
  }

  /** All of them or, when one fails, none. */
  insertMany(
    db: SqlRunner,
    records: readonly RecordFor<C>[],
    conflict?: Parameters<SqlRunner['insertMany']>[3],
  ): Promise<void> {
    const rows = records.map((record) => this.valuesOf(record));
    return db.insertMany(this.table, this.names, rows, conflict);
  }

  /**
   * Puts a downloaded list in the place of the rows it renews, in one transaction. A record that the table
   * refuses, such as a repeated key, is passed over.
   */
  replace(db: SqlRunner, where: Values<C>, records: readonly RecordFor<C>[]): Promise<void> {
    return together(db, async (tx) => {
      await this.delete(tx, where);
      await this.insertMany(tx, records, 'IGNORE');
    });
  }

  /**
   * The first id that no row bears yet, for a row made on the device. `idAt` makes the id of each attempt, from 0,
   * every time another. Ask within the transaction that inserts the row.
   */
  async freeId(
    tx: SqlRunner,
    key: keyof C & string,
    idAt: (attempt: number) => string,
  ): Promise<string> {
    for (let attempt = 0; ; attempt++) {
      const id = idAt(attempt);
      const taken = await this.find(tx, { [key]: id } as Values<C>);
      if (!taken.length) return id;
    }
  }

  /** In the order in which the rows were stored. */
  find(db: SqlRunner, where: Values<C>): Promise<Row<C>[]> {
    return this.select(db, `${conditions(where)} ORDER BY rowid`, Object.values<BindValue>(where));
  }

  /** Whole rows, by conditions and in an order that `find` does not know: "WHERE created < ? ORDER BY created". */
  async select(db: SqlRunner, which: string, values: readonly BindValue[]): Promise<Row<C>[]> {
    const rows = await db.getItems<Row<C>>(`SELECT * FROM ${quoted(this.table)} ${which}`, values);
    return withTextIds(rows); // some columns hold ids as numbers
  }

  update(db: SqlRunner, changes: Values<C>, where: Values<C>): Promise<SqlResult> {
    const settings = Object.keys(changes).map((name) => `${quoted(name)} = ?`);
    return db.executeSql(
      `UPDATE ${quoted(this.table)} SET ${settings.join(', ')} ${conditions(where)}`,
      [...Object.values<BindValue>(changes), ...Object.values<BindValue>(where)],
    );
  }

  delete(db: SqlRunner, where: Values<C>): Promise<SqlResult> {
    return db.executeSql(
      `DELETE FROM ${quoted(this.table)} ${conditions(where)}`,
      Object.values<BindValue>(where),
    );
  }

  private valuesOf(record: RecordFor<C>): BindValue[] {
    return this.fields.map((field) => (record as Record<string, BindValue>)[field]);
  }
}

function conditions(where: object): string {
  const names = Object.keys(where);
  return names.length ? `WHERE ${names.map((name) => `${quoted(name)} = ?`).join(' AND ')}` : '';
}

/** In a transaction of its own unless `db` is one already. */
function together<T>(db: SqlRunner, work: (tx: SqlRunner) => Promise<T>): Promise<T> {
  return db instanceof SqliteService ? db.transaction(work) : work(db);
}
