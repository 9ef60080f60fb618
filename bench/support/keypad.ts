import type { Browser, Page } from '@playwright/test';
import { type LocalServer, startLocalServer } from '../../server/local-server';
import { timesSlower } from './measure';

interface Document {
  /** Its request, and the field of the answer that holds its lines. */
  url: string;
  lines: string;
  /** The shorter one to compare it with. */
  fewLines: number;
  /** Opens it for a manager who has signed in, ready for a figure in its first line. */
  open: (page: Page, server: LocalServer) => Promise<void>;
}

/**
 * From the tap on a key until the figure shows, in a document with all its lines and in one with few. `figure` is what
 * shows it under the keypad.
 */
export function timesSlowerToTap(
  browser: Browser,
  document: Document & { figure: string },
): Promise<number> {
  return timesSlowerToEnter(browser, document, (page) => tapTime(page, document.figure));
}

/** The same for figures that are entered in another way. */
export async function timesSlowerToEnter(
  browser: Browser,
  document: Document,
  entryTime: (page: Page) => Promise<number>,
): Promise<number> {
  const server = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
  const large = await openOnPhone(browser, server, document);
  const small = await openOnPhone(browser, server, document, document.fewLines);
  const value = await timesSlower(
    () => entryTime(large),
    () => entryTime(small),
    30,
  );
  await Promise.all([large.context().close(), small.context().close()]);
  await server.close();
  return value;
}

async function openOnPhone(
  browser: Browser,
  server: LocalServer,
  { url, lines, open }: Document,
  atMost = Infinity,
): Promise<Page> {
  const viewport = { width: 390, height: 844 };
  const context = await browser.newContext({ viewport, isMobile: true, hasTouch: true });
  const page = await context.newPage();
  await page.route(url, async (route) => {
    const response = await route.fetch();
    const answer = await response.json();
    const json = { ...answer, [lines]: answer[lines].slice(0, atMost) };
    await route.fulfill({ response, json });
  });
  await signIn(page, server.url);
  await open(page, server);
  return page;
}

/** As a manager. */
export async function signIn(page: Page, url: string): Promise<void> {
  await page.goto(url);
  await page.getByLabel('Email').fill('manager@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await page.waitForURL(/home$|createPIN$/);
}

/** Milliseconds of the page's own clock for ten taps, the new layout included: a digit and "Delete" in turn. */
async function tapTime(page: Page, figure: string): Promise<number> {
  await page.getByRole('button', { name: '7' }).waitFor();
  return page.evaluate(async (selector) => {
    const shownFigure = document.querySelector(selector)!;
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
        changes.observe(shownFigure, { characterData: true, childList: true, subtree: true });
      });
      (tap % 2 ? erase : digit).click();
      await shown;
      shownFigure.getBoundingClientRect();
    }
    return performance.now() - start;
  }, figure);
}
