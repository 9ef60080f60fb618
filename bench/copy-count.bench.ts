/*
 * Times `copyCount` inside the page of the stores, against one prepared INSERT of the same rows.
 */
import type { Browser } from '@playwright/test';
import { timesSlowerToCopy } from './support/copying';
import { largeCount } from './support/large-count';
import type { Measure } from './support/measure';

export default async function copyCount(browser: Browser): Promise<Measure> {
  const value = await timesSlowerToCopy(browser, {
    received: largeCount(5000),
    // Playwright sends this function to the page as text, so it can use `stores` but nothing from
    // this module.
    copy: async (count) => {
      const started = performance.now();
      await stores.stockTakes.copyCount(count);
      return performance.now() - started;
    },
    tables: { headers: 'stock_take', lines: 'stock_take_line' },
  });
  return { name: 'copying a 5,000-line count', value, unit: '×', atMost: 1.5 };
}
