import type { SQLiteDBConnection } from '@capacitor-community/sqlite';
import type { Database } from '@sqlite.org/sqlite-wasm';
import { loadSqlite } from './load-sqlite';
import { openKeepingDamaged } from './phone-database-file';
import { PhoneConnection } from './phone-sqlite';

describe('the phone database', () => {
  let db: Database;
  let phone: PhoneConnection;

  /** Answers as the plugin does on an iPhone, which binds every number as a fraction. */
  beforeEach(async () => {
    const { capi, oo1 } = await loadSqlite();
    db = new oo1.DB(':memory:');
    const run = (sql: string, values: (string | number | null)[]) => {
      const statement = db.prepare(sql);
      values.forEach((value, i) => {
        if (typeof value === 'number') capi.sqlite3_bind_double(statement.pointer!, i + 1, value);
        else statement.bind(i + 1, value);
      });
      const rows = [];
      while (statement.step()) rows.push(statement.get({}));
      statement.finalize();
      return rows;
    };
    phone = new PhoneConnection({
      run: async (sql: string, values: [], implicitTransaction: boolean) => {
        expect(implicitTransaction).toBe(false);
        run(sql, values);
        return { changes: { changes: db.changes() } };
      },
      query: async (sql: string, values: []) => ({ values: run(sql, values) }),
    } as unknown as SQLiteDBConnection);
    await phone.run('CREATE TABLE items (name TEXT, amount INTEGER, anything)');
  });

  it('keeps the type of every value', async () => {
    await phone.run("INSERT INTO items VALUES (?, ?, 'why?')", [7, 1.5]);
    await phone.runMany('INSERT INTO items (name, amount, anything) VALUES (?, ?, ?)', [
      [8, 2, 3],
      ['it\'s "new"', null, '3'],
    ]);
    expect((await phone.run('SELECT * FROM items')).rows).toEqual([
      { name: '7', amount: 1.5, anything: 'why?' },
      { name: '8', amount: 2, anything: 3 },
      { name: 'it\'s "new"', amount: null, anything: '3' },
    ]);
    const found = await phone.run('SELECT amount FROM items WHERE name = ? AND 1 < ?', [8, 2]);
    expect(found.rows).toEqual([{ amount: 2 }]);
  });

  it.each([
    ['Run: no such table: items (code 1 SQLITE_ERROR)', 1],
    ['Run: prepareSQL step failed rc: 19 message: UNIQUE constraint failed', 19],
    ['database not opened', 1],
  ])('reads the code out of "%s"', async (message, code) => {
    const failing = { run: () => Promise.reject(new Error(message)) };
    const broken = new PhoneConnection(failing as unknown as SQLiteDBConnection);
    await expect(broken.run('DROP TABLE items')).rejects.toMatchObject({ code, message });
  });
});

describe('the database file on a phone', () => {
  const folder = 'file:///app/databases/';
  const own = `${folder}db_testSQLite.db`;

  /** Opens the given files; a damaged one is refused or silently replaced. */
  async function open(files: Record<string, string>, replaces = false) {
    const missing = () => Promise.reject(new Error('There is no such file'));
    const keptAs = await openKeepingDamaged(
      {
        getUrl: async () => ({ url: own }),
        close: async () => undefined,
        open: async () => {
          if (files[own] === 'damaged' && !replaces) throw new Error('file is not a database');
          if (files[own] === 'damaged') files[own] = 'empty';
          files[own] ??= 'empty';
        },
        query: async () => ({ values: [{ tables: files[own] === 'empty' ? 0 : 25 }] }),
      },
      'db_test.db',
      {
        stat: async ({ path }) => (path in files ? ({ size: 1 } as never) : missing()),
        copy: async ({ from, to }) => {
          if (!(from in files)) return missing();
          files[to] = files[from];
          return { uri: to };
        },
        rename: async ({ from, to }) => {
          if (!(from in files)) return missing();
          files[to] = files[from];
          delete files[from];
        },
        deleteFile: async ({ path }) => void (path in files ? delete files[path] : await missing()),
      },
    );
    return { keptAs, files };
  }

  it('opens the one that is there, be it of an earlier release', async () => {
    expect(await open({})).toEqual({ files: { [own]: 'empty' } });
    expect(await open({ [own]: 'counts' })).toEqual({ files: { [own]: 'counts' } });
    expect(
      await open({ [`${folder}db_test.db`]: 'counts', [`${folder}db_test.db-wal`]: 'log' }),
    ).toEqual({ files: { [own]: 'counts', [`${own}-wal`]: 'log' } });
  });

  it.each([{ replaces: false }, { replaces: true }])(
    'puts a damaged one aside, even where the phone replaces it: $replaces',
    async ({ replaces }) => {
      const { keptAs, files } = await open({ [own]: 'damaged' }, replaces);
      expect(files).toEqual({ [own]: 'empty', [folder + keptAs]: 'damaged' });
    },
  );
});
