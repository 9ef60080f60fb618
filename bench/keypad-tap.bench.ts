import type { Browser, Page } from '@playwright/test';
import { type LocalServer, startLocalServer } from '../server/local-server';
import { HARBOUR } from '../server/sample/corporates';
import { timesSlower, type Measure } from './support/measure';

/** From the tap on a key until the figure shows, in the outlet's whole stock of 5,000 lines and in a count of 50. */
export default async function keypadTap(browser: Browser): Promise<Measure> {
  const server = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
  const large = await openCount(browser, server);
  const small = await openCount(browser, server, 50);
  const value = await timesSlower(
    () => tapTime(large),
    () => tapTime(small),
    30,
  );
  await Promise.all([large.context().close(), small.context().close()]);
  await server.close();
  return { name: 'keypad tap', value, unit: '×', atMost: 1.5 };
}

/** A new count with all its lines listed and the keypad open. */
async function openCount(browser: Browser, server: LocalServer, lines = Infinity): Promise<Page> {
  const viewport = { width: 390, height: 844 };
  const context = await browser.newContext({ viewport, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await page.route('**/inventory/count/new?*', async (route) => {
    const response = await route.fetch();
    const count = await response.json();
    await route.fulfill({
      response,
      json: { ...count, countLines: count.countLines.slice(0, lines) },
    });
  });
  await signIn(page, server.url);
  await page.evaluate((id) => localStorage.setItem('currentCompanyId', id), HARBOUR.bakery);
  // The list makes the tables.
  await page.goto(`${server.url}/#/tab/inventoryCount`);
  await page.getByText('In-Progress').waitFor();
  await page.goto(`${server.url}/#/tab/inventory/inventoryCountListView/Weekly/2101`);
  await page.getByRole('button', { name: /^All Locations/ }).tap();
  await page.locator('count-line button').first().tap();
  await page.getByRole('button', { name: '7' }).waitFor();
  return page;
}

async function signIn(page: Page, url: string): Promise<void> {
  await page.goto(url);
  await page.getByLabel('Email').fill('manager@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await page.waitForURL(/home$|createPIN$/);
}

/** Milliseconds of the page's own clock for ten taps, the new layout included: a digit and "Delete" in turn. */
function tapTime(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const quantity = document.querySelector('count-line .selected .quantity')!;
    const keys = [...document.querySelectorAll<HTMLElement>('number-keypad button')];
    const digit = keys.find((key) => key.textContent?.trim() === '7')!;
    const erase = keys.find((key) => key.ariaLabel === 'Delete')!;
    const start = performance.now();
    for (let tap = 0; tap < 10; tap++) {
      const shown = new Promise<void>((resolve) => {
        const changes = new MutationObserver(() => {
          changes.disconnect();
          resolve();
        });
        changes.observe(quantity, { characterData: true, childList: true, subtree: true });
      });
      (tap % 2 ? erase : digit).click();
      await shown;
      quantity.getBoundingClientRect();
    }
    return performance.now() - start;
  });
}
