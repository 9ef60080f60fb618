import { TestBed } from '@angular/core/testing';
import { SqliteDevice } from '../../../platform/ports';
import { memoryDatabase } from '../../../testing/memory-database';
import { queries, SqliteService } from './sqlite.service';

describe('the database', () => {
  let db: SqliteService;
  const names = async () =>
    (await db.getItems<{ name: string }>('SELECT name FROM items ORDER BY rowid')).map(
      (row) => row.name,
    );

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [memoryDatabase()] });
    db = TestBed.inject(SqliteService);
    await db.executeSql('CREATE TABLE items (name TEXT PRIMARY KEY, flag, amount)');
  });

  it('runs statements in the order issued, failing ones alone', async () => {
    const results = await Promise.allSettled([
      db.executeSql('DELETE FROM items'),
      db.executeSql('INSERT INTO items VALUES (?, ?, ?)', ['flour', true, undefined]),
      db.executeSql('INSERT INTO items VALUES (?, ?, ?)', ['flour', false, 1]),
      db.getItems('SELECT * FROM items'),
    ]);
    expect(results[2]).toMatchObject({
      status: 'rejected',
      reason: { code: expect.any(Number), message: expect.stringContaining('UNIQUE') },
    });
    expect(results[3]).toMatchObject({ value: [{ name: 'flour', flag: 'true', amount: null }] });
  });

  it('tells a missing first row in three ways', async () => {
    expect(await db.getItems('SELECT * FROM items')).toEqual([]);
    expect(await db.getFirstOrDefaultItem('SELECT * FROM items')).toBeNull();
    await expect(db.getFirstItem('SELECT * FROM items')).rejects.toBe(
      "There aren't items matching",
    );
  });

  it('undoes a failed transaction without the statements that waited for it', async () => {
    const transaction = db.transaction(async (tx) => {
      await tx.insertMany('items', ['name'], [['flour'], ['salt']]);
      await tx.executeSql('INSERT INTO items (name) VALUES (?)', ['salt']);
    });
    const outside = db.executeSql('INSERT INTO items (name) VALUES (?)', ['sugar']);
    await expect(transaction).rejects.toThrow('UNIQUE');
    await outside;
    expect(await names()).toEqual(['sugar']);
  });

  it('undoes a transaction when a statement that nobody waited for fails', async () => {
    const transaction = db.transaction(async (tx) => {
      await tx.executeSql("INSERT INTO items (name) VALUES ('flour')");
      tx.executeSql("INSERT INTO items (name) VALUES ('flour')").catch(() => undefined);
    });
    await expect(transaction).rejects.toThrow('UNIQUE');
    expect(await names()).toEqual([]);
  });

  it('takes no further statement of a transaction that has failed', async () => {
    const transaction = db.transaction((tx) =>
      Promise.all([
        tx.executeSql('INSERT INTO nowhere VALUES (1)'),
        ['flour', 'salt', 'sugar'].reduce(async (last, name) => {
          await last;
          await tx.executeSql('INSERT INTO items (name) VALUES (?)', [name]);
        }, Promise.resolve()),
      ]),
    );
    await expect(transaction).rejects.toThrow('nowhere');
    expect(await names()).toEqual([]);
  });

  it('ends a transaction that waits for itself', async () => {
    vi.useFakeTimers();
    try {
      const transaction = db.transaction(async (tx) => {
        await tx.executeSql("INSERT INTO items (name) VALUES ('flour')");
        await db.executeSql("INSERT INTO items (name) VALUES ('salt')");
        await tx.executeSql("INSERT INTO items (name) VALUES ('sugar')");
      });
      const failed = expect(transaction).rejects.toThrow('use only the runner');
      await vi.advanceTimersByTimeAsync(10_000);
      await failed;
    } finally {
      vi.useRealTimers();
    }
    expect(await names()).toEqual(['salt']);
  });

  it('writes many rows at once or none, filling up short ones', async () => {
    await db.insertMany('items', ['name', 'flag'], [['flour', true], ['salt']]);
    const more = [['sugar'], ['flour']];
    await expect(db.insertMany('items', ['name'], more)).rejects.toThrow('UNIQUE');
    expect(await db.getItems('SELECT name, flag FROM items')).toEqual([
      { name: 'flour', flag: 'true' },
      { name: 'salt', flag: null },
    ]);
    await db.insertMany('items', ['name'], more, 'IGNORE');
    expect(await names()).toEqual(['flour', 'salt', 'sugar']);
  });

  it('tries again to open after it could not', async () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({ providers: [memoryDatabase()] });
    const open = vi.spyOn(TestBed.inject(SqliteDevice), 'open');
    open.mockRejectedValueOnce(new Error('The disk is busy'));
    db = TestBed.inject(SqliteService);
    await expect(db.executeSql('SELECT 1')).rejects.toThrow('busy');
    expect(await db.getItems('SELECT 1 AS one')).toEqual([{ one: 1 }]);
  });

  it('gives out its file', async () => {
    const file = await db.exportFile();
    expect(new TextDecoder().decode(file.slice(0, 15))).toBe('SQLite format 3');
  });

  it('runs the preload statements all or none', async () => {
    const complaint = vi.spyOn(console, 'error').mockReturnValue();
    expect(await db.preloadDataBase(false)).toBe('OK');
    queries.push("INSERT INTO items (name) VALUES ('flour')", 'INSERT INTO nowhere VALUES (1)');
    try {
      await expect(db.preloadDataBase(false)).rejects.toThrow('nowhere');
      expect(complaint).toHaveBeenCalledWith(
        expect.stringMatching(/^Error: Code:1 Message:.*nowhere/),
      );
    } finally {
      queries.length = 0;
      complaint.mockRestore();
    }
    expect(await names()).toEqual([]);
  });
});
