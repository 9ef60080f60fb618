/*
 * Walks a manager from the menu to an absence request and approves it twice: the first attempt
 * meets a server failure, the second succeeds. After each, the test looks at the screen and at the
 * server's own records, which it holds by reference from the start.
 */
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const PRIYA = '3102';

test('an absence over two rostered days opens both shifts once it is approved', async ({
  page,
  server,
  signIn,
}) => {
  const { absenceRequests, shifts, openShifts } = server.world.hrm;
  const request = absenceRequests.find(({ personId }) => personId === PRIYA)!;
  // A function, so that each call reads the shifts as they are now. Both end dates count as part
  // of the absence.
  const rostered = () =>
    shifts.filter(
      ({ personId, shiftDate, deletedTime }) =>
        personId === PRIYA &&
        deletedTime === null &&
        request.startDate <= shiftDate &&
        shiftDate <= request.endDate,
    );
  // Makes sure the sample data has two shifts to open; without them the later checks would prove
  // nothing.
  expect(rostered()).toHaveLength(2);
  // Open shifts that were there before are left out of the count at the end.
  const known = openShifts.length;

  const popup = page.getByRole('alertdialog');
  const ok = () => popup.getByRole('button', { name: 'OK' }).tap();
  const row = page.locator('ion-item-sliding').filter({ hasText: 'Priya Nair' });
  const form = page.locator('absence-form');
  const message = form.getByLabel('Message To Employee');
  const accept = async () => {
    await form.getByRole('button', { name: 'Accept' }).tap();
    await choose(page, 'Action', 'Approve absence and set shifts to open');
    await ok();
  };

  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Roster', { exact: true }).tap();
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  await page.getByRole('button', { name: 'Roster menu' }).tap();
  await page.locator('ion-popover').getByText('Absence Requests').tap();
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.getByLabel('Accept').tap();
  await message.fill('Have a lovely day!');

  // Fails one request only, so the same steps can succeed the second time.
  server.fail('PUT hrm/absences/absenceRequestResponse/*', 503, 'Down', 1);
  await accept();
  await expect(popup).toContainText('Failed to accept absence request!');
  await ok();
  // The failed attempt must leave the roster as it was.
  expect(rostered()).toHaveLength(2);

  // The message has to survive the failure, since the second attempt sends it without typing it
  // again.
  await expect(message).toHaveValue('Have a lovely day!');
  await accept();
  await expect(form).toBeHidden();
  await expect(row).toBeHidden();
  expect(request).toMatchObject({ status: 'APPROVED', approvalMessage: 'Have a lovely day!' });
  expect(rostered()).toEqual([]);
  // One open shift for each of the two that left Priya's roster.
  expect(openShifts.slice(known)).toHaveLength(2);

  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(page.getByRole('button', { name: 'Roster menu' })).toBeVisible();
});
