/*
 * Rebuilds a table by creating a new one beside it, copying the shared columns and swapping the
 * names. Columns that the definition lacks are lost with their contents.
 */
import { quoted, type SqlRunner } from './sql-runner';
import type { TableDefinition } from './tables';

/** Gives a table the columns that it is defined with and keeps its rows. Run it in a transaction. */
export async function rebuildTable(tx: SqlRunner, table: TableDefinition): Promise<void> {
  const { tableName, columns } = table;
  // A table that does not exist yields no columns, so the new one starts empty.
  const oldColumns = await columnNames(tx, tableName);
  const newTable = `${tableName}_new`;
  await tx.executeSql(`CREATE TABLE ${quoted(newTable)} (${columns})`);
  // SQLite ignores case in column names, so "Name" and "name" must match.
  const newColumns = new Set((await columnNames(tx, newTable)).map((name) => name.toLowerCase()));
  const common = oldColumns
    .filter((name) => newColumns.has(name.toLowerCase()))
    .map(quoted)
    .join(', ');
  if (common) {
    // Rowid order keeps the sequence that `StoredTable.find` sorts by.
    await tx.executeSql(
      `INSERT INTO ${quoted(newTable)} (${common})
       SELECT ${common} FROM ${quoted(tableName)} ORDER BY rowid`,
    );
  }
  // The old name must be free before the rename.
  await tx.executeSql(`DROP TABLE IF EXISTS ${quoted(tableName)}`);
  await tx.executeSql(`ALTER TABLE ${quoted(newTable)} RENAME TO ${quoted(tableName)}`);
}

async function columnNames(tx: SqlRunner, tableName: string): Promise<string[]> {
  const columns = await tx.getItems<{ name: string }>('SELECT name FROM pragma_table_info(?)', [
    tableName,
  ]);
  return columns.map((column) => column.name);
}
