import { TestBed } from '@angular/core/testing';
import { memoryDatabase } from '../../../testing/memory-database';
import { SqliteService } from './sqlite.service';
import { TableVersion } from './table-version.service';
import { tables } from './tables';

describe('the upgrade of the tables', () => {
  let db: SqliteService;
  let upgrade: TableVersion;
  const recorded = async (table: string) =>
    (await upgrade.getTableVersion(table)).map((row) => row.tableVersionNumber);

  beforeEach(async () => {
    vi.spyOn(console, 'debug').mockReturnValue();
    TestBed.configureTestingModule({ providers: [memoryDatabase()] });
    db = TestBed.inject(SqliteService);
    upgrade = TestBed.inject(TableVersion);
    await upgrade.createTablesVersionTable();
  });

  it('creates and records every table once, even when started twice', async () => {
    await Promise.all([upgrade.updateTables(), upgrade.updateTables()]);
    expect(await upgrade.getAllTableVersions()).toEqual(
      tables.map(({ tableName, version }) => ({ tableName, tableVersionNumber: version })),
    );
    for (const { tableName } of tables) await db.getItems(`SELECT * FROM ${tableName}`);
  });

  it('carries the rows over, with a column more and one less', async () => {
    await db.executeSql("INSERT INTO tablesVersion VALUES ('stock_take_line', 1.2)");
    await db.executeSql('CREATE TABLE stock_take_line (id TEXT, productCode INTEGER, shelf TEXT)');
    await db.executeSql("INSERT INTO stock_take_line VALUES ('b', 123, 'top'), ('a', 'X7', 'top')");
    await upgrade.updateTables();
    const lines = await db.getItems<Record<string, unknown>>('SELECT * FROM stock_take_line');
    expect(lines).toMatchObject([
      { id: 'b', productCode: '123', itemOrder: null },
      { id: 'a', productCode: 'X7' },
    ]);
    expect(lines[0]).not.toHaveProperty('shelf');
    expect(await recorded('stock_take_line')).toEqual([1.8]);
  });

  it('keeps rows that were written before any version was recorded', async () => {
    await db.executeSql('CREATE TABLE kiosk_mode (kioskMode, showClockScreen, kioskModePassword)');
    await db.executeSql('INSERT INTO kiosk_mode VALUES (?, ?, ?)', [true, true, '']);
    await upgrade.updateTables();
    expect(await db.getItems('SELECT * FROM kiosk_mode')).toEqual([
      { kioskMode: 'true', showClockScreen: 'true', kioskModePassword: '' },
    ]);
    expect(await recorded('kiosk_mode')).toEqual([1.2]);
  });

  it('leaves a table that cannot be brought over as it was, and goes on', async () => {
    const complaint = vi.spyOn(console, 'error').mockReturnValue();
    await db.executeSql("INSERT INTO tablesVersion VALUES ('stock_take', 1.2)");
    await db.executeSql('CREATE TABLE stock_take (id TEXT, remark TEXT)'); // without its outlet
    await db.executeSql("INSERT INTO stock_take VALUES ('a', 'in progress')");
    await upgrade.updateTables();
    expect(await db.getItems('SELECT * FROM stock_take')).toEqual([
      { id: 'a', remark: 'in progress' },
    ]);
    expect(await recorded('stock_take')).toEqual([1.2]);
    expect(await recorded('employees')).toEqual([1]);
    expect(complaint).toHaveBeenCalledOnce();
    complaint.mockRestore();
  });

  it('touches no table of its version or a later one, not even a dropped one', async () => {
    await upgrade.updateTables();
    await db.executeSql("UPDATE tablesVersion SET tableVersionNumber = 9 WHERE tableName = 'logs'");
    await db.executeSql('DROP TABLE logs');
    await db.executeSql('DROP TABLE kiosk_mode');
    await upgrade.updateTables();
    const left = await db.getItems(
      "SELECT name FROM sqlite_master WHERE name IN ('logs', 'kiosk_mode')",
    );
    expect(left).toEqual([]);
    expect(await recorded('logs')).toEqual([9]);
  });
});
