import { HARBOUR } from '../server/sample/corporates';
import { doubleTap } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('a list of choices and the side menu close when their screen is left', async ({
  page,
  openApp,
  signIn,
}) => {
  const outlets = page.locator('ion-select').filter({ has: page.getByLabel('Count Type') });
  const choices = page.getByRole('radio');
  const logout = page.getByText('Logout');
  const follow = (screen: string) =>
    page.evaluate((to) => simulatedPhone.app.openLink(`duduzozivoderevode://#/tab/${to}`), screen);
  const openMenu = async () => {
    await page.getByRole('button', { name: 'Menu' }).tap();
    // It shows a moment before anything can close it.
    const menu = page.locator('ion-menu');
    const isOpen = () => menu.evaluate((its: HTMLIonMenuElement) => its.isOpen());
    await expect.poll(isOpen).toBe(true);
  };
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/inventoryCount' });
  await outlets.tap();
  await expect(choices.first()).toBeVisible();
  await follow('device-lab');
  await expect(page.getByText('Device Lab')).toBeVisible();
  await expect(choices).toHaveCount(0);

  await follow('inventoryCount');
  await openMenu();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await expect(logout).toBeHidden();
  await expect(page.getByText('Exit application')).toBeHidden();
  await openMenu();
  await follow('device-lab');
  await expect(page.getByText('Device Lab')).toBeVisible();
  await expect(logout).toBeHidden();
  await page.getByRole('button', { name: 'Home' }).tap();
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
});

test('a double tap opens or closes a group of the side menu, and no entry beneath it', async ({
  page,
  signIn,
}) => {
  const menu = page.locator('ion-menu');
  const entry = (name: string) => menu.getByRole('button', { name, exact: true });
  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await doubleTap(page, entry('Staff'), entry('Roster'));
  // Its heading leads back.
  await doubleTap(page, entry('Staff'), entry('Stock'));
  await entry('Staff').tap();
  await entry('Roster').tap();
  await expect(page.locator('scheduling-outlets')).toBeVisible();
});

test('a resume that opens another screen signs no plan off', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const question = page.getByText('mark it as completed?');
  // On a shared tablet a resume opens home.
  server.world.settings[HARBOUR.lighthouse]['LOAD_LOCK_SCREEN_BY_DEFAULT'] = 'true';
  await signIn('outlet@harbour.test', { device });
  await openApp({ device, at: '/tab/production/list' });
  const plan = page.locator('ion-item-sliding').filter({ hasText: 'ACTIVE' });
  await plan.getByRole('button', { name: 'Actions' }).tap();
  await plan.getByRole('img', { name: 'Edit' }).tap();
  await page.getByRole('button', { name: 'Sign Off Production' }).tap();
  await expect(question).toBeVisible();
  await page.evaluate(() => simulatedPhone.app.resume());
  await expect(page.getByRole('button', { name: 'Orders' })).toBeVisible();
  await expect(question).toBeHidden();
  expect(server.requests('POST TransactionServiceManager/transaction')).toEqual([]);
});

test('the phone’s back button leaves no question about labels behind', async ({
  page,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const category = page.getByText('Fish Section');
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/production/printing/categories' });
  for (const question of ['Multiprint', 'Select Printer']) {
    await category.tap();
    await page.getByRole('button', { name: 'Cured salmon' }).click({ delay: 700 });
    if (question !== 'Multiprint') await popup.getByRole('button', { name: 'Print' }).tap();
    await expect(popup).toContainText(question);
    await page.evaluate(() => simulatedPhone.app.pressBack());
    await expect(category).toBeVisible();
    await expect(popup).toBeHidden();
  }
});
