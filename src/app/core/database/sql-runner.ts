import type { SqliteConnection, SqlResult, SqlRow, SqlValue } from '../../../platform/ports';

/** Values as callers hold them: booleans are stored as the texts "true" and "false". */
export type BindValue = string | number | boolean | null | undefined;

/** Runs statements on the one database of the app, or inside one transaction of it. */
export abstract class SqlRunner {
  abstract executeSql(sql: string, values?: readonly BindValue[]): Promise<SqlResult>;

  /** Writes many rows fast: the columns named once, a list of values for each row. */
  abstract insertMany(
    table: string,
    columns: readonly string[],
    rows: readonly (readonly BindValue[])[],
    conflict?: 'ABORT' | 'IGNORE' | 'REPLACE',
  ): Promise<void>;

  async getItems<T = SqlRow>(sql: string, values?: readonly BindValue[]): Promise<T[]> {
    return (await this.executeSql(sql, values)).rows as T[];
  }

  /** Rejects with "There aren't items matching" when there is no row. */
  async getFirstItem<T = SqlRow>(sql: string, values?: readonly BindValue[]): Promise<T> {
    const item = await this.getFirstOrDefaultItem<T>(sql, values);
    return item ?? Promise.reject("There aren't items matching");
  }

  async getFirstOrDefaultItem<T = SqlRow>(
    sql: string,
    values?: readonly BindValue[],
  ): Promise<T | null> {
    return (await this.getItems<T>(sql, values))[0] ?? null;
  }
}

export function stored(value: BindValue): SqlValue {
  return typeof value === 'boolean' ? String(value) : (value ?? null);
}

export function insertRows(
  connection: SqliteConnection,
  ...[table, columns, rows, conflict = 'ABORT']: Parameters<SqlRunner['insertMany']>
): Promise<void> {
  const names = columns.map(quoted).join(', ');
  const places = columns.map(() => '?').join(', ');
  return connection.runMany(
    `INSERT OR ${conflict} INTO ${quoted(table)} (${names}) VALUES (${places})`,
    rows.map((row) => columns.map((_, i) => stored(row[i]))),
  );
}

/** A table or column name as SQLite reads it, whatever it holds. */
export function quoted(name: string): string {
  return `"${name.replaceAll('"', '""')}"`;
}
