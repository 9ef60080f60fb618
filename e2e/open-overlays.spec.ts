import { expect, test } from './support/test';

test('a list of choices and the side menu close when their screen is left', async ({
  page,
  openApp,
  signIn,
}) => {
  const device = 'android';
  const outlets = page.locator('ion-select').filter({ has: page.getByLabel('Count Type') });
  const choices = page.getByRole('radio');
  const logout = page.getByText('Logout');
  const follow = (screen: string) =>
    page.evaluate((to) => simulatedPhone.app.openLink(`duduzozivoderevode://#/tab/${to}`), screen);
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await outlets.tap();
  await expect(choices.first()).toBeVisible();
  await follow('device-lab');
  await expect(page.getByText('Device Lab')).toBeVisible();
  await expect(choices).toHaveCount(0);

  await follow('inventoryCount');
  await page.getByRole('button', { name: 'Menu' }).tap();
  await expect(logout).toBeVisible();
  await follow('device-lab');
  await expect(page.getByText('Device Lab')).toBeVisible();
  await expect(logout).toBeHidden();
  await page.getByRole('button', { name: 'Home' }).tap();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});
