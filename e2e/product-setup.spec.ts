import type { Page } from '@playwright/test';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('a category and its first product are stored once, and each outlet has a tree of its own', async ({
  page,
  server,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device });
  const outlet = server.world.outlets.find(({ name }) => name === 'Quayside Restaurant')!;
  await openFromMenu(page, 'Set Up Products');
  await page.getByRole('button', { name: 'EPOS Products' }).tap();
  await page.getByRole('button', { name: 'Drinks', exact: true }).tap();
  await add(page, 'New Category');
  await expect(page.getByText('This will be a new EPOS category in Drinks.')).toBeVisible();
  await page.getByLabel('Category Name').fill('Cocktails');
  await page.getByLabel('Category Code').fill('COCK');
  await loseAnswer(page, '**/inventory/categories/create');
  await page.getByRole('button', { name: 'Done' }).tap();
  await answer(page, 'Error Adding Category');
  await page.getByLabel('Category Code').fill('CT');
  await page.getByRole('button', { name: 'Done' }).tap();
  await page.getByRole('button', { name: 'Cocktails' }).tap();
  const cocktails = server.world.categories.filter(
    ({ description }) => description === 'Cocktails',
  );
  expect(cocktails).toMatchObject([
    { code: 'CT', companyId: outlet.id, path: '/Drinks/Cocktails' },
  ]);

  await add(page, 'New Product');
  await page.getByLabel('Product Name').fill('Negroni');
  await page.getByLabel('Product Code').fill('900');
  await page.getByLabel('Unit Pack Size').fill('1');
  await choose(page, 'Unit (required)', 'Bottle');
  await page.getByRole('button', { name: 'Done' }).tap();
  await expect(page.getByRole('list', { name: 'Products' })).toHaveText(/Negroni/);

  // The phone's back button leads through the screens, not back into the form.
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(page.getByText('Types of Products')).toBeVisible();
  await page.getByRole('button', { name: 'Inventory Products' }).tap();
  await expect(page.getByText('Negroni')).toBeVisible();
  await page.reload();
  await expect(page.getByText('Types of Products')).toBeVisible();

  await page.getByRole('button', { name: 'Menu' }).tap();
  await choose(page, 'Outlet', 'Lighthouse Café');
  await page.locator('ion-menu ion-backdrop').tap({ position: { x: 380, y: 400 } });
  await page.getByRole('button', { name: 'Inventory Products' }).tap();
  await expect(page.getByRole('button', { name: 'Counter' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'All Categories' })).toBeHidden();
});

test('a supplier is added once, sells a product and is discontinued', async ({
  page,
  server,
  signIn,
}) => {
  await signIn('manager@harbour.test', { device });
  await openFromMenu(page, 'Set Up Suppliers');
  await page.getByRole('button', { name: 'Add Supplier' }).tap();
  await page.getByLabel('Supplier Name').fill('Aardvark <b>Ales</b>');
  await loseAnswer(page, '**/companies/supplier/*', 'POST');
  await page.getByRole('button', { name: 'Done' }).tap();
  await answer(page, 'Error Adding Supplier');
  await page.getByLabel('Phone').fill('01632 960200');
  await page.getByRole('button', { name: 'Done' }).tap();
  const row = page.locator('ion-item-sliding').filter({ hasText: 'Aardvark' });
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.getByRole('button', { name: 'Products' }).tap();
  const added = server.world.suppliers.filter(({ name }) => name.startsWith('Aardvark'));
  expect(added).toMatchObject([{ contact: { phone: '01632 960200' } }]);

  await expect(page.getByText('This supplier has no products.')).toBeVisible();
  await page.getByRole('button', { name: 'Add Product' }).tap();
  await page.getByRole('searchbox').fill('amber');
  await page.getByRole('button', { name: 'Search' }).tap();
  await choose(page, 'Product (required)', 'Amber ale 500 ml');
  await choose(page, 'Unit (required)', 'Bottle');
  await page.getByLabel('Case Size').fill('12');
  await page.getByLabel('Pack Size').fill('1');
  await page.getByLabel('Cost').fill('1.65');
  await page.getByRole('button', { name: 'Done' }).tap();
  await expect(page.getByText('Case: 12 | Pack: 1 | Cost: 1.65')).toBeVisible();

  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.getByRole('button', { name: 'Delete' }).tap();
  await loseAnswer(page, '**/companies/supplier/**', 'DELETE');
  await answer(page, 'discontinue supplier Aardvark <b>Ales</b>?');
  await expect(row).toBeHidden();
});

async function openFromMenu(page: Page, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).tap();
  const menu = page.locator('ion-menu');
  await menu.getByText('Stock', { exact: true }).tap();
  await menu.getByText(entry).tap();
}

async function add(page: Page, entry: string): Promise<void> {
  await page.getByRole('button', { name: 'Add', exact: true }).tap();
  await page.getByRole('button', { name: entry }).tap();
}

async function answer(page: Page, text: string): Promise<void> {
  const popup = page.getByRole('alertdialog').filter({ hasText: text });
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(popup).toBeHidden();
}

/** The service does what it is asked, and the device never hears of it. */
async function loseAnswer(page: Page, address: string, method = 'POST'): Promise<void> {
  let isLost = false;
  await page.route(address, async (route) => {
    if (isLost || route.request().method() !== method) return route.continue();
    isLost = true;
    await route.fetch();
    await route.abort();
  });
}
