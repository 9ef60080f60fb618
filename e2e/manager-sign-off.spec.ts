import { act, typePin } from './support/gestures';
import { expect, test } from './support/test';

test('a manager signs off the food checks and the tasks of the day, which a cook can only read then', async ({
  page,
  server,
  openApp,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const answer = (name: string) => popup.getByRole('button', { name, exact: true }).tap();

  await signIn('manager@harbour.test');
  let pages = 0;
  await page.route('**/haccp/v1/check/food/*', async (route) => {
    if (++pages !== 2) return route.continue();
    // Which of the two popups lies above the other is not left to chance.
    await popup.getByRole('button', { name: 'Cancel' }).waitFor();
    return route.fulfill({ status: 503 });
  });
  await openApp({ at: '/tab/haccp-check-signoff' });
  await expect(page.getByRole('alertdialog', { name: 'Error' })).toContainText(
    'Error retrieving checks. Please try again later.',
  );
  await answer('OK');
  await answer('Cancel'); // no reference data now
  await expect(page.getByText('The food checks could not be loaded')).toBeVisible();
  await tap('Try Again');

  await tap('Sign Off Food Checks');
  await typePin(page, '4321');
  await tap('Continue');
  await expect(popup).toContainText('Incorrect PIN.');
  for (let digit = 0; digit < 4; digit++) await tap('Delete digit');
  await typePin(page, '1234');
  await tap('Continue');
  await expect(page.getByText('Currently no food checks to sign off')).toBeVisible();
  const [{ body: signed }] = server.requests('POST haccp/v1/signoff/food/*');
  expect(new Set(signed as string[]).size).toBe(301);

  await page.getByText('Tasks (').tap();
  await expect(page.locator('check-row')).toHaveCount(3);
  await act(page, 'Hot Food', 'Remove');
  await tap('Sign Off HACCP Tasks');
  await expect(popup).toContainText('Please confirm you are signing off uncompleted tasks');
  await answer('Confirm');
  await typePin(page, '1234');
  await tap('Continue');
  await expect(page.locator('check-row')).toHaveText([/Hot Food/]);

  await page.evaluate(() => localStorage.clear());
  await page.goto('about:blank');
  await signIn('staff@harbour.test');
  await openApp({ at: '/tab/haccp-task-list' });
  await answer('Cancel');
  await page.getByText('Kitchen Hygiene').tap();
  await expect(page.getByRole('img', { name: 'Done and signed off' })).toHaveCount(1);
  await expect(page.getByRole('img', { name: 'Signed off, not done' })).toHaveCount(2);
  await expect(page.getByRole('button', { name: 'Done' })).toHaveCount(0);
});
