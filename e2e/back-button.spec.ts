import { expect, test } from './support/test';

const device = 'android';
const at = '/tab/inventoryCount';
const COUNT = 'POST InventoryWebService/v2/inventory/count';

test('a count that was left once with the back button is still one count', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const inProgress = page.getByText('In-Progress (1)');
  const milk = page.locator('count-line').filter({ hasText: 'Whole milk' });
  const chooseLocation = page.getByRole('button', { name: 'Select Location' });
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at });
  await page.getByRole('button', { name: 'New Count' }).tap();
  await page.getByRole('button', { name: 'Create' }).tap();
  await expect(chooseLocation).toBeVisible();

  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(inProgress).toBeVisible();
  await page.reload();
  await inProgress.tap();
  await page.getByRole('heading', { name: 'Weekly Stock Count' }).tap();
  await chooseLocation.tap();
  await page.locator('ion-item').filter({ hasText: 'Counter Fridge' }).tap();
  await milk.getByRole('button', { name: 'Bottle' }).tap();
  await page.locator('number-keypad').getByRole('button', { name: '7', exact: true }).tap();
  await page.getByRole('button', { name: 'Submit' }).tap();
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  expect(server.requests(COUNT)).toHaveLength(1);
});
