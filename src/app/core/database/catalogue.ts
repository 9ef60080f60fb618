/*
 * Looks up and drops entries of the SQLite schema by name. The lookup binds its values, while a
 * table name cannot be bound and is therefore quoted.
 */
import type { SqlResult } from '../../../platform/ports';
import { quoted, type SqlRunner } from './sql-runner';

/** Always one row: 1 when the database has the entry, else 0. */
export function ifExists(
  db: SqlRunner,
  type: string,
  name: string,
): Promise<{ if_exists: number }[]> {
  return db.getItems(
    'SELECT count(*) AS if_exists FROM sqlite_master WHERE type = ? AND name = ?',
    [type, name],
  );
}

export function dropTable(db: SqlRunner, tableName: string): Promise<SqlResult> {
  return db.executeSql(`DROP TABLE IF EXISTS ${quoted(tableName)}`);
}
