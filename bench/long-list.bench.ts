/*
 * Gives each list length a server and a phone page of its own, then compares how long the tracker
 * takes to open in each. The servers can't be shared, because the cases are replaced in the
 * server's own world before anybody signs in.
 */
import type { Browser, Page } from '@playwright/test';
import { startLocalServer } from '../server/local-server';
import { signIn } from './support/keypad';
import { type Measure, timesSlower } from './support/measure';

/** The request tracker of an outlet with 1,000 cases, against that of one with 20. */
export default async function longList(browser: Browser): Promise<Measure> {
  const [large, small] = [await trackerWith(browser, 1000), await trackerWith(browser, 20)];
  const value = await timesSlower(
    () => openingTime(large.page),
    () => openingTime(small.page),
    15,
  );
  for (const { page, server } of [large, small]) {
    await page.context().close();
    await server.close();
  }
  return { name: 'opening a list of 1,000', value, unit: '×', atMost: 1.5 };
}

async function trackerWith(browser: Browser, length: number) {
  const server = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
  const { logbooks } = server.world;
  const issue = logbooks.cases.find(({ type }) => type === 'ISSUE')!;
  // Copies of one issue differ only in their id, from 90000 up to 90999 for a thousand, so the
  // length is what sets the lists apart.
  const cases = Array.from({ length }, (_, index) => ({ ...issue, id: String(90_000 + index) }));
  // Replaces the contents in place, so whatever already holds this array sees the new cases.
  logbooks.cases.splice(0, Infinity, ...cases);
  const viewport = { width: 390, height: 844 };
  const context = await browser.newContext({ viewport, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await signIn(page, server.url);
  return { page, server };
}

/** Milliseconds of the page's own clock from home until the rows are drawn and the page takes a tap. */
function openingTime(page: Page): Promise<number> {
  return page.evaluate(async () => {
    // A timeout set within an animation frame runs after that frame's work, so waiting for it lets
    // the page draw.
    const frame = () => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    const open = async (address: string, shown: string) => {
      location.hash = address;
      while (!document.querySelector(shown)?.checkVisibility()) await frame();
      await frame();
    };
    // Each turn goes home first, outside the measured time; otherwise the tracker would still be
    // open from the last one.
    await open('/tab/home', 'home-screen');
    const start = performance.now();
    await open('/tab/operations/request-tracker/tracker', 'request-tracker ion-item-sliding');
    return performance.now() - start;
  });
}
