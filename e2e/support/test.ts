import { setTimeout as wait } from 'node:timers/promises';
import { test as base, expect, type Locator, type Page, type TestInfo } from '@playwright/test';
import dayjs from 'dayjs';
import { startLocalServer, type LocalServer } from '../../server/local-server';
import type {} from '../../src/platform/simulated/simulated-phone';
import { typePin } from './gestures';

interface Opening {
  /** A simulated phone: drive it with `page.evaluate(() => simulatedPhone.network.goOffline())`. */
  device?: 'android' | 'ios';
  /** Such as "/tab/home"; otherwise the app starts where it wants to. */
  at?: string;
}

interface Tools {
  /** The test's own local server, with fresh data. Its file tells what it can be told to do. */
  server: LocalServer;
  openApp(opening?: Opening): Promise<void>;
  /** Opens the app and signs in, as the manager unless another sample account is named. */
  signIn(email?: string, opening?: Opening): Promise<void>;
  /** What the page reported as errors. They fail the test, unless it takes out those that it provoked. */
  errors: string[];
}

/** The app's log says this at every start in a browser, which has no files for it. */
const logWithoutFiles = 'No file logging during this session';

/** The page handles a tap only after it, in a later task: what a test does next must find it handled. */
function waitAfterTaps(page: Page): void {
  const locators = Object.getPrototypeOf(page.locator('html')) as Locator & { waits?: boolean };
  if (locators.waits) return;
  const { tap } = locators;
  locators.tap = async function (this: Locator, options) {
    await tap.call(this, options);
    // A tap that leaves the page ends it, and with it the wait.
    await this.page()
      .evaluate(() => new Promise((handled) => requestAnimationFrame(handled)))
      .catch(() => undefined);
  };
  locators.waits = true;
}

/** Looks an address up at sign-in. A busy machine can take the connection for a poor one: then it tries again. */
export async function findAccount(page: Page, email: string): Promise<void> {
  const field = page.getByLabel('Email');
  const problem = page
    .getByRole('alertdialog')
    .filter({ hasText: /Poor Connection|Connection Error/ });
  const found = page.locator('input[name=password]:enabled');
  await field.fill(email);
  await field.press('Enter');
  await found.or(problem).first().waitFor();
  while (await problem.isVisible()) {
    await problem.getByRole('button', { name: 'OK' }).tap();
    await field.press('Enter');
    await found.or(problem).first().waitFor();
  }
}

const LONG_TEST = 60_000;

/** Today's sample data is yesterday's after midnight, and for the outlets' work at four: no test runs into that. */
async function stayWithinDay(test: TestInfo): Promise<void> {
  const now = dayjs();
  const midnight = now.startOf('day');
  const changes = [midnight.hour(4), midnight.add(1, 'day')];
  const pause = changes.map((change) => change.diff(now)).find((left) => left > 0)!;
  if (pause > LONG_TEST) return;
  test.setTimeout(test.timeout + pause);
  await wait(pause);
}

export const test = base.extend<Tools>({
  page: async ({ page }, use) => {
    waitAfterTaps(page);
    await use(page);
  },

  // eslint-disable-next-line no-empty-pattern -- the runner reads from the pattern what a tool needs
  server: async ({}, use, testInfo) => {
    await stayWithinDay(testInfo);
    const server = await startLocalServer({ port: 0, appFolder: 'dist/app/browser' });
    await use(server);
    await server.close();
  },

  baseURL: ({ server }, use) => use(server.url),

  openApp: ({ page }, use) =>
    use(async ({ device, at } = {}) => {
      await page.goto(`/${device ? `?device=${device}` : ''}${at ? `#${at}` : ''}`);
    }),

  signIn: ({ page, openApp }, use) =>
    use(async (email = 'manager@harbour.test', opening) => {
      await openApp(opening);
      await findAccount(page, email);
      await page.getByLabel('Password').fill('harbour');
      await page.getByRole('button', { name: 'Log In' }).tap();
      await page.waitForURL(/home$|createPIN$/);
      if (page.url().endsWith('createPIN')) {
        for (const title of ['Create PIN', 'Confirm PIN']) {
          await expect(page.getByText(title)).toBeVisible();
          await typePin(page, '1234');
        }
        await page.waitForURL(/home$/);
      }
    }),

  errors: [
    async ({ page, server }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
      page.on('console', (message) => {
        const text = message.text();
        const { url } = message.location();
        // What the service refuses is for the app to say, and for the test to look for.
        const isRefusal = url.startsWith(`${server.url}/rest/`);
        if (message.type() === 'error' && !isRefusal && text !== logWithoutFiles) {
          errors.push(`${text} ${url}`.trim());
        }
      });
      await use(errors);
      expect(errors, 'errors that the page reported').toEqual([]);
    },
    { auto: true },
  ],
});

export { expect };
