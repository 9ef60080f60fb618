import type { Browser, Page, Request } from '@playwright/test';

/** What a person needs to see of the app's first screen. */
export const signInField = 'input[name="username"]';

const SHOWN = 'Shown after ';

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
    await context.addInitScript(tellWhenShown, { needed, SHOWN });
    const page = await context.newPage();
    await browserWindowIsUp(page);
    const shown = page.waitForEvent('console', (message) => message.text().startsWith(SHOWN));
    await page.goto(url, { waitUntil: 'commit' });
    const milliseconds = Number((await shown).text().slice(SHOWN.length));
    return await look({ milliseconds, loaded: [...loaded] });
  } finally {
    await context.close();
  }
}

/** Runs in the page from its first moment on, where it takes next to no time from the app. */
function tellWhenShown({ needed, SHOWN }: { needed: string; SHOWN: string }): void {
  requestAnimationFrame(function look() {
    const element = document.querySelector(needed);
    if (element?.checkVisibility({ visibilityProperty: true }))
      console.debug(SHOWN + performance.now());
    else requestAnimationFrame(look);
  });
}

/** A new window of the browser loads parts of its own, for which the app would have to wait. */
async function browserWindowIsUp(page: Page): Promise<void> {
  await page.waitForTimeout(700);
}
