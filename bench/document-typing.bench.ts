/*
 * Opens a delivery twice, whole and cut to 15 lines, and compares how long ten typed quantities
 * take to show. `timesSlowerToEnter` prepares both pages and takes the turns, while `typingTime`
 * does the measuring inside the page.
 */
import type { Browser, Page } from '@playwright/test';
import { timesSlowerToEnter } from './support/keypad';
import type { Measure } from './support/measure';

const LINE = 'document-line';

/** In a new delivery of all 1,250 products of the central kitchen, against one of 15. */
export default async function documentTyping(browser: Browser): Promise<Measure> {
  const value = await timesSlowerToEnter(
    browser,
    {
      url: '**/transaction/order/new?*',
      lines: 'transactionLines',
      fewLines: 15,
      open: async (page, { url }) => {
        await page.goto(`${url}/#/tab/delivery`);
        await page.getByText('Select Supplier').tap();
        await page.getByRole('radio', { name: 'Central Kitchen' }).tap();
        await page.locator('document-start ion-button').tap();
        await page.getByText('Show more').tap();
        await page.getByLabel('Qty').first().fill('7');
        await page.locator(LINE).first().getByText('Quantity: 7').waitFor();
      },
    },
    typingTime,
  );
  return { name: 'quantity typed into a delivery', value, unit: '×', atMost: 1.5 };
}

/** Milliseconds of the page's own clock for ten figures, the new layout included. */
function typingTime(page: Page): Promise<number> {
  // The selector goes in as an argument because the function runs in the browser, where `LINE`
  // doesn't exist.
  return page.evaluate(async (line) => {
    const field = document.querySelector<HTMLInputElement>(`${line} ion-input input`)!;
    const figure = document.querySelector(`${line} .quantity`)!;
    const start = performance.now();
    for (let entry = 0; entry < 10; entry++) {
      // The observer has to watch before the input event goes out, or a figure drawn at once would
      // be missed and the wait would never end.
      const shown = new Promise<void>((resolve) => {
        const changes = new MutationObserver(() => {
          changes.disconnect();
          resolve();
        });
        changes.observe(figure, { characterData: true, childList: true, subtree: true });
      });
      // Starts with 12 because opening left a 7, and ends with 7 for the next turn; an unchanged
      // figure might not wake the observer.
      field.value = entry % 2 ? '7' : '12';
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await shown;
      // Reading the box forces the pending layout, so its cost falls within the measured time.
      figure.getBoundingClientRect();
    }
    return performance.now() - start;
  }, LINE);
}
