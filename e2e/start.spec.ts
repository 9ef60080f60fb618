import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { choose, typePin } from './support/gestures';
import { expect, findAccount, test } from './support/test';

test('a manager signs in, works in the words of the company and signs out', async ({
  page,
  server,
  openApp,
}) => {
  server.world.person('4101')!.employee.pin = null;
  await openApp();
  await findAccount(page, 'group@harbour.test');
  await choose(page, 'Account', 'Prairie Table | Prairie Table Downtown');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page.getByText('Welcome to Prairie Table.')).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();

  await expect(page.getByText('Create PIN')).toBeVisible();
  await typePin(page, '2580');
  await expect(page.getByText('Confirm PIN')).toBeVisible();
  await typePin(page, '2580');

  // The service calls this tile "Stock".
  await expect(page.getByRole('button', { name: 'Inventory' })).toBeVisible();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await choose(page, 'Location', 'Prairie Table Lakeview');
  await page.getByRole('button', { name: 'HACCP' }).tap();
  await expect(page.getByRole('button', { name: 'Manager Sign-Off' })).toBeVisible();
  await page.getByRole('button', { name: 'HACCP' }).tap();
  await page.getByRole('button', { name: 'Logout' }).tap();
  await expect(page.getByLabel('Email')).toHaveValue('');
  expect(server.world.person('4101')!.employee.pin).toBe('2580');
});

test('a browser that blocks the data of sites says so once, and lets people sign in', async ({
  playwright,
  server,
}, testInfo) => {
  const profile = testInfo.outputPath('profile');
  await mkdir(join(profile, 'Default'), { recursive: true });
  const preferences = { profile: { default_content_setting_values: { cookies: 2 } } };
  await writeFile(join(profile, 'Default/Preferences'), JSON.stringify(preferences));
  await using browser = await playwright.chromium.launchPersistentContext(profile);
  const [page] = browser.pages();
  const message = page.getByText('This browser window keeps no data.');
  await page.goto(server.url);
  await expect(message).toBeVisible();
  await page.getByRole('button', { name: 'OK' }).tap();
  await findAccount(page, 'manager@harbour.test');
  await page.getByLabel('Password').fill('harbour');
  await page.getByRole('button', { name: 'Log In' }).tap();
  await expect(page.getByText('Create PIN')).toBeVisible();
  await expect(message).toBeHidden();
});
