import type { DatabaseCopies } from '../ports';

/** Works on a phone as in a browser: SQLite runs in the page itself and sees no file of the device. */
export class CopiesInMemory implements DatabaseCopies {
  /** A browser needs the address of SQLite's wasm file. */
  constructor(private readonly wasmAddress?: string) {}

  async change(file: Uint8Array, sql: string): Promise<Uint8Array<ArrayBuffer>> {
    const { loadSqlite } = await import('./load-sqlite');
    const { capi, oo1, wasm } = await loadSqlite(this.wasmAddress);
    const db = new oo1.DB(':memory:');
    try {
      const content = wasm.allocFromTypedArray(file);
      // A file that is written through a log says so here, and in memory there is no such log.
      wasm.heap8u().fill(1, Number(content) + 18, Number(content) + 20);
      const flags = capi.SQLITE_DESERIALIZE_FREEONCLOSE | capi.SQLITE_DESERIALIZE_RESIZEABLE;
      const size = file.length;
      db.checkRc(capi.sqlite3_deserialize(db.pointer!, 'main', content, size, size, flags));
      db.exec(sql);
      db.exec('VACUUM'); // else what was removed stays readable in the file
      return capi.sqlite3_js_db_export(db) as Uint8Array<ArrayBuffer>;
    } finally {
      db.close();
    }
  }
}
