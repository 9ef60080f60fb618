/*
 * Records two checks of one soup while offline, restarts the app, reads them back and uploads them
 * through a service that fails halfway. It covers the whole life of a local check: stored on the
 * device, listed, sent and then no longer waiting. The server's records decide at the end whether
 * anything was lost or sent twice.
 */
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const device = 'android';

test('a soup is checked twice offline, and each check reaches the service once', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const upload = page.getByRole('button', { name: 'Upload' });
  const soup = page.locator('check-row').filter({ hasText: 'Fish soup' });
  const temperature = page.getByRole('textbox', { name: 'Temperature*' });
  const done = page.getByRole('button', { name: 'Done' });
  const at = '/tab/haccp-foodcheck-list';
  const { foodRecords, foodChecks } = server.world.haccp;
  // The sample data may hold checks already, so the end of the test looks only past these lengths.
  const known = { records: foodRecords.length, checks: foodChecks.length };

  await signIn('manager@harbour.test', { device });
  await openApp({ device, at });
  await popup.getByRole('button', { name: 'Continue' }).tap();
  await expect(page.getByText('No food checks on this device within last 7 days')).toBeVisible();
  // Going offline while the first download still runs would leave the device without the products
  // it needs.
  await expect(page.locator('ion-loading')).toBeHidden();
  await page.evaluate(() => simulatedPhone.network.goOffline());

  await page.getByRole('button', { name: 'New Check' }).tap();
  await page.getByRole('searchbox').fill('soup');
  await page.getByRole('button', { name: 'Fish soup' }).tap();
  await choose(page, 'Process*', 'Hot Serve');
  await page.getByRole('textbox', { name: 'Batch #' }).fill('12');
  // A comma is taken as the decimal sign. 58.5 is below the required 62, which brings a warning
  // but does not stop the check from being stored.
  await temperature.fill('58,5');
  await done.tap();
  await expect(popup).toContainText('Submitted temperature (58.5°) must be above required (62°).');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await expect(soup).toContainText('(Hot Serve 58.5°)');

  // Started from the soup's own row, the second check asks for no product, process or batch. It
  // joins the same record, so only one with batch 12 reaches the server.
  await soup.getByRole('button', { name: 'New Check' }).tap();
  await temperature.fill('75');
  await done.tap();
  await expect(soup).toContainText('(Hot Serve 75°)');

  await page.goto('about:blank');
  await openApp({ device, at });
  // Opens the row through the component's own method, so the test does not depend on the exact
  // course of a swipe.
  await soup
    .locator('ion-item-sliding')
    .evaluate((row: HTMLIonItemSlidingElement) => row.open('end'));
  await soup.locator('ion-item-option').first().tap();
  await expect(page.getByText('b#12 Fish soup')).toBeVisible();
  await expect(page.getByText('Temperature:')).toHaveText([
    'Temperature: 75°',
    'Temperature: 58.5°',
  ]);
  await page.getByRole('button', { name: 'Back' }).tap();

  await page.evaluate(() => simulatedPhone.network.goOnline());
  // The first check gets through and the second is answered with 503 without reaching the server.
  // The retry may send only the second: sending both again would give 58.5, 58.5, 75.
  let sent = 0;
  await page.route('**/haccp/v1/check/food', (route) =>
    ++sent === 2 ? route.fulfill({ status: 503 }) : route.continue(),
  );
  await upload.tap();
  await expect(popup).toContainText('Error uploading local checks. Please try again later.');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await upload.tap();
  await expect(upload).toBeHidden();
  expect(foodRecords.slice(known.records)).toMatchObject([{ batchNo: '12' }]);
  expect(foodChecks.slice(known.checks).map((check) => check.temperature)).toEqual([58.5, 75]);
});
