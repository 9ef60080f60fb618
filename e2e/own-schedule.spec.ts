import dayjs from 'dayjs';
import type { Locator, Page } from '@playwright/test';
import { PRAIRIE } from '../server/sample/corporates';
import { weekStart } from '../server/sample/hrm/weeks';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

const PRIYA = '3102';
const EMMA = '4103';

const popup = (page: Page) => page.getByRole('alertdialog');
const answer = (page: Page, button: string) =>
  popup(page).getByRole('button', { name: button, exact: true }).tap();

/** Opens the actions of a row, and taps one. */
async function act(row: Locator, action: string): Promise<void> {
  await row.getByRole('button', { name: 'Actions' }).tap();
  await row.getByLabel(action, { exact: true }).tap();
}

async function openSchedule(page: Page, entry = 'My Roster'): Promise<void> {
  // Who has just chosen a PIN, and has no role, is in the staff portal.
  await page.goto('/#/tab/home');
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText(entry, { exact: true }).tap();
  await expect(page.getByText('My current shifts')).toBeVisible();
}

test('a waiter asks to drop a shift, and for an open one with the same id', async ({
  page,
  server,
  signIn,
}) => {
  const { shifts, shiftRequests } = server.world.hrm;
  const today = dayjs().format('YYYY-MM-DD');
  const { id } = shifts.find((one) => one.personId === PRIYA && one.shiftDate === today)!;
  const asked = () =>
    shiftRequests
      .filter((request) => request.requesterId === PRIYA && request.shiftId === id)
      .map(({ shiftType, status, requesterNote }) => [shiftType, status, requesterNote]);
  await signIn('staff@harbour.test');
  await openSchedule(page);
  const own = page.locator('ion-item-sliding').filter({
    has: page.getByText(dayjs().format('dddd')),
    hasText: '11:00 AM - 7:00 PM',
  });
  await expect(own).not.toContainText('Pending');

  // The note outlives a failure.
  server.fail('POST hrm/shiftRequest/person/*', 503, 'Down', 1);
  await act(own, 'Ask to drop this shift');
  await popup(page).getByLabel('Note').fill('Dentist');
  await answer(page, 'Cannot Work');
  await expect(popup(page)).toContainText('POST failed!');
  await answer(page, 'OK');
  await expect(popup(page).getByLabel('Note')).toHaveValue('Dentist');
  await answer(page, 'Cannot Work');
  await expect(popup(page)).toContainText('Request Sent');
  await answer(page, 'OK');
  await expect(own).toContainText('Drop Pending');

  // Of two requests about the same id, the one that was meant is withdrawn.
  await page.getByRole('button', { name: 'My requests' }).tap();
  await page.getByText('Shift Assignment Requests').tap();
  const openShift = page.locator('ion-item-sliding').filter({ hasText: '7:00 PM - CL' });
  await expect(openShift).toContainText('Pending');
  await act(openShift, 'Cancel request');
  await answer(page, 'Cancel Request');
  await expect(openShift).not.toContainText('Pending');
  expect(asked()).toEqual([
    ['OPEN_SHIFT', 'CANCELLED', null],
    ['SHIFT', 'PENDING', 'Dentist'],
  ]);

  await page.getByRole('button', { name: 'Back' }).tap();
  await page.getByText('shifts available').tap();
  await act(openShift, 'Ask for this shift');
  await answer(page, 'Next');
  await expect(popup(page)).toContainText('Request Sent');
  await answer(page, 'OK');
  await expect(openShift).toContainText('Request Pending');
  expect(asked().at(-1)).toEqual(['OPEN_SHIFT', 'PENDING', null]);
});

test('an absence is asked for once, though the first answer gets lost', async ({
  page,
  server,
  signIn,
}) => {
  const { absenceRequests } = server.world.hrm;
  const known = absenceRequests.length;
  const day = dayjs().add(30, 'day').format('YYYY-MM-DD');
  await signIn('staff@harbour.test');
  await openSchedule(page);
  await page.getByRole('button', { name: 'My requests' }).tap();
  await page.getByRole('button', { name: 'Ask for an absence' }).tap();
  const create = page.getByRole('button', { name: 'Create' });
  await choose(page, 'Absence Type', 'Unpaid Leave');
  await page.getByLabel('Start Date').fill(day);
  await page.getByLabel('End Date').fill(dayjs(day).subtract(1, 'day').format('YYYY-MM-DD'));
  await expect(page.getByText('End date must be on or after start date.')).toBeVisible();
  await expect(create).toBeDisabled();
  await page.getByLabel('End Date').fill(day);
  await page.getByLabel('Message').fill('Moving house');
  // Beside its button, the lower bar opens nothing.
  const bar = (await page.getByRole('navigation').boundingBox())!;
  await page.touchscreen.tap(bar.x + bar.width / 4, bar.y + bar.height / 2);

  await page.route(
    '**/hrm/absences/personRequests/*',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await create.tap();
  await expect(popup(page)).toContainText('Failed to save absence request!');
  await answer(page, 'OK');
  await create.tap();
  await page.getByText('Absences').tap();
  const row = page.locator('absence-row').filter({ hasText: 'Unpaid Leave' }).first();
  await expect(row).toContainText('Pending');
  expect(absenceRequests.slice(known)).toMatchObject([{ startDate: day, reason: 'Moving house' }]);

  await act(row, 'Cancel request');
  await answer(page, 'Cancel Request');
  await expect(row).toBeHidden();
  expect(absenceRequests.at(-1)!.cancelledByEmployee).toBe(true);

  // The list waits for what a left form has sent.
  await page.getByRole('button', { name: 'Ask for an absence' }).tap();
  await choose(page, 'Absence Type', 'Unpaid Leave');
  await page.getByLabel('Start Date').fill(day);
  await page.getByLabel('End Date').fill(day);
  server.delay('POST hrm/absences/personRequests/*', 1500);
  await create.tap();
  await page.goBack();
  await page.getByText('Absences').tap();
  await expect(row).toContainText('Pending');
});

test('the second corporate’s week begins on Sunday', async ({ page, server, signIn }) => {
  const { people } = server.world;
  const { account } = people.find(({ id }) => id === PRIYA)!;
  people.find(({ id }) => id === EMMA)!.account = { ...account!, email: 'emma@prairie.test' };
  await signIn('emma@prairie.test');
  await openSchedule(page, 'My Schedule');
  const start = dayjs(weekStart({ corporateId: PRAIRIE.headOffice }, dayjs()));
  expect(start.day()).toBe(0);
  const [from, to] = [start, start.add(6, 'day')].map((day) => day.format('MM/DD/YYYY'));
  await expect(page.getByRole('heading', { name: `${from} - ${to}` })).toBeVisible();
  await expect(page.locator('shift-row').filter({ hasText: 'Drop Pending' })).toContainText(
    dayjs().format('dddd'),
  );
  await page.getByRole('button', { name: 'Next week' }).tap();
  await expect(page.getByText('No shifts scheduled for this Roster Week.')).toBeVisible();
});
