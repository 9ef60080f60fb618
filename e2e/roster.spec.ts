import type { Locator } from '@playwright/test';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('a manager plans a new week, though the network fails at times, and publishes it', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const answer = (button: string) => popup.getByRole('button', { name: button }).tap();
  const title = page.locator('ion-title').locator('visible=true');
  const menu = async (entry: string) => {
    await page.getByRole('button', { name: 'Roster menu' }).tap();
    await page.locator('ion-popover').getByText(entry).tap();
  };
  const weekAfterNext = async () => {
    for (let step = 0; step < 2; step++) {
      await expect(page.locator('ion-loading')).toBeHidden();
      await page.getByRole('button', { name: 'Next week' }).tap();
    }
    await expect(page.locator('ion-loading')).toBeHidden();
  };
  const openGroup = (name: string) => page.locator('summary').filter({ hasText: name }).tap();
  const row = (text: string) => page.locator('ion-item-sliding').filter({ hasText: text });
  const { rosters, shifts, openShifts } = server.world.hrm;
  const known = { shifts: shifts.length, openShifts: openShifts.length };

  await signIn();
  await page.getByRole('button', { name: 'Menu' }).tap();
  await page.locator('ion-menu').getByText('Staff', { exact: true }).tap();
  await page.locator('ion-menu').getByText('Roster', { exact: true }).tap();
  server.fail('GET hrm/rosterEditor/roster/*', 503, 'Down', 1);
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  await expect(title).toHaveText('Quayside Restaurant');
  await expect(page.getByText('The roster could not be loaded')).toBeVisible();
  await page.getByRole('button', { name: 'Roster menu' }).tap();
  for (const entry of ['Publish All Shifts', 'Shift Requests']) {
    const counted = page.locator('ion-popover ion-item').filter({ hasText: entry });
    await expect(counted.locator('ion-badge')).toHaveText('?');
  }
  await page.locator('ion-popover ion-backdrop').tap();
  await page.getByRole('button', { name: 'Try Again' }).tap();
  await weekAfterNext();
  await page.getByRole('button', { name: 'Create Roster' }).tap();
  await expect(page.getByRole('button', { name: 'Create Roster' })).toBeHidden();

  // A night shift
  await menu('Add New Shift');
  await choose(page, 'Employee', 'Priya Nair');
  await page.getByLabel('Start Time').fill('22:00');
  await page.getByLabel('End Time').fill('02:00');
  await choose(page, 'Section', 'Dining Room');
  await page.getByRole('button', { name: 'Save' }).tap();
  await openGroup('Front of House');
  await openGroup('Dining Room');
  await expect(row('Priya Nair')).toContainText('10:00 PM - 2:00 AM');

  // An open shift, whose answer is lost
  await menu('Add New Shift');
  await choose(page, 'Section', 'Bar');
  await page.route(
    '**/hrm/rosterEditor/openShift',
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(popup).toContainText('The shift could not be added. Please try again.');
  await answer('OK');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(title).toHaveText('Quayside Restaurant');
  expect(openShifts.slice(known.openShifts)).toMatchObject([{ shiftText: '9:00-17:30' }]);

  // To somebody else
  server.fail('POST hrm/rosterEditor/shift/reassign', 503, 'Down', 1);
  for (const isDone of [false, true]) {
    await openGroup('Front of House');
    await openGroup('Dining Room');
    await row('Priya Nair').getByRole('button', { name: 'Actions' }).tap();
    await row('Priya Nair').getByLabel('Edit').tap();
    await choose(page, 'Employee', 'Callum Reid');
    await page.locator('shift-form').getByRole('button', { name: 'Save' }).tap();
    await page.getByText('Save (Unpublished)').tap();
    if (!isDone) {
      await expect(popup).toContainText('POST(update) failed!');
      await answer('OK');
    }
    // The roster opens on today.
    await weekAfterNext();
  }
  expect(shifts.slice(known.shifts)).toMatchObject([{ personId: '3108', shiftText: '22:00-2:00' }]);

  await menu('Publish All Shifts');
  await expect(row('Callum Reid')).toContainText('10:00 PM - 2:00 AM');
  await page.getByRole('button', { name: 'Publish', exact: true }).tap();
  await expect(popup).toContainText('(Owen Pugh');
  await answer('Publish');
  await expect(page.getByText('No unpublished shifts on this Roster.')).toBeVisible();
  expect(rosters.at(-1)!.publishTime).not.toBeNull();

  await page.goBack();
  await expect(page.getByRole('button', { name: 'Roster menu' })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(title).toHaveText('Scheduling');
});

test('the second tap of a double one does nothing in the editor of a shift', async ({
  page,
  server,
  signIn,
}) => {
  const row = page.locator('ion-item-sliding').filter({ hasText: 'Priya Nair' });
  const form = page.locator('shift-form');
  const summary = form.locator('.summary');
  const employee = form.locator('ion-select').first();
  const untilClosing = form.getByText('Until Closing');
  const save = form.getByRole('button', { name: 'Save' });
  const saveQuestion = page.getByText('Save (Unpublished)');
  const choices = page.getByRole('radio');
  const tapTwice = async (it: Locator, between: () => Promise<void>) => {
    await expect(page.locator('body > .double-tap-guard')).toHaveCount(0);
    const { x, y, width, height } = (await it.boundingBox())!;
    await page.touchscreen.tap(x + width / 2, y + height / 2);
    await between();
    await page.waitForTimeout(200); // takes taps by now
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  };
  await signIn();
  await page.evaluate(() => void (location.hash = '/tab/selectSchedulingOutlet/'));
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  for (const group of ['Front of House', 'Dining Room']) {
    await page.locator('summary').filter({ hasText: group }).tap();
  }
  await row.evaluate((it: HTMLIonItemSlidingElement) => it.open('end'));
  await row.getByLabel('Edit').tap();
  await expect(summary).toContainText('Priya Nair');
  // Long enough for a slow machine's second tap.
  await page.addStyleTag({ content: '.double-tap-guard { animation-duration: 2s !important; }' });

  await employee.tap({ trial: true }); // it takes taps once its list is there
  await tapTwice(employee, () => expect(choices.first()).toBeVisible());
  // An employee's name lies over the button.
  await tapTwice(untilClosing, () => expect(choices).toHaveCount(0));
  await expect(summary).not.toContainText('Priya Nair');
  await tapTwice(save, () => expect(saveQuestion).toBeVisible());
  await saveQuestion.tap();
  await expect(form).toHaveCount(0);
  const changes = server.requests('PUT hrm/rosterEditor/shift/*').map(({ query }) => query);
  expect(changes).toMatchObject([{ shiftText: expect.stringMatching(/^[\d:]+-[\d:]+$/) }]);
});

test('a week fits a phone with large text, beside the name and year of another month', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 360, height: 740 });
  await signIn();
  await page.evaluate(() => (document.documentElement.style.fontSize = '130%'));
  await page.evaluate(() => (location.hash = '/tab/selectSchedulingOutlet/'));
  await page.locator('scheduling-outlets').getByText('Quayside Restaurant').tap();
  // The present month shows no year, and from the 31st of October, September leads back to October.
  const isSeptemberNear = [8, 9].includes(new Date().getMonth());
  await choose(page, 'Month', isSeptemberNear ? 'December' : 'September');
  await expect(page.locator('.month')).toContainText(/\d{4}/);
  await expect(page.getByRole('button', { name: 'Next week' })).toBeInViewport({ ratio: 1 });
});
