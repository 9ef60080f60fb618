import type { Locator, Page } from '@playwright/test';

export async function openLocation(page: Page, location: string): Promise<void> {
  await page.getByRole('button', { name: 'Select Location' }).tap();
  await page.locator('ion-item').filter({ hasText: location }).tap();
}

export function field(page: Page, product: string, caption: string): Locator {
  const line = page.locator('count-line').filter({ hasText: product });
  return line.getByRole('button', { name: caption });
}

/** Adds the keys to what the field holds. */
export async function type(
  page: Page,
  product: string,
  caption: string,
  keys: string,
): Promise<void> {
  await field(page, product, caption).tap();
  await press(page, keys);
}

export async function press(page: Page, keys: string): Promise<void> {
  const keypad = page.locator('number-keypad');
  for (const key of keys) {
    const name = key === '.' ? 'Point' : key;
    await keypad.getByRole('button', { name, exact: true }).tap();
  }
}
