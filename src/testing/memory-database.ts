import type { Provider } from '@angular/core';
import type { Database } from '@sqlite.org/sqlite-wasm';

import { type OpenedDatabase, SqliteDevice } from '../platform/ports';
import { loadSqlite } from '../platform/sqlite/load-sqlite';
import { runForEach, runStatement } from '../platform/sqlite/wasm-statements';

// Before the first test begins: it would take the time from its steps.
const sqlite = await loadSqlite();

/** Provides an empty, real SQLite database in memory, one for each call. */
export function memoryDatabase(): Provider {
  return { provide: SqliteDevice, useValue: new MemoryDatabase() };
}

class MemoryDatabase implements SqliteDevice {
  private db: Database | undefined;

  async open(): Promise<OpenedDatabase> {
    const db = (this.db = new sqlite.oo1.DB(':memory:'));
    return {
      connection: {
        run: async (sql, values) => runStatement(db, sql, values),
        runMany: async (sql, rows) => runForEach(db, sql, rows),
        close: async () => db.close(),
      },
    };
  }

  async export(): Promise<Uint8Array> {
    return sqlite.capi.sqlite3_js_db_export(this.db!);
  }
}
