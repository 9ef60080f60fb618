/*
 * Builds an order from the sample world in Node and hands it to the page of the stores, where
 * `copyTransaction` is timed against a plain INSERT of its lines.
 */
import type { Browser } from '@playwright/test';
import { emptyOrderLine, productsOfSupplier } from '../server/sample/purchasing/order-lines';
import { emptyHeader } from '../server/sample/purchasing/orders';
import { World } from '../server/sample/world';
import { timesSlowerToCopy } from './support/copying';
import type { Measure } from './support/measure';

export default async function copyOrder(browser: Browser): Promise<Measure> {
  const { stock, suppliers } = new World();
  // The header and the lines both take their company from this one supplier, so they agree with
  // each other.
  const kitchen = suppliers.find(({ name }) => name === 'Central Kitchen')!;
  const value = await timesSlowerToCopy(browser, {
    received: {
      transactionHeader: emptyHeader(kitchen, kitchen.companyId),
      transactionLines: productsOfSupplier(stock, kitchen).map((product) =>
        emptyOrderLine(product, kitchen.companyId),
      ),
    },
    // The clock runs in the page, so passing the order there adds nothing to the time.
    copy: async (order) => {
      const started = performance.now();
      await stores.supplierMgmt.copyTransaction(order);
      return performance.now() - started;
    },
    tables: { headers: 'transaction_header', lines: 'transaction_line' },
  });
  return { name: 'copying a 1,250-line order', value, unit: '×', atMost: 1.5 };
}
