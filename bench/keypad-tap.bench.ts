/*
 * Opens a count from the server whole and cut to 50 lines, and compares ten keypad taps in each.
 */
import type { Browser } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { timesSlowerToTap } from './support/keypad';
import type { Measure } from './support/measure';

/** In a count of the outlet's whole stock of 5,000 lines, against one of 50. */
export default async function keypadTap(browser: Browser): Promise<Measure> {
  const value = await timesSlowerToTap(browser, {
    url: '**/inventory/count/new?*',
    lines: 'countLines',
    fewLines: 50,
    open: async (page, { url }) => {
      // The outlet is stored before the addresses change, so the screens opened next can read it.
      await page.evaluate((id) => localStorage.setItem('currentCompanyId', id), HARBOUR.bakery);
      // The list makes the tables.
      await page.goto(`${url}/#/tab/inventoryCount`);
      await page.getByText('In-Progress').waitFor();
      await page.goto(`${url}/#/tab/inventory/inventoryCountListView/Weekly/2101`);
      await page.getByRole('button', { name: /^All Locations/ }).tap();
      // Selects the first line, without which the selector in `figure` would have nothing to find.
      await page.locator('count-line button').first().tap();
    },
    figure: 'count-line .selected .quantity',
  });
  return { name: 'keypad tap', value, unit: '×', atMost: 1.5 };
}
