/*
 * Stores a count of 5,000 lines once, then times reads of one location through the app's service
 * and through plain SQL on the same connection.
 */
import type { Browser } from '@playwright/test';
import { largeCount } from './support/large-count';
import { type Measure, timesSlower } from './support/measure';
import { openStores } from './support/open-stores';

/** Reading the lines of a location out of a large count, against the bare query. */
export default async function readLocation(browser: Browser): Promise<Measure> {
  const context = await browser.newContext();
  const page = await openStores(context);
  // The tables have to exist before the count is copied into them; the id that comes back is used
  // by both reads.
  const countId = await page.evaluate(async (received) => {
    await stores.tables.createTablesVersionTable();
    await stores.tables.updateTables();
    return stores.stockTakes.copyCount(received);
  }, largeCount(5000));

  const value = await timesSlower(
    () =>
      page.evaluate(async (id) => {
        // Ten reads make one time. Location 5 holds 417 of the 5,000 lines, those numbered 5, 17,
        // 29 and so on.
        const started = performance.now();
        for (let i = 0; i < 10; i++) await stores.stockTakes.getCountLinesByShelfOrder(id, '5');
        return performance.now() - started;
      }, countId),
    () =>
      page.evaluate(async (id) => {
        // Asks for the same location in item order, so both sides read the same rows.
        const query = `SELECT * FROM stock_take_line
          WHERE stockTakeId = ? AND locationId = ? ORDER BY itemOrder`;
        const started = performance.now();
        for (let i = 0; i < 10; i++) await stores.connection.run(query, [id, '5']);
        return performance.now() - started;
      }, countId),
    15,
  );
  await context.close();
  return { name: 'reading a location of a 5,000-line count', value, unit: '×', atMost: 1.5 };
}
