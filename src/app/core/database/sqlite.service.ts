import { Injectable } from '@angular/core';
import type { SqlResult, SqlRow } from '../../../platform/ports';

/** Values as callers hold them: booleans are stored as the texts "true" and "false". */
export type BindValue = string | number | boolean | null | undefined;

/** Runs statements on the one database of the app, or inside one transaction of it. */
export interface SqlRunner {
  executeSql(sql: string, values?: readonly BindValue[]): Promise<SqlResult>;
  getItems<T = SqlRow>(sql: string, values?: readonly BindValue[]): Promise<T[]>;
  /** Rejects with "There aren't items matching" when there is no row. */
  getFirstItem<T = SqlRow>(sql: string, values?: readonly BindValue[]): Promise<T>;
  getFirstOrDefaultItem<T = SqlRow>(sql: string, values?: readonly BindValue[]): Promise<T | null>;
  /** Writes many rows fast: the columns named once, a list of values for each row. */
  insertMany(
    table: string,
    columns: readonly string[],
    rows: readonly (readonly BindValue[])[],
    conflict?: 'ABORT' | 'IGNORE' | 'REPLACE',
  ): Promise<void>;
}

@Injectable({ providedIn: 'root' })
export class SqliteService implements SqlRunner {
  executeSql(_sql: string, _values?: readonly BindValue[]): Promise<SqlResult> {
    throw new Error('to be built');
  }
  getItems<T = SqlRow>(_sql: string, _values?: readonly BindValue[]): Promise<T[]> {
    throw new Error('to be built');
  }
  getFirstItem<T = SqlRow>(_sql: string, _values?: readonly BindValue[]): Promise<T> {
    throw new Error('to be built');
  }
  getFirstOrDefaultItem<T = SqlRow>(
    _sql: string,
    _values?: readonly BindValue[],
  ): Promise<T | null> {
    throw new Error('to be built');
  }
  insertMany(
    _table: string,
    _columns: readonly string[],
    _rows: readonly (readonly BindValue[])[],
    _conflict?: 'ABORT' | 'IGNORE' | 'REPLACE',
  ): Promise<void> {
    throw new Error('to be built');
  }
  /**
   * All or nothing. Statements issued outside wait for its end, so none is rolled back with it.
   * Inside, use only the runner that is handed in.
   */
  transaction<T>(_work: (tx: SqlRunner) => Promise<T>): Promise<T> {
    throw new Error('to be built');
  }
  preloadDataBase(_enableLog: boolean): Promise<string> {
    throw new Error('to be built');
  }
}
