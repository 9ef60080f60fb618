import type { Browser, Request } from '@playwright/test';

/** What a person needs to see of the app's first screen. */
export const signInField = 'input[name="username"]';

export interface FirstVisit {
  /** From the call of the address until the needed element showed. */
  milliseconds: number;
  /** What had been loaded by then. */
  loaded: Request[];
}

/** Opens an address on a phone that has never seen it; `look` reads from the visit while the page is open. */
export async function firstVisit<T>(
  browser: Browser,
  url: string,
  needed: string,
  look: (visit: FirstVisit) => T | Promise<T>,
): Promise<T> {
  const viewport = { width: 390, height: 844 };
  const context = await browser.newContext({ viewport, isMobile: true, hasTouch: true });
  try {
    const loaded: Request[] = [];
    context.on('requestfinished', (request) => loaded.push(request));
    const page = await context.newPage();
    await page.goto(url, { waitUntil: 'commit' });
    const shown = await page.waitForFunction(
      (selector) =>
        document.querySelector(selector)?.checkVisibility({ visibilityProperty: true }) &&
        performance.now(),
      needed,
      { polling: 'raf' },
    );
    const milliseconds = Number(await shown.jsonValue());
    return await look({ milliseconds, loaded: [...loaded] });
  } finally {
    await context.close();
  }
}
