import type { Page } from '@playwright/test';
import { written } from './support/device-files';
import { answer, choose, popup, row, typePin } from './support/gestures';
import { expect, test } from './support/test';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** As typed into the browser's own field: the app goes on running. */
function enterAddress(page: Page, address: string): Promise<void> {
  return page.evaluate((to) => void (location.hash = to), address);
}

async function beginCount(page: Page): Promise<void> {
  await enterAddress(page, '/tab/inventoryCount');
  await button(page, 'New Count').tap();
  await popup(page).getByRole('button', { name: 'Create' }).tap();
  await expect(page.getByRole('button', { name: 'Select Location' })).toBeVisible();
}

async function openSettings(page: Page): Promise<void> {
  await button(page, 'Menu').tap();
  await page.getByText('Settings', { exact: true }).tap();
  await expect(button(page, 'Clear App Data')).toBeVisible();
}

test('a device is cleared of its work only by who knows the password, and is of use at once', async ({
  page,
  signIn,
}) => {
  const device = 'android';
  await signIn('outlet@harbour.test', { device });
  await beginCount(page);
  await enterAddress(page, '/tab/haccp-equipcheck-list');
  await answer(page, 'Sync Data', 'Continue');
  await choose(page, 'Area', 'Counter');
  const fridge = page.locator('check-row').filter({ hasText: 'Cake display' });
  await page.evaluate(() => simulatedPhone.network.goOffline());
  await fridge.getByRole('button', { name: 'New Check' }).first().tap();
  await page.getByRole('textbox', { name: 'Temperature*' }).fill('3.5');
  await page.keyboard.press('Enter');
  await expect(fridge).toContainText('(3.5°)');
  await page.evaluate(() => simulatedPhone.network.goOnline());

  await openSettings(page);
  await button(page, 'Clear App Data').tap();
  await expect(popup(page)).toContainText('You currently have a Count in progress.');
  await expect(popup(page)).toContainText('1 temperature check');
  await popup(page).getByRole('button', { name: 'Yes' }).tap();
  const password = popup(page).getByRole('textbox', { name: 'Password' });
  await password.fill('lighthouse');
  await popup(page).getByRole('button', { name: 'Verify' }).tap();
  await expect(popup(page)).toContainText('Passwords do not match.');
  await expect(password).toHaveValue('');
  await password.fill('harbour');
  await password.press('Enter');
  await popup(page).getByRole('button', { name: 'Clear Local Data' }).tap();
  await expect(popup(page)).toBeHidden();

  // Neither is there any more, and nothing has to be opened before the next one, nor before a thermometer is paired.
  await enterAddress(page, '/tab/setup/probes');
  await button(page, 'Scan').tap();
  const thermometer = row(page, 'Blue2 0318');
  await thermometer.getByRole('button', { name: 'Actions' }).tap();
  await thermometer.getByText('Connect', { exact: true }).tap();
  await expect(thermometer.getByText('Connected', { exact: true })).toBeVisible();
  await enterAddress(page, '/tab/inventoryCount');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
  await beginCount(page);
  await enterAddress(page, '/tab/haccp-equipcheck-list');
  await answer(page, 'Sync Data', 'Continue');
  await choose(page, 'Area', 'Counter');
  await expect(fridge).toBeVisible();
  await expect(fridge).not.toContainText('(3.5°)');

  // The next person finds nothing of the one before.
  await openSettings(page);
  await button(page, 'Clear App Data').tap();
  await popup(page).getByRole('button', { name: 'Yes' }).tap();
  await password.fill('harbour');
  await password.press('Enter');
  await popup(page).getByRole('button', { name: 'Clear All' }).tap();
  await expect(page.getByLabel('Email')).toHaveValue('');
  await signIn('downtown@harbour.test', { device });
  await enterAddress(page, '/tab/inventoryCount');
  await expect(page.getByText('In-Progress (0)')).toBeVisible();
});

test('a shared tablet goes on clocking the staff after its local data is cleared', async ({
  page,
  signIn,
}) => {
  await signIn('kiosk@harbour.test', { device: 'android' });
  await openSettings(page);
  await button(page, 'Clear App Data').tap();
  await popup(page).getByRole('button', { name: 'Clear Local Data' }).tap();
  await expect(popup(page)).toBeHidden();
  await button(page, 'Home').tap();
  await button(page, 'Rosa Lindgren').tap();
  await typePin(page, '1234');
  await button(page, 'Continue').tap();
  await expect(page).toHaveURL(/\/clockIn\/\d+$/);

  // Not even the account that it is signed in with clocks without a PIN.
  await page.reload();
  await expect(page).toHaveURL(/\/pinEntry\/\d+$/);
  await enterAddress(page, '/clockIn/3390');
  await expect(page).toHaveURL(/\/pinEntry\/3390$/);
});

test('the test page shows nobody the PINs of a shared tablet', async ({
  page,
  openApp,
  signIn,
}) => {
  const isClosed = async () => {
    await expect(page).toHaveURL(/oops$/);
    await page.reload();
    await expect(page).toHaveURL(/oops$/);
    // A start at the address itself.
    await page.goto('about:blank');
    await openApp({ at: '/tab/testPage' });
    await expect(page).toHaveURL(/oops$/);
  };
  await signIn('kiosk@harbour.test');
  await expect.poll(() => written(page)).toContain('Kwame Mensah');
  await enterAddress(page, '/tab/testPage');
  await isClosed();

  await openApp({ at: '/tab/menu' });
  await expect(button(page, 'Change Password')).toBeVisible();
  await expect(button(page, 'Developer Mode')).toBeHidden();
  await button(page, 'App Version').tap();
  const version = popup(page).getByRole('button', { name: /^\d/ });
  for (let tap = 0; tap < 6; tap++) await version.tap();
  await popup(page).getByRole('button', { name: 'Ok' }).tap();
  await expect(page).toHaveURL(/menu$/);

  await button(page, 'Clear App Data').tap();
  await popup(page).getByRole('button', { name: 'Clear Multiuser Mode' }).tap();
  await expect(page.getByLabel('Email')).toBeVisible();
  await signIn();
  await enterAddress(page, '/tab/testPage');
  await isClosed();
});
