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

test('the second tap of a double one on "Back" opens no menu', async ({
  page,
  openApp,
  signIn,
}) => {
  const back = page.getByRole('button', { name: 'Back', exact: true });
  const menu = page.getByRole('button', { name: 'Menu' });
  const logout = page.getByText('Logout');
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at });
  await page.getByRole('button', { name: 'New Count' }).tap();
  await page.getByRole('button', { name: 'Create' }).tap();
  await expect(page.getByRole('button', { name: 'Select Location' })).toBeVisible();
  // Long enough for a slow machine's second tap.
  await page.addStyleTag({ content: '.double-tap-guard { animation-duration: 3s !important; }' });

  const { x, y, width, height } = (await back.boundingBox())!;
  await back.tap();
  await expect(menu).toBeVisible();
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await menu.tap({ trial: true }); // takes taps again
  await expect(logout).toBeHidden();
  await menu.tap();
  await expect(logout).toBeVisible();
});

test('the changes of a transfer do not go without a question', async ({
  page,
  openApp,
  signIn,
}) => {
  const day = page.getByLabel('Date', { exact: true });
  const popup = page.locator('popup-view');
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/transfers' });
  await page.getByRole('button', { name: 'Actions' }).first().tap();
  await page.getByRole('img', { name: 'Edit' }).first().tap();
  await day.fill('2040-02-29');

  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(popup).toContainText('Your changes will not be saved!');
  await popup.getByRole('button', { name: 'Cancel' }).tap();
  await expect(popup).toBeHidden();
  await expect(day).toHaveValue('2040-02-29');
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await popup.getByRole('button', { name: 'Discard' }).tap();
  await expect(
    page.locator('ion-segment-button').filter({ hasText: 'Transfers Out' }),
  ).toBeVisible();
});

test('the phone’s back button closes no form with the message of what is wrong with it', async ({
  page,
  openApp,
  signIn,
}) => {
  const wrong = page.getByText('does not match the new password confirmation');
  const field = (name: string) => page.getByRole('textbox', { name });
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/changePassword' });
  await field('Old Password').fill('harbour');
  await field('New Password').first().fill('high tide');
  await page.getByRole('button', { name: 'Submit' }).tap();
  await expect(wrong).toBeVisible();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(wrong).toBeHidden();
  await expect(field('Old Password')).toHaveValue('harbour');
});
