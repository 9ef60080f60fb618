/*
 * Opens an order from the central kitchen whole and cut to 15 lines, and compares ten keypad taps
 * in each.
 */
import type { Browser } from '@playwright/test';
import { HARBOUR } from '../server/sample/corporates';
import { timesSlowerToTap } from './support/keypad';
import type { Measure } from './support/measure';

/** In an order of all 1,250 products of the central kitchen, against one of 15. */
export default async function orderTap(browser: Browser): Promise<Measure> {
  const value = await timesSlowerToTap(browser, {
    url: '**/transaction/order/new?*',
    lines: 'transactionLines',
    fewLines: 15,
    open: async (page, { url, world }) => {
      // Matches the outlet as well as the name, since the supplier's id goes into the address.
      const kitchen = world.suppliers.find(
        ({ name, companyId }) => name === 'Central Kitchen' && companyId === HARBOUR.quayside,
      );
      await page.goto(`${url}/#/tab/orders/addOrder/${kitchen!.id}`);
      // This tap selects the line whose figure is then watched.
      await page.locator('order-line button.quantity').first().tap();
    },
    figure: 'order-line .selected .figure',
  });
  return { name: 'keypad tap in an order', value, unit: '×', atMost: 1.5 };
}
