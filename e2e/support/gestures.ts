import type { Page } from '@playwright/test';

export async function typePin(page: Page, pin: string): Promise<void> {
  for (const digit of pin) await page.getByRole('button', { name: digit, exact: true }).tap();
}

/** Opens the chooser with that label and takes an option of its list. */
export async function choose(page: Page, label: string, option: string): Promise<void> {
  await page
    .locator('ion-select')
    .filter({ has: page.getByLabel(label) })
    .tap();
  await page.getByRole('radio', { name: option }).tap();
}
