import type { Database } from '@sqlite.org/sqlite-wasm';
import type { SqlResult, SqlRow, SqlValue } from '../ports';
import { SqlFailure } from './sql-failure';

/** Runs one statement on SQLite in this thread. */
export function runStatement(
  db: Database,
  sql: string,
  values: readonly SqlValue[] = [],
): SqlResult {
  const rows: SqlRow[] = [];
  return reportFailure(() => {
    const before = db.changes(true);
    db.exec({
      sql,
      bind: values.length ? [...values] : undefined,
      rowMode: 'object',
      resultRows: rows,
    });
    return {
      rows,
      changes: db.changes(true) - before,
      insertId: Number(db.selectValue('SELECT last_insert_rowid()')),
    };
  });
}

export function runForEach(
  db: Database,
  sql: string,
  rows: readonly (readonly SqlValue[])[],
): void {
  reportFailure(() => {
    const statement = db.prepare(sql);
    try {
      for (const row of rows) statement.bind([...row]).stepReset();
    } finally {
      statement.finalize();
    }
  });
}

function reportFailure<T>(work: () => T): T {
  try {
    return work();
  } catch (error) {
    const { resultCode, message } = error as { resultCode?: number; message: string };
    throw new SqlFailure(resultCode ?? 1, message);
  }
}
