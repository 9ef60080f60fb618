import initSqlite, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm';

/** Starts SQLite in this thread. In a browser it needs the address of its wasm file. */
export function loadSqlite(wasmAddress?: string): Promise<Sqlite3Static> {
  // It would print every failed statement; the callers say what matters.
  Object.assign(globalThis, { sqlite3ApiConfig: { warn: () => undefined } });
  const init = initSqlite as (options: object) => Promise<Sqlite3Static>;
  return init(wasmAddress ? { locateFile: () => wasmAddress } : {});
}
