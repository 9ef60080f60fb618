import { inject, Injectable } from '@angular/core';
import { rebuildTable } from './rebuild-table';
import { type SqlRunner, SqliteService } from './sqlite.service';
import { createStatement, type TableDefinition, tables } from './tables';

export interface TableVersionRow {
  tableName: string;
  tableVersionNumber: number;
}

type RegisteredTable = (typeof tables)[number];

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

  /** Gives this app the tables that it needs, whatever an earlier one has left on the device. */
  async upgrade(): Promise<void> {
    if (!this.isEnabledUpdate()) return;
    if (!(await this.checkIfTablesVersionExists())) await this.createTablesVersionTable();
    await this.updateTables();
  }

  /**
   * Brings every outdated or unrecorded table to its version, with its rows. Never rejects: a table that
   * cannot be brought there stays as it was until the next time.
   */
  async updateTables(): Promise<void> {
    let outdated: readonly RegisteredTable[];
    let present: Set<string>;
    try {
      const recorded = await this.getAllTableVersions();
      outdated = tables.filter((table) => !isCurrent(table, recorded));
      present = await this.tableNames();
    } catch (error) {
      console.error('Error while getting tables!', error);
      return;
    }
    if (!outdated.length) console.debug('Tables are already up to date!');
    // Missing tables have no rows to lose, so they share one transaction: each takes long to commit.
    const missing = outdated.filter(({ tableName }) => !present.has(tableName));
    if (missing.length) await this.attempt(missing, (tx) => createTables(tx, missing));
    for (const table of outdated) {
      if (present.has(table.tableName)) await this.attempt([table], (tx) => updateTable(tx, table));
    }
  }

  private async tableNames(): Promise<Set<string>> {
    const found = await this.sqlite.getItems<{ name: string }>(
      "SELECT name FROM sqlite_master WHERE type = 'table'",
    );
    return new Set(found.map(({ name }) => name));
  }

  private async attempt(
    upgraded: readonly TableDefinition[],
    upgrade: (tx: SqlRunner) => Promise<unknown>,
  ): Promise<void> {
    const names = upgraded.map(({ tableName }) => tableName).join(', ');
    try {
      await this.sqlite.transaction(upgrade);
      console.debug(`Successfully created table ${names}`);
    } catch (error) {
      console.error(`Error while creating table ${names}`, error);
    }
  }
}

/** Issues all statements at once: waiting for each would take longer than the work. */
function createTables(tx: SqlRunner, missing: readonly RegisteredTable[]): Promise<unknown> {
  return Promise.all(
    missing.map((table) =>
      Promise.all([tx.executeSql(createStatement(table.tableName)), recordVersion(tx, table)]),
    ),
  );
}

async function updateTable(tx: SqlRunner, table: TableDefinition): Promise<void> {
  const recorded = await versionsOf(tx, table.tableName);
  if (isCurrent(table, recorded)) return; // another upgrade, started meanwhile, was faster
  await rebuildTable(tx, table);
  await recordVersion(tx, table);
}

function recordVersion(tx: SqlRunner, { tableName, version }: TableDefinition): Promise<unknown> {
  return Promise.all([
    tx.executeSql('DELETE FROM tablesVersion WHERE tableName = ?', [tableName]),
    tx.executeSql('INSERT INTO tablesVersion (tableName, tableVersionNumber) VALUES (?, ?)', [
      tableName,
      version,
    ]),
  ]);
}

function versionsOf(db: SqlRunner, tableName: string): Promise<TableVersionRow[]> {
  return db.getItems('SELECT * FROM tablesVersion WHERE tableName = ? ORDER BY rowid', [tableName]);
}

/** The first record of a table counts. */
function isCurrent(table: TableDefinition, recorded: TableVersionRow[]): boolean {
  const row = recorded.find(({ tableName }) => tableName === table.tableName);
  return row !== undefined && row.tableVersionNumber >= table.version;
}
