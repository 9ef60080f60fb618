/*
 * Plays an evening of cash management in the browser, from the start of two cashier sessions at
 * 23:30 to their end after midnight. The browser's clock is set to a past evening and the server's
 * business date is answered with that same day, so page and server agree on it. The page is worked
 * by taps alone, with one answer lost and others held back on the way. What counts at the end is
 * the list of sessions that the test server holds, read straight from its world.
 */
import type { Route } from '@playwright/test';
import dayjs from 'dayjs';
import { choose, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

test('two cashiers start in the evening, one answer is lost, and both end after midnight', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const start = page.getByRole('button', { name: 'Start Session' });
  const balance = page.getByRole('textbox', { name: 'Drawer Starting Balance' });
  const { drawerSessions } = server.world.cashBook;
  // Sessions that exist beforehand are skipped in the last check. A session stored twice would
  // make the remaining list longer than two and fail it.
  const known = drawerSessions.length;
  const evening = dayjs().subtract(9, 'day').hour(23).minute(30);
  await page.clock.install({ time: evening.toDate() });
  server.answer('companyDates/currentBusinessDate/*', `"${evening.format('YYYY-MM-DD')}"`);
  await signIn();
  await page.evaluate(() => (location.hash = '#/tab/cashManagement/cashierSessionManagement'));

  await page.getByRole('button', { name: 'Start New Cashier Session' }).tap();
  await choose(page, 'Cashier', 'Marsh Colin');
  await start.tap();
  await expect(popup).toContainText('Please Enter Open Balance');
  await popup.getByRole('button').tap();
  await balance.fill('150');
  // The server carries out the start before the page's request is aborted, so the second tap on
  // Start Session meets a session that already exists.
  const loseAnswer = (route: Route) => route.fetch().then(() => route.abort());
  await page.route('**/cash/cashierSession', loseAnswer, { times: 1 });
  await start.tap();
  await expect(popup).toContainText('The server did not answer');
  await popup.getByRole('button').tap();
  await start.tap();
  await expect(page.getByText('Colin Marsh')).toBeVisible();

  await page.getByRole('button', { name: 'Start New Cashier Session' }).tap();
  await choose(page, 'Cashier', 'Bello Aisha');
  // The comma is a decimal sign here: 80,50 has to arrive as 80.5.
  await balance.fill('80,50');
  await tapTwice(page, start);
  await expect(page.getByText('Aisha Bello')).toBeVisible();

  // From 23:30 this leads to 00:30 of the next day, while the answered business date stays on the
  // evening.
  await page.clock.fastForward('01:00:00');
  await page.getByRole('button', { name: 'End of Night Cash Close' }).tap();
  await expect(popup).toContainText('There are 2');
  await popup.getByRole('button').tap();
  // Two $20 notes make 40, a roll of quarters 10 and three dimes 0.30, hence 50.3; the fourth dime
  // of the other cashier gives 50.4.
  for (const [name, coins] of [
    ['Colin Marsh', '3'],
    ['Aisha Bello', '4'],
  ]) {
    await page.getByText(name).tap();
    await page.getByLabel('$20 Quantity').fill('2');
    await page.getByLabel('Quarter Rolls').fill('1');
    await page.getByLabel('Dime Coins').fill(coins);
    await page.getByRole('button', { name: 'Home' }).tap();
    await expect(popup).toContainText('will be lost');
    // Cancel has to keep the counts, as they are not entered again before the session ends.
    await popup.getByRole('button', { name: 'Cancel' }).tap();
    // Nothing leads away before it is certain.
    server.delay('POST cash/cashierSession', 1000, 1);
    await page.getByRole('button', { name: 'End Session' }).tap();
    await page.goBack();
    await expect(page.locator('ion-item', { hasText: name })).toContainText('Closed: ');
  }
  expect(drawerSessions.slice(known)).toMatchObject([
    { personId: '3103', openBalance: 150, closed: true, closeBalance: 50.3 },
    { personId: '3107', openBalance: 80.5, closed: true, closeBalance: 50.4 },
  ]);
});
