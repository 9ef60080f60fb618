import type { Browser, JSHandle } from '@playwright/test';
import { timesSlower } from './measure';
import { openStores } from './open-stores';
import type {} from './stores-page';

interface Copied<Received> {
  received: Received;
  /** Stores it, and tells how many milliseconds that took. Runs in the page of the stores. */
  copy: (received: Received) => Promise<number>;
  tables: { headers: string; lines: string };
}

/** Copying a large record into the database, against writing the same rows with one prepared statement. */
export async function timesSlowerToCopy<Received>(
  browser: Browser,
  { received, copy, tables }: Copied<Received>,
): Promise<number> {
  const context = await browser.newContext();
  const page = await openStores(context);
  await page.evaluate(async () => {
    await stores.tables.createTablesVersionTable();
    await stores.tables.updateTables();
  });
  const record = (await page.evaluateHandle(
    (sent) => sent,
    received as unknown,
  )) as JSHandle<Received>;
  await page.evaluate(copy, record);
  const rows = await page.evaluateHandle(async ({ lines }) => {
    const found = await stores.connection.run(`SELECT * FROM ${lines}`);
    return found.rows.map((row) => Object.values(row));
  }, tables);

  const value = await timesSlower(
    async () => {
      await page.evaluate(startAfresh, tables);
      return page.evaluate(copy, record);
    },
    async () => {
      await page.evaluate(startAfresh, tables);
      return page.evaluate(
        async ({ values, table }) => {
          const places = values[0].map(() => '?').join(', ');
          const started = performance.now();
          await stores.connection.run('BEGIN');
          await stores.connection.runMany(`INSERT INTO ${table} VALUES (${places})`, values);
          await stores.connection.run('COMMIT');
          return performance.now() - started;
        },
        { values: rows, table: tables.lines },
      );
    },
    9,
  );
  await context.close();
  return value;
}

/** In the page: leaves nothing of the last turn, not even in the database's log, for the next to deal with. */
async function startAfresh({ headers, lines }: Copied<unknown>['tables']): Promise<void> {
  const { connection } = stores;
  await connection.run(`DELETE FROM ${headers}`);
  await connection.run(`DELETE FROM ${lines}`);
  await connection.run('PRAGMA wal_checkpoint(TRUNCATE)');
}
