import type { Page, Request } from '@playwright/test';
import { expect, test } from './support/test';

const device = 'android';

/** On their way, without an answer. */
const hanging = new Set<Request>();

/** Lets the page's time be wound forward, with the time limits of its requests. */
test.beforeEach(async ({ page }) => {
  hanging.clear();
  await page.clock.install();
  await page.addInitScript(() => {
    AbortSignal.timeout = (milliseconds) => {
      const limit = new AbortController();
      const reason = new DOMException('The time is up', 'TimeoutError');
      setTimeout(() => limit.abort(reason), milliseconds);
      return limit.signal;
    };
  });
});

/** From now on nothing but the connection test is answered. */
async function hang(page: Page): Promise<void> {
  page.on('requestfailed', (request) => hanging.delete(request));
  await page.route(/\/rest\/(?!server\/ping)/, (route) => void hanging.add(route.request()));
}

async function expectCoveredForAMinuteAtMost(page: Page): Promise<void> {
  const cover = page.locator('ion-loading:not(.overlay-hidden)');
  await expect(cover).toBeVisible();
  let seconds = 0;
  while (seconds < 60 && (await cover.isVisible())) {
    // What the page does between two requests takes as long as the machine is slow, and does not count.
    await page.waitForTimeout(20);
    if (!hanging.size) continue;
    await page.clock.fastForward(1000);
    seconds++;
  }
  await expect(cover).toBeHidden();
}

test('a count can be begun, counted on and sent again after requests that hang', async ({
  page,
  signIn,
  openApp,
}) => {
  const popup = page.getByRole('alertdialog');
  const bottles = page
    .locator('count-line')
    .filter({ hasText: 'Whole milk' })
    .getByRole('button', { name: 'Bottle' });
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  const begin = async () => {
    await page.getByRole('button', { name: 'New Count' }).tap();
    await popup.getByRole('button', { name: 'Create' }).tap();
  };
  await expect(page.getByRole('heading', { name: 'Weekly Stock Count' }).first()).toBeVisible();
  await hang(page);
  await begin();
  await expectCoveredForAMinuteAtMost(page);
  await expect(popup).toContainText('Error Creating Count');
  await popup.getByRole('button').tap();

  await page.unrouteAll();
  await begin();
  await page.getByRole('button', { name: 'Select Location' }).tap();
  await page.locator('ion-item').filter({ hasText: 'Counter Fridge' }).tap();
  await bottles.tap();
  await page.locator('number-keypad').getByRole('button', { name: '7', exact: true }).tap();
  await hang(page);
  await page.getByRole('button', { name: 'Submit' }).tap();
  await expectCoveredForAMinuteAtMost(page);
  await expect(popup).toContainText('Error Saving Count');
  await popup.getByRole('button').tap();
  await expect(bottles).toHaveText(/7$/);
});

test('a photo that hangs on its way is kept', async ({ page, signIn, openApp }) => {
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/device-lab' });
  await page.getByRole('button', { name: 'Photos of order 77' }).tap();
  const photo = page.locator('ion-modal').getByText('Take photo');
  await expect(photo).toBeVisible();
  await hang(page);
  await photo.tap();
  await expectCoveredForAMinuteAtMost(page);
  await expect(page.getByText('The photo is kept on this device')).toBeVisible();
});
