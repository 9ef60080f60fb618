import {
  CapacitorSQLite,
  SQLiteConnection,
  type SQLiteDBConnection,
} from '@capacitor-community/sqlite';
import { Filesystem } from '@capacitor/filesystem';
import { fromBase64 } from '../bytes';
import type { OpenedDatabase, SqliteConnection, SqliteDevice, SqlResult, SqlValue } from '../ports';
import { openKeepingDamaged } from './phone-database-file';
import { SqlFailure } from './sql-failure';

/** The phone's own SQLite. */
export class PhoneSqlite implements SqliteDevice {
  private db: SQLiteDBConnection | undefined;

  async open(fileName: string): Promise<OpenedDatabase> {
    const connections = new SQLiteConnection(CapacitorSQLite);
    // Without any of its own it closes those of the page before a reload.
    await connections.checkConnectionsConsistency();
    const db = await connections.createConnection(fileName, false, 'no-encryption', 1, false);
    const damagedFileKeptAs = await openKeepingDamaged(db, fileName, Filesystem);
    this.db = db;
    return { connection: new PhoneConnection(db), damagedFileKeptAs };
  }

  async export(): Promise<Uint8Array> {
    if (!this.db) throw new Error('The database is not open');
    await this.db.query('PRAGMA wal_checkpoint(TRUNCATE)'); // all of it into the one file
    const { data } = await Filesystem.readFile({ path: (await this.db.getUrl()).url! });
    return fromBase64(data as string);
  }
}

export class PhoneConnection implements SqliteConnection {
  constructor(private readonly db: SQLiteDBConnection) {}

  async run(sql: string, values: readonly SqlValue[] = []): Promise<SqlResult> {
    try {
      return await this.runNow(sql, values);
    } catch (error) {
      throw failure(error);
    }
  }

  /**
   * Takes an insert with a plain list of placeholders. The rows travel as one JSON text into one statement,
   * which is far faster than a call for each, and every value keeps its type.
   */
  async runMany(sql: string, rows: readonly (readonly SqlValue[])[]): Promise<void> {
    const [insert, places] = sql.split('VALUES');
    let column = 0;
    const columns = places
      .replace(/[()]/g, '')
      .replaceAll('?', () => `json_extract(value, '$[${column++}]')`);
    await this.run(`${insert} SELECT ${columns} FROM json_each(?)`, [JSON.stringify(rows)]);
  }

  close(): Promise<void> {
    return this.db.close();
  }

  private async runNow(sql: string, values: readonly SqlValue[]): Promise<SqlResult> {
    const none = { rows: [], changes: 0, insertId: 0 };
    // The plugin keeps a book of its own about transactions.
    if (sql.startsWith('BEGIN')) return this.db.beginTransaction().then(() => none);
    if (sql === 'COMMIT') return this.db.commitTransaction().then(() => none);
    if (sql === 'ROLLBACK') return this.db.rollbackTransaction().then(() => none);

    const statement = keepWholeNumbers(sql, values);
    if (/^\s*(SELECT|WITH|PRAGMA|EXPLAIN|VALUES)\b/i.test(sql)) {
      const { values: rows = [] } = await this.db.query(statement, [...values]);
      return { ...none, rows };
    }
    const { changes } = await this.db.run(statement, [...values], false);
    return { rows: [], changes: changes?.changes ?? 0, insertId: changes?.lastId ?? 0 };
  }
}

/**
 * iPhones hand every number over as a fraction, so that a text column would store 7 as "7.0". The cast undoes
 * that; the plus sign leaves comparisons as they are without it.
 */
function keepWholeNumbers(sql: string, values: readonly SqlValue[]): string {
  if (!values.some(Number.isInteger)) return sql;
  let place = 0;
  return sql.replace(/'[^']*'|"[^"]*"|\?/g, (part) =>
    part === '?' && Number.isInteger(values[place++]) ? '(+CAST(? AS INTEGER))' : part,
  );
}

/** The plugin tells SQLite's result code within its message, each phone in its own way. */
function failure(error: unknown): SqlFailure {
  const message = error instanceof Error ? error.message : String(error);
  return new SqlFailure(Number(/(?:code|rc:) (\d+)/.exec(message)?.[1] ?? 1), message);
}
