import { inject, Injectable } from '@angular/core';
import { rebuildTable } from './rebuild-table';
import { type SqlRunner, SqliteService } from './sqlite.service';
import { type TableDefinition, tables } from './tables';

export interface TableVersionRow {
  tableName: string;
  tableVersionNumber: number;
}

/** Keeps the tables on the device at the versions of `tables.ts`. */
@Injectable({ providedIn: 'root' })
export class TableVersion {
  private readonly sqlite = inject(SqliteService);
  private updateEnabled = true;

  enableUpdate(): void {
    this.updateEnabled = true;
  }

  isEnabledUpdate(): boolean {
    return this.updateEnabled;
  }

  /** Rejects with false when the database cannot tell. */
  async checkIfTablesVersionExists(): Promise<boolean> {
    try {
      const found = await this.sqlite.getItems(
        "SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'tablesVersion'",
      );
      return found.length > 0;
    } catch {
      return Promise.reject(false);
    }
  }

  createTablesVersionTable(): Promise<unknown> {
    return this.sqlite.executeSql(
      'CREATE TABLE IF NOT EXISTS tablesVersion (tableName TEXT NOT NULL, tableVersionNumber REAL NOT NULL)',
    );
  }

  getAllTableVersions(): Promise<TableVersionRow[]> {
    return this.sqlite.getItems('SELECT * FROM tablesVersion ORDER BY rowid');
  }

  async getTableVersion(tableName: string): Promise<TableVersionRow[]> {
    if (!tableName) return Promise.reject('tableName argument is missing!');
    return versionsOf(this.sqlite, tableName);
  }

  /**
   * Brings every outdated or unrecorded table to its version, with its rows. Never rejects: a table that
   * cannot be brought there stays as it was until the next time.
   */
  async updateTables(): Promise<void> {
    let recorded: TableVersionRow[];
    try {
      recorded = await this.getAllTableVersions();
    } catch (error) {
      console.error('Error while getting tables!', error);
      return;
    }
    for (const table of tables) {
      if (isCurrent(table, recorded)) continue;
      try {
        await this.sqlite.transaction((tx) => updateTable(tx, table));
      } catch (error) {
        console.error(`Error while creating table ${table.tableName}`, error);
      }
    }
  }
}

async function updateTable(tx: SqlRunner, table: TableDefinition): Promise<void> {
  const { tableName, version } = table;
  const recorded = await versionsOf(tx, tableName);
  if (isCurrent(table, recorded)) return; // another upgrade, started meanwhile, was faster
  await rebuildTable(tx, table);
  await tx.executeSql(
    recorded.length
      ? 'UPDATE tablesVersion SET tableVersionNumber = ? WHERE tableName = ?'
      : 'INSERT INTO tablesVersion (tableVersionNumber, tableName) VALUES (?, ?)',
    [version, tableName],
  );
}

function versionsOf(db: SqlRunner, tableName: string): Promise<TableVersionRow[]> {
  return db.getItems('SELECT * FROM tablesVersion WHERE tableName = ? ORDER BY rowid', [tableName]);
}

/** The first record of a table counts. */
function isCurrent(table: TableDefinition, recorded: TableVersionRow[]): boolean {
  const row = recorded.find(({ tableName }) => tableName === table.tableName);
  return row !== undefined && row.tableVersionNumber >= table.version;
}
