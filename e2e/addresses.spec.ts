import { expect, test } from './support/test';

test('an address that leads nowhere says so and offers the way back', async ({
  page,
  openApp,
  signIn,
}) => {
  const back = page.getByRole('button', { name: 'GO BACK' });
  await openApp({ at: '/nowhere' });
  await expect(page.getByText("What you're looking for doesn't exist")).toBeVisible();
  await back.tap();
  await signIn('outlet@harbour.test');
  await openApp({ at: '/nowhere' });
  await back.tap();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});

test('an unknown address of the frame shows the frame alone', async ({ page, openApp, signIn }) => {
  const tile = page.getByRole('button', { name: 'Orders' });
  await signIn('outlet@harbour.test');
  // The device lab comes with the simulated phone.
  for (const at of ['/tab/nowhere', '/tab/device-lab']) {
    await expect(tile).toBeVisible();
    await openApp({ at });
    await expect(page.getByRole('main')).toHaveText('');
    await page.getByRole('button', { name: 'Home' }).tap();
  }
  await expect(tile).toBeVisible();
});

test('a second tab leaves the data to the first one until that is closed', async ({
  page,
  context,
  openApp,
}) => {
  await openApp();
  await expect(page.getByLabel('Email')).toBeVisible();
  const second = await context.newPage();
  await second.goto('/');
  const goOn = second.getByRole('button', { name: 'Continue here' });
  await expect(second.getByText('Quorvane is open in another tab')).toBeVisible();
  await page.close();
  await goOn.tap();
  await expect(second.getByLabel('Email')).toBeVisible();
});
