/*
 * Plays a manager's confirmation of last night's working times, from the start form to the stored
 * shifts. Requests are made to succeed on the server while their answers get lost, so that each
 * retry meets data that has already changed. The second test covers the way back from unsaved
 * changes, by the button on the page and by that of the phone. Both go through the same start form
 * with yesterday's date.
 */
import type { Page } from '@playwright/test';
import dayjs from 'dayjs';
import { answer, choose } from './support/gestures';
import { expect, test } from './support/test';

const yesterday = () => dayjs().subtract(1, 'day').format('YYYY-MM-DD');

/**
 * Expects the start form on screen and leaves with the night requested, without waiting for its
 * shifts to appear.
 */
async function openLastNight(page: Page): Promise<void> {
  await page.getByLabel('Date').fill(yesterday());
  await page.getByRole('textbox', { name: 'Time' }).fill('23:05');
  await choose(page, 'Type', 'Full');
  await page.getByRole('button', { name: 'Submit' }).tap();
}

test('a manager confirms what was worked last night, though the network fails at times', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const ok = () => popup.getByRole('button', { name: 'Ok' }).tap();
  const save = page.getByRole('button', { name: 'Save' });
  const person = (name: string) => page.locator('section').filter({ hasText: name });
  const times = (name: string) => person(name).getByRole('textbox', { name: 'Times' });
  const { shifts } = server.world.hrm;
  // Counted before anything is added, so that the slice at the end holds only the shifts this test
  // has created.
  const known = shifts.length;
  // The server handles the request before the connection is cut, so its data changes while the
  // page sees an error. The route works once, and the retry gets its answer.
  const loseAnswer = (path: RegExp) =>
    page.route(
      path,
      async (route) => {
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );

  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('End of Night').tap();
  await page.getByRole('button', { name: 'Submit' }).tap();
  await expect(popup).toContainText('All fields are required');
  await popup.getByRole('button', { name: 'OK' }).tap();
  await openLastNight(page);

  // The clock does not know when Aisha and Dylan left.
  await save.tap();
  await expect(popup).toContainText('You must edit the times for Aisha Bello');
  await ok();

  await person('Dylan Price').getByRole('button', { name: 'Compare times' }).tap();
  await person('Dylan Price').getByText('Scheduled').last().tap();

  // Typed and saved at once, without an answer
  await times('Aisha Bello').fill('17-23.30');
  await loseAnswer(/endOfNight\/\d+$/);
  await save.tap();
  await expect(popup).toContainText('Error occurred. Please try again.');
  await ok();
  await expect(times('Aisha Bello')).toHaveValue('5:00 PM - 11:30 PM');

  // Somebody who was not rostered, also without an answer
  await page.getByRole('button', { name: 'Add a missing shift' }).tap();
  const card = page.locator('missing-shift-card');
  await choose(page, 'Employee', 'Colin Marsh');
  await card.getByLabel('Times').fill('18-22');
  await choose(page, 'Sections', 'Bar');
  // With the card still open, saving must stop and warn, or the typed shift would be lost. Back
  // returns to the card with its entries intact.
  await save.tap();
  await expect(popup).toContainText('The missing shift has not been added yet.');
  await popup.getByRole('button', { name: 'Back' }).tap();
  await loseAnswer(/createMissing/);
  await card.getByRole('button', { name: 'Add Shift' }).tap();
  await expect(popup).toContainText('Error adding shift.');
  await ok();
  // The lost answer hid a shift that the server had already been asked to create, and the double
  // click asks again in haste. Still only one may exist in the end.
  await card.getByRole('button', { name: 'Add Shift' }).dblclick();
  await expect(card).toBeHidden();
  await expect(times('Colin Marsh')).toHaveValue('6:00 PM - 10:00 PM');

  await save.tap();
  await expect(popup).toContainText('saved successfully');
  await ok();
  await expect(page.getByRole('button', { name: 'Submit' })).toBeVisible();
  const aishas = shifts.find((one) => one.personId === '3107' && one.shiftDate === yesterday())!;
  expect(aishas.confirmed).toMatchObject({ handUsed: true, breaks: 30 });
  // The array match demands exactly one new shift. An empty object matches any object but not
  // null, so the shift must be confirmed as well.
  expect(shifts.slice(known)).toMatchObject([{ shiftText: '18:00-22:00', confirmed: {} }]);
});

test('the phone’s back button leads to the start form, also for who has gone on before', async ({
  page,
  openApp,
  signIn,
}) => {
  const device = 'android';
  await signIn('manager@harbour.test', { device });
  await openApp({ device, at: '/tab/eon-add' });
  await openLastNight(page);
  await page.getByRole('button', { name: 'Shift menu' }).first().tap();
  // Makes a change that is not saved; the question on leaving depends on it.
  await page.locator('ion-popover').getByText('Sick').tap();
  await page.getByRole('button', { name: 'Back', exact: true }).tap();
  // Cancel stays on the night and keeps the change, so the phone's button has to raise the same
  // question again.
  await answer(page, 'not saved yet', 'Cancel');
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'not saved yet', 'Discard');
  await expect(page.getByRole('button', { name: 'Submit' })).toBeVisible();
});
