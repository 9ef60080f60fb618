/** Where the app keeps SQLite's wasm file. */
export function wasmAddress(): string {
  return new URL('sqlite/sqlite3.wasm', document.baseURI).href;
}
