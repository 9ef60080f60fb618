import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('an outlet chosen in the menu is that of the counts, though its id is a number', async ({
  page,
  server,
  signIn,
}) => {
  const outlet = page.locator('ion-select').filter({ has: page.getByLabel('Outlet') });
  server.sendNumericIds();
  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(outlet).toContainText('Quayside Restaurant');
  await choose(page, 'Outlet', 'Lighthouse Café');
  await page.goto('#/tab/inventoryCount');
  await expect(page.locator('inventory-count').locator(outlet)).toContainText('Lighthouse Café');
  await expect(page.getByText('Counted by').first()).toBeVisible();
  const { query } = server.requests('GET *inventory/count/list').at(-1)!;
  expect(query['companyId']).toBe(HARBOUR.lighthouse);
});
