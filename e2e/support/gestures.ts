import { expect, type Locator, type Page } from '@playwright/test';

export async function typePin(page: Page, pin: string): Promise<void> {
  for (const digit of pin) await page.getByRole('button', { name: digit, exact: true }).tap();
}

/** Opens the chooser with that label, the only one of its area, and takes an option of its list. */
export async function choose(
  page: Page,
  label: string,
  option: string,
  area: Page | Locator = page,
): Promise<void> {
  await area
    .locator('ion-select')
    .filter({ has: page.getByLabel(label) })
    .tap();
  await page.getByRole('radio', { name: option }).tap();
}

/** What guards from a double tap keeps the machine's time, whatever the page's clock says: a slow one's second tap is late. */
async function asQuickTaps(page: Page, taps: () => Promise<void>): Promise<void> {
  // A longer time would wake those that stay in the page when they have done their work.
  await page.locator('.double-tap-guard:not(.over-popups)').evaluateAll((guards) => {
    for (const guard of guards) guard.style.animation = 'none';
  });
  const style = await page.addStyleTag({
    content: '.double-tap-guard { animation-duration: 20s !important; }',
  });
  await taps();
  await style.evaluate((element) => element.parentNode!.removeChild(element));
}

/** Opens something with a double tap: its second tap comes when what it opened shows already. */
export async function doubleTap(page: Page, button: Locator, opened: Locator): Promise<void> {
  await button.tap({ trial: true }); // waits until it takes taps
  const { x, y, width, height } = (await button.boundingBox())!;
  await asQuickTaps(page, async () => {
    await button.tap();
    await opened.waitFor();
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  });
}

/** Two taps at the same place, 200 ms apart on any machine: the test begins with `page.clock.install()`. */
export async function tapTwice(page: Page, button: Locator): Promise<void> {
  await button.tap({ trial: true }); // waits until it takes taps
  const { x, y, width, height } = (await button.boundingBox())!;
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1000);
  await asQuickTaps(page, async () => {
    await page.touchscreen.tap(x + width / 2, y + height / 2);
    await page.clock.runFor(200);
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  });
  await page.clock.resume();
}

export function popup(page: Page): Locator {
  return page.getByRole('alertdialog');
}

/** Takes a button of the popup that says the text. */
export async function answer(page: Page, text: string, button: string): Promise<void> {
  await popup(page).filter({ hasText: text }).getByRole('button', { name: button }).tap();
  await expect(popup(page).filter({ hasText: text })).toBeHidden();
}

/** The row of a list that slides aside. */
export function row(page: Page, text: string): Locator {
  return page.locator('ion-item-sliding').filter({ hasText: text });
}

/** Takes an action that lies under a row. */
export async function act(page: Page, text: string, action: string): Promise<void> {
  await row(page, text).getByRole('button', { name: 'Actions' }).tap();
  await row(page, text).getByRole('img', { name: action }).tap();
}
