/*
 * Follows a manager who answers requests for shifts and fills an open one, and compares what the
 * page says with what the local server has stored. The helpers walk through the menu to the roster
 * and on to its requests, open a row's actions and answer the popup. Several tests make one call
 * fail on purpose, to show that a choice survives, that a half-finished approval is reported, and
 * that a lost answer does no harm.
 */
import type { Page } from '@playwright/test';
import type { LocalServer } from '../server/local-server';
import type { ShiftRequestType } from '../src/common/hrm/shift-request-records';
import { choose, tapTwice } from './support/gestures';
import { expect, test } from './support/test';

const [AISHA, CALLUM, INES] = ['3107', '3108', '3105'];

const popup = (page: Page) => page.getByRole('alertdialog');
/**
 * With exact, upper and lower case count: 'OK' and 'Ok' are buttons of two different popups below.
 */
const answer = (page: Page, button: string) =>
  popup(page).getByRole('button', { name: button, exact: true }).tap();

const rowOf = (page: Page, text: string) =>
  page.locator('ion-item-sliding').filter({ hasText: text });

/** Opens the row with that text, and taps one of its actions. */
async function act(page: Page, text: string, action: string): Promise<void> {
  const row = rowOf(page, text);
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.getByLabel(action, { exact: true }).tap();
}

async function openRoster(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Roster', { exact: true }).tap();
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
}

async function openRequests(page: Page): Promise<void> {
  await openRoster(page);
  await page.getByRole('button', { name: 'Roster menu' }).tap();
  await page.locator('ion-popover').getByText('Shift Requests').tap();
}

/** What the service knows of somebody's request. */
function requestOf({ world }: LocalServer, requesterId: string, requestType: ShiftRequestType) {
  // The last match in the list wins. If there is none, the result is undefined despite the
  // assertion, and the test fails at the first property it reads.
  return world.hrm.shiftRequests.findLast(
    (request) => request.requesterId === requesterId && request.requestType === requestType,
  )!;
}

test('a waiter’s shift goes to a colleague', async ({ page, server, signIn }) => {
  const { shiftRequests, shifts } = server.world.hrm;
  const drop = requestOf(server, AISHA, 'CANNOT_WORK');
  // A copy of the drop request under another id and requester keeps its shiftId, so the colleague
  // offers to work the very shift that is being dropped.
  shiftRequests.push({ ...drop, id: '77900', requesterId: CALLUM, requestType: 'CAN_WORK' });
  await signIn();
  await openRequests(page);
  await act(page, 'Shift drop requested', 'View');
  const reassign = page.getByRole('button', { name: 'Approve Drop & Assign Selected' });
  await expect(reassign).toBeDisabled();
  await page.getByRole('radio', { name: 'Callum Reid' }).tap();

  // The choice outlives a failure.
  server.fail('POST hrm/shiftRequest/respond/*', 503, 'Down', 1);
  // Only the first call fails. The second tap comes without choosing the colleague again and would
  // find the button disabled had the choice been lost.
  await reassign.tap();
  await expect(popup(page)).toContainText('POST failed!');
  await answer(page, 'OK');
  await reassign.tap();
  await expect(page.locator('several-requests')).toBeHidden();
  await expect(page.getByText('Shift drop requested')).toBeHidden();
  expect(shifts.find(({ id }) => id === drop.shiftId)!.personId).toBe(CALLUM);

  await page.getByText('Closed Requests').tap();
  await expect(page.locator('request-row').filter({ hasText: 'Aisha Bello' })).toBeVisible();
});

test('a second quick tap on "Actions" does not refuse a waiter’s request', async ({
  page,
  signIn,
}) => {
  // Installed before the app starts, so that its timers run on Playwright's clock from the
  // beginning.
  await page.clock.install();
  await signIn();
  await openRequests(page);
  const row = rowOf(page, 'Ines Duarte');
  await tapTwice(page, row.getByRole('button', { name: 'Actions' }));
  // Approve must still be within reach after the double tap, and the popup must be the one that
  // asks for an action.
  await row.getByLabel('Approve', { exact: true }).tap();
  await expect(popup(page)).toContainText('Action');
});

test('somebody absent gets an open shift, though the absence cannot be removed', async ({
  page,
  server,
  signIn,
}) => {
  await signIn();
  await openRequests(page);
  await act(page, 'Ines Duarte', 'Approve');
  await choose(page, 'Action', 'Approve pickup & remove absence');
  // Set for the removal alone, so the approval itself goes through. The popup has to report both
  // results, and the request stays approved.
  server.fail('DELETE hrm/absences/absence/*', 503, 'Down', 1);
  await answer(page, 'OK');
  await expect(popup(page)).toContainText('Request Approved');
  await expect(popup(page)).toContainText('The absence could not be removed.');
  await answer(page, 'Ok');
  await expect(page.getByText('Ines Duarte')).toBeHidden();
  expect(requestOf(server, INES, 'CAN_WORK').status).toBe('APPROVED');
});

test('a manager gives an open shift to somebody who may work there', async ({
  page,
  server,
  signIn,
}) => {
  const { shifts } = server.world.hrm;
  const known = shifts.length;
  await signIn();
  await openRoster(page);
  await page.locator('summary').filter({ hasText: 'Front of House' }).tap();
  await page.locator('summary').filter({ hasText: 'Dining Room' }).tap();
  await act(page, '7:00 PM - 11:00 PM', 'Assign');
  const save = page.getByRole('button', { name: 'Save' });
  await choose(page, 'Employee', 'Ines Duarte');
  await expect(popup(page)).toContainText("to work in Openshift's Section!");
  await answer(page, 'OK');
  // Somebody who may not work in the section leaves nothing to save; Save is usable only after the
  // next choice.
  await expect(save).toBeDisabled();
  await choose(page, 'Employee', 'Callum Reid');

  // The answer is lost, but the roster has the shift.
  await page.route(
    '**/hrm/rosterEditor/shift/?*',
    async (route) => {
      // fetch lets the server carry out the request, and abort then shows the page a broken
      // connection. With times at 1, later calls pass untouched.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await save.tap();
  await expect(page.getByRole('button', { name: 'Roster menu' })).toBeVisible();
  await expect(popup(page)).toBeHidden();
  // Only shifts added since the count are compared, and the list must have exactly one entry, so a
  // shift saved twice would fail here.
  expect(shifts.slice(known)).toMatchObject([{ personId: CALLUM, shiftText: '19:00-CL' }]);
});
