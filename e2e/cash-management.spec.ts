import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('what a drawer should hold is known to who confirms, also without new payments', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const ok = () => popup.getByRole('button').tap();
  const expected = page.locator('dd.expected');
  await signIn('group@harbour.test');
  await page.evaluate(() => (location.hash = '#/tab/financial/cashManagement'));

  await page.getByRole('button', { name: 'Verify' }).tap();
  await expect(popup).toContainText('Missing Fields');
  await ok();
  await choose(page, 'Employee', 'Colin Marsh');
  await page.getByLabel('PIN*').fill('9999');
  await page.getByRole('button', { name: 'Verify' }).tap();
  await expect(popup).toContainText('Authentication error');
  await ok();
  await page.getByLabel('PIN*').fill('1234');
  await page.getByRole('button', { name: 'Verify' }).tap();
  server.fail('companyDates/*', 500, '', 1);
  server.fail('payments/poll/*', 504, '', 1);
  await page.getByRole('button', { name: 'Check Balance' }).tap();
  await expect(page.getByText('The business date could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await expect(page.getByText('Unable to poll payments at this time')).toBeVisible();
  await choose(page, 'Open Session', 'Dining Room');
  await expect(expected).toContainText('£');
  await expect(page.getByText('A roll of coins was short')).toBeVisible();
  await expect(page.getByText('£ -4.50')).toBeVisible();
  server.fail('cash/sessions/*', 500, '', 1);
  await choose(page, 'Open Session', 'Bar');
  await expect(popup).toContainText('could not be loaded');
  await ok();
  await expect(expected).toBeEmpty();
  await page.getByRole('button', { name: 'Check Balance' }).tap();
  await expect(expected).toContainText('£');

  // A reload has nothing to work with.
  await page.reload();
  await expect(page.getByRole('button', { name: 'Verify' })).toBeVisible();
});
