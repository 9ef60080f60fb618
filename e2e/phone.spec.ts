import { expect, findAccount, test } from './support/test';

test('the back button steps back from a deeper screen and asks before it leaves the app', async ({
  page,
  openApp,
  signIn,
}) => {
  const pressBack = () => page.evaluate(() => simulatedPhone.app.pressBack());
  const question = page.getByText('Are you sure you want to leave application?');
  const tile = page.getByRole('button', { name: 'Orders' });
  await signIn('outlet@harbour.test', { device: 'android' });
  await expect(tile).toBeVisible();
  await openApp({ device: 'android', at: '/tab/device-lab' });
  await expect(page.getByText('Device Lab')).toBeVisible();
  await pressBack();
  await expect(tile).toBeVisible();
  await expect(question).toBeHidden();

  await pressBack();
  await page.getByRole('button', { name: 'Cancel' }).tap();
  await expect(question).toBeHidden();

  // Also while the app itself asks something.
  const message = { velmicMessageId: '32011', title: 'Fridge 2', text: 'Above its limit' };
  await page.evaluate((sent) => simulatedPhone.push.send(sent), message);
  await expect(page.getByText('Do you want to open message?')).toBeVisible();
  await pressBack();
  await expect(question).toBeVisible();
  await page.getByRole('button', { name: 'Leave' }).tap();
  await page.waitForURL('about:blank');
});

test('a message tapped before the sign-in waits for it', async ({ page, openApp }) => {
  const waiting = () => page.evaluate(() => localStorage.getItem('backgroundNotification'));
  await openApp({ device: 'android' });
  await expect(page.getByLabel('Email')).toBeVisible();
  await page.evaluate(() => {
    simulatedPhone.push.send({ velmicMessageId: '32012', text: 'Count on Sunday' });
    simulatedPhone.push.tap({ velmicMessageId: '32011', text: 'Fridge 2 above its limit' });
  });
  expect(await waiting()).toContain('32011');
  await expect(page.getByRole('alertdialog')).toBeHidden();

  await findAccount(page, 'outlet@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page.getByRole('heading', { name: 'Fridge 2 above its limit' })).toBeVisible();
  expect(await waiting()).not.toContain('32011');
  // Behind it is the inbox, and not the sign-in.
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(page.getByText('Stock count on Sunday')).toBeVisible();
});

test("a phone handed on gets the next person's messages before they have a PIN", async ({
  page,
  server,
  signIn,
}) => {
  const { people, devices } = server.world;
  const idOf = (email: string) => people.find(({ account }) => account?.email === email)!.id;
  await signIn('outlet@harbour.test', { device: 'android' });
  await expect.poll(() => devices[0]?.userId).toBe(idOf('outlet@harbour.test'));

  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.getByText('Logout').tap();
  await expect(page.getByLabel('Email')).toBeVisible();
  await page.evaluate(() => simulatedPhone.push.tap({ velmicMessageId: '32011', text: 'Fridge' }));
  await findAccount(page, 'staff@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page.getByText('Create PIN')).toBeVisible();
  await expect.poll(() => devices[0].userId).toBe(idOf('staff@harbour.test'));
  expect(await page.evaluate(() => localStorage.getItem('backgroundNotification'))).toBe('null');
});

test('home goes on without a network, also after a restart', async ({ page, signIn }) => {
  const tile = page.getByRole('button', { name: 'Orders' });
  const banner = page.getByRole('button', { name: 'New allergen chart', exact: true });
  await signIn('outlet@harbour.test', { device: 'android' });
  await expect(banner).toBeVisible();

  await page.evaluate(() => simulatedPhone.network.goOffline());
  await page.reload();
  await expect(tile).toBeVisible();
  await expect(banner).toBeHidden();

  await page.evaluate(() => simulatedPhone.network.goOnline());
  await page.getByRole('button', { name: 'Home' }).tap();
  await expect(banner).toBeVisible();
  await expect(tile).toBeVisible();
});

test('a link with a token that the service refuses leaves the session as it was', async ({
  page,
  signIn,
}) => {
  await signIn('outlet@harbour.test', { device: 'android' });
  await page.evaluate(() =>
    simulatedPhone.app.openLink('duduzozivoderevode://#/sso?token=not-a-token'),
  );
  const popup = page.getByRole('alertdialog');
  await expect(popup).toContainText('Access token is not valid. Login again!');
  expect(page.url()).not.toContain('not-a-token');

  await page.reload();
  await page.goto('/?device=android#/tab/home');
  await expect(page.getByRole('button', { name: 'Stock', exact: true })).toBeVisible();
});
