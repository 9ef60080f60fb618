import { choose } from './support/gestures';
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

test('an address without a screen leaves the one before in place, which goes on working', async ({
  page,
  openApp,
  signIn,
}) => {
  const device = 'android';
  const order = page.locator('ion-item-sliding').filter({ hasText: 'Breakwater Drinks' });
  const editor = page.locator('orders-edit');
  const tile = page.getByRole('button', { name: 'Orders' });
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/orders' });
  await expect(order).toBeVisible();
  await openApp({ device, at: '/tab/workflow' });
  await order.getByRole('button', { name: 'Actions' }).tap();
  await order.getByRole('img', { name: 'Edit' }).tap();
  await expect(editor).toBeVisible();
  await page.goBack();
  for (const at of ['/tab/orders', '/tab/attachments/TRANSACTION/1', '/tab/nowhere']) {
    await expect(page).toHaveURL(/orders$|TRANSACTION\/1$/);
    await expect(order).toBeVisible();
    await openApp({ device, at });
  }
  // The menu leads to orders, so the phone's button asks there.
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await page.locator('popup-view').getByRole('button', { name: 'Cancel' }).tap();
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  await expect(tile).toBeVisible();
  await openApp({ device, at: '/tab/workflow/today' });
  await expect(page.getByText("What you're looking for doesn't exist")).toBeVisible();

  // Where there is none before, home opens.
  await openApp({ device, at: '/tab/workflow' });
  await expect(tile).toBeVisible();
  await openApp({ device, at: '/tab/workflow' });
  await page.reload();
  await expect(page).toHaveURL(/home$/);
  await expect(tile).toBeVisible();
});

test('the reminder of a forgotten password leads to sign-in, also who is signed out', async ({
  page,
  openApp,
}) => {
  await openApp({ at: '/forgot-password' });
  await expect(page.getByText('Forgot Password')).toBeVisible();
  await page.getByRole('link', { name: 'Sign-In' }).tap();
  await expect(page.getByLabel('Email')).toBeVisible();
});

test('a new company signs up in three steps, and goes on to its PIN', async ({ page, openApp }) => {
  const next = page.getByRole('button', { name: 'Next' });
  await openApp({ at: '/signup' });
  await page.getByLabel('First Name').fill('Ada');
  await page.getByLabel('Last Name').fill('Lee');
  await page.getByLabel('Email').fill('ada@new.test');
  await next.tap();
  await page.getByLabel('Company Name').fill('Lee');
  await choose(page, 'Company Type', 'Hotel');
  await page
    .locator('ion-select')
    .filter({ has: page.getByLabel('Country') })
    .tap();
  await page.getByPlaceholder('Search country').fill('Ireland');
  await page.getByRole('radio', { name: 'Ireland' }).tap();
  await choose(page, 'State', 'Cork');
  await next.tap();
  await page.getByLabel('Password', { exact: true }).fill('secret');
  await page.getByLabel('Re-type Password').fill('secret');
  await page.getByRole('button', { name: 'Get Started!' }).tap();
  await expect(page.getByText('Create PIN')).toBeVisible();
});

test.describe('on a tablet', () => {
  test.use({ viewport: { width: 1024, height: 768 } });

  test('the sign-up in three steps takes a photo of who is signed out, also after a change of mind', async ({
    page,
    openApp,
  }) => {
    const takePicture = page.getByRole('button', { name: 'Take Picture' });
    const photo = page.locator('person-photo img');
    await openApp({ device: 'android', at: '/new-user' });
    await takePicture.waitFor();
    await page.evaluate(() => void (simulatedPhone.camera.next = 'go back'));
    await takePicture.tap();
    await expect(photo).toHaveCount(0);
    await page.evaluate(() => void (simulatedPhone.camera.next = 'take'));
    await takePicture.tap();
    await expect(photo).toHaveJSProperty('naturalWidth', 300);

    await page.getByRole('button', { name: 'Next' }).tap();
    await expect(page.getByLabel('First Name')).toBeInViewport({ ratio: 1 });
    await page.getByLabel('First Name').fill('Ada');
    await page.getByRole('button', { name: 'Next' }).tap();
    await expect(page.getByRole('definition').first()).toHaveText('Ada');
    await expect(page.getByLabel('First Name')).not.toBeInViewport();
    await page.getByRole('button', { name: 'Previous' }).tap();
    await page.getByRole('button', { name: 'Previous' }).tap();
    await expect(photo).toBeInViewport();
    await page.getByRole('button', { name: 'Cancel' }).tap();
    await expect(page.getByLabel('Email')).toBeVisible();
  });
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
