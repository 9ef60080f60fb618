import type { Locator, Page } from '@playwright/test';
import { tapTwice } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('a new location is filled from a category, put in order, and counted in that order', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const product = (name: string) => page.locator('.placed').filter({ hasText: name });
  const shelf = page.locator('.placed .name');
  await page.clock.install();
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/setup' });
  await page.getByRole('button', { name: 'Inventory Locations' }).tap();
  await page.getByRole('button', { name: 'Add Location' }).tap();
  await page.getByRole('textbox', { name: 'New Location Name' }).fill(' Fish Counter ');

  // The service stores it, and its answer is lost.
  await page.route(
    '**/InventoryWebService/locations',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page.getByRole('button', { name: 'Add', exact: true }).tap();
  await answer(page, 'Error Adding Location', 'OK');
  await page.getByRole('button', { name: 'Add', exact: true }).tap();
  await page.getByRole('button', { name: 'Fish Counter' }).tap();
  const added = server.world.stock.locations.filter(({ name }) => name === 'Fish Counter');
  expect(added.map(({ code }) => code)).toEqual(['Fish Counter']);
  await expect(page.getByText('No products in this location.')).toBeVisible();

  await page.getByRole('button', { name: 'Add Products' }).tap();
  await page.getByRole('searchbox').fill('kitchen');
  await page.getByRole('searchbox').press('Enter');
  await expect(page.getByText('Categories (1)')).toBeVisible();
  await page.getByText('Kitchen', { exact: true }).tap();
  await page.getByText('Fruit & Herbs').tap();
  await tapTwice(page, page.getByRole('button', { name: 'Add Bananas' }));
  const count = (name: string) =>
    page.locator('placeable-row').filter({ hasText: name }).getByRole('status');
  await expect(count('Bananas')).toHaveText('1');
  await page.getByRole('button', { name: 'Add All Products' }).tap();
  await answer(page, 'Fish Counter', 'Add All');
  await expect(count('Bananas')).toHaveText('2');
  await expect(count('Apples, cooking')).toHaveText('1');
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await expect(shelf).toHaveCount(18);
  await expect(shelf.nth(0)).toHaveText('Bananas');
  await expect(shelf.nth(1)).toHaveText('Apples, cooking');

  await tapTwice(page, page.getByRole('button', { name: 'Remove Bananas' }).first());
  await expect(shelf).toHaveCount(17);

  server.fail('PUT *reorder', 503, 'Down', 1);
  await drag(page, product('Avocado'), product('Apples, cooking'));
  await answer(page, 'The product could not be moved. Please try again.', 'OK');
  await expect(shelf.first()).toHaveText('Apples, cooking');
  await drag(page, product('Avocado'), product('Apples, cooking'));
  await expect(shelf.first()).toHaveText('Avocado');
  await expect(page.locator('ion-loading')).toBeHidden();

  await openApp({ device, at: '/tab/inventoryCount' });
  await page.getByRole('button', { name: 'New Count' }).tap();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Create' }).tap();
  await page.getByRole('button', { name: 'Select Location' }).tap();
  await page.locator('ion-item').filter({ hasText: 'Fish Counter' }).tap();
  await expect(page.locator('count-line').first()).toContainText('Avocado');
  await expect(page.locator('count-line').nth(1)).toContainText('Apples, cooking');
});

async function answer(page: Page, text: string, button: string): Promise<void> {
  const popup = page.getByRole('alertdialog').filter({ hasText: text });
  await popup.getByRole('button', { name: button, exact: true }).tap();
  await expect(popup).toBeHidden();
}

/** Moves a product by its handle to the place of the first one. */
async function drag(page: Page, product: Locator, place: Locator): Promise<void> {
  const handle = product.getByRole('img', { name: 'Move' });
  // While it takes the taps, the page would be scrolled in search of a free place.
  await expect(page.locator('.double-tap-guard')).toHaveCount(0);
  await handle.hover();
  const { x, y } = (await handle.boundingBox())!;
  const target = (await place.boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + 20, y, { steps: 5 });
  await page.mouse.move(x + 20, target.y + 5, { steps: 10 });
  await expect(page.locator('.placed').first()).toHaveClass(/place-of-dragged-row/);
  await page.mouse.up();
}
