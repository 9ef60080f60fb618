/** What a statement that failed rejects with: SQLite's result code and its message. */
export class SqlFailure extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

const SQLITE_CORRUPT = 11;
const SQLITE_NOTADB = 26;

/** Whether the file itself is unreadable, rather than busy, locked or full. */
export function meansDamage(code: number): boolean {
  return [SQLITE_CORRUPT, SQLITE_NOTADB].includes(code & 0xff);
}

export function damagedName(fileName: string): string {
  return `damaged-${new Date().toISOString().replace(/\D/g, '')}-${fileName}`;
}
