import { expect, findAccount, test } from './support/test';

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

test('a link waits behind the sign-in that a restart shows, and then opens', async ({
  page,
  signIn,
  openApp,
}) => {
  const device = 'android';
  const openLink = () =>
    page.evaluate(() => simulatedPhone.app.openLink('duduzozivoderevode://#/tab/orders'));
  await signIn('outlet@harbour.test', { device });
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
  await page.goto('about:blank');
  await openApp({ device });
  await expect(page.getByLabel('Email')).toBeVisible();
  // The app hears of links once all of it has been loaded.
  await page.waitForLoadState('networkidle');
  await openLink();
  await page.waitForTimeout(1000);
  await expect(page).toHaveURL(/login$/);
  await findAccount(page, 'outlet@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page).toHaveURL(/orders$/);
});

test('who had a fever shows to nobody whose menu does not offer it', async ({
  page,
  signIn,
  openApp,
}) => {
  await signIn('waiter@harbour.test');
  for (const screen of ['list', 'history']) {
    const at = `/tab/haccp-body-check-${screen}`;
    await page.evaluate((to) => void (location.hash = to), at);
    await expect(page).toHaveURL(/oops$/);
  }
  // Also of a start at its address.
  await page.goto('about:blank');
  await openApp({ at: '/tab/haccp-body-check-list' });
  await expect(page).toHaveURL(/oops$/);
  await expect(page.getByText('Body Temp Checks')).toBeHidden();
});
