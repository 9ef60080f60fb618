import { expect, test } from './support/test';

test('who has signed out gets back in by no address and no back button', async ({
  page,
  openApp,
  signIn,
}) => {
  const email = page.getByLabel('Email');
  await signIn('outlet@harbour.test');
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
  await openApp({ at: '/tab/inventoryCount' });
  await page.getByRole('button', { name: 'Home' }).tap();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByText('Logout').tap();
  await expect(email).toBeVisible();

  await page.goBack();
  await expect(page).toHaveURL(/login$/);
  for (const at of ['/tab/home', '/staffportal/staffhome', '/enterPIN', '/createPIN']) {
    await openApp({ at });
    await expect(page).toHaveURL(/login$/);
    await page.goto('about:blank');
    await openApp({ at });
    await expect(page).toHaveURL(/login$/);
    await expect(email).toBeVisible();
  }
});

test('a link to the PIN set-up leaves the PIN of the person signed in', async ({
  page,
  signIn,
  openApp,
}) => {
  const device = 'android';
  await signIn('outlet@harbour.test', { device });
  for (const screen of ['createPIN', 'confirmPIN']) {
    await openApp({ device, at: '/tab/device-lab' });
    await expect(page.getByText('Device Lab')).toBeVisible();
    await page.evaluate(
      (to) => simulatedPhone.app.openLink(`duduzozivoderevode://#/${to}`),
      screen,
    );
    await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
  }
});
