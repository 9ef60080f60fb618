import type { Browser } from '@playwright/test';
import { largeCount } from './support/large-count';
import { type Measure, timesSlower } from './support/measure';
import { openStores } from './support/open-stores';

/** Copying a large count into the database, against writing the same rows with one prepared statement. */
export default async function copyCount(browser: Browser): Promise<Measure> {
  const context = await browser.newContext();
  const page = await openStores(context);
  const count = await page.evaluateHandle((received) => received, largeCount(5000));
  const rows = await page.evaluateHandle(async (received) => {
    const { stockTakes, tables } = stores;
    await tables.createTablesVersionTable();
    await tables.updateTables();
    const lines = await stockTakes.getAllCountLines(await stockTakes.copyCount(received));
    return lines.map((line) => Object.values(line));
  }, count);

  const value = await timesSlower(
    async () => {
      await page.evaluate(startAfresh);
      return page.evaluate(async (received) => {
        const started = performance.now();
        await stores.stockTakes.copyCount(received);
        return performance.now() - started;
      }, count);
    },
    async () => {
      await page.evaluate(startAfresh);
      return page.evaluate(async (lines) => {
        const places = lines[0].map(() => '?').join(', ');
        const started = performance.now();
        await stores.connection.run('BEGIN');
        await stores.connection.runMany(`INSERT INTO stock_take_line VALUES (${places})`, lines);
        await stores.connection.run('COMMIT');
        return performance.now() - started;
      }, rows);
    },
    9,
  );
  await context.close();
  return { name: 'copying a 5,000-line count', value, unit: '×', atMost: 1.5 };
}

/** In the page: leaves nothing of the last turn, not even in the database's log, for the next to deal with. */
async function startAfresh(): Promise<void> {
  const { connection } = stores;
  await connection.run('DELETE FROM stock_take');
  await connection.run('DELETE FROM stock_take_line');
  await connection.run('PRAGMA wal_checkpoint(TRUNCATE)');
}
