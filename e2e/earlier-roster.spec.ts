/*
 * Takes one shift in the earlier calendar through deletion of its namesake, a new start time and a
 * new owner, then checks what the calendar keeps when the outlet changes. The steps build on each
 * other, so their order matters. Results are read from the server's own records once the calendar
 * shows its marked day again.
 */
import dayjs from 'dayjs';
import { HARBOUR } from '../server/sample/corporates';
import { choose } from './support/gestures';
import { expect, test } from './support/test';

test('the earlier calendar gives shifts to others and deletes the right ones', async ({
  page,
  server,
  signIn,
}) => {
  const { shifts, openShifts } = server.world.hrm;
  const today = dayjs().format('YYYY-MM-DD');
  // These are the live records, not copies, so the expectations below see each change without a
  // new lookup.
  const priyas = shifts.find((one) => one.personId === '3102' && one.shiftDate === today)!;
  const twin = openShifts.find(({ id }) => id === priyas.id)!;
  const calendar = page.locator('schedule-calendar');
  // The marked day tells that the calendar is back on screen; a week without the chosen day has
  // none.
  const marked = calendar.locator('.circular-button');

  await signIn();
  await page.goto('/#/tab/calendar');
  await calendar.getByRole('button', { name: dayjs().format('dddd D MMMM') }).tap();
  await expect(marked).toHaveCount(1);

  // The open shift has the id of Priya's.
  await calendar.locator(`ion-list`).first().locator('ion-item[button]').first().tap();
  await expect(page).toHaveURL(new RegExp(`viewOpenShift/${twin.id}$`));
  await page.getByRole('button', { name: 'Delete' }).tap();
  await expect(marked).toBeVisible();
  // Both shifts share one id, so deleting by id alone could hit the wrong one. The open shift must
  // be deleted and Priya's left untouched.
  expect([twin.deletedTime === null, priyas.deletedTime]).toEqual([false, null]);

  await calendar.getByText('Priya Nair').tap();
  await page.getByLabel('Starts').fill('10:05');
  await page.getByRole('button', { name: 'Save' }).tap();
  await expect(marked).toBeVisible();
  // Only the start was filled in: the end at 19:00, the person and the job have to survive the
  // save.
  expect(priyas).toMatchObject({ shiftText: '10:05-19:00', personId: '3102' });
  expect(priyas.jobId).not.toBeNull();

  await expect(calendar).toContainText('10:05 AM to 7:00 PM');
  await calendar.getByText('Priya Nair').tap();
  await page.getByRole('button', { name: 'Reassign Shift' }).tap();
  await choose(page, 'Reassign To:', 'Aisha Bello');
  await page.getByRole('button', { name: 'OK' }).tap();
  await expect(marked).toBeVisible();
  expect(priyas).toMatchObject({ shiftText: '10:05-19:00', personId: '3107' });

  await calendar.getByRole('button', { name: 'Next week' }).tap();
  await expect(marked).toHaveCount(0);

  // What was kept of the calendar belongs to another outlet by now.
  await page.goto('/#/tab/staff-outlets');
  await page.getByRole('button', { name: 'Lighthouse Café' }).tap();
  await page.waitForURL(/staffList/);
  // The wait begins before the navigation, or the request could pass unseen. Its address must name
  // the newly chosen outlet, which shows that the kept calendar was not used.
  const asked = page.waitForRequest((request) =>
    request.url().includes(`rosterEditor/roster/${HARBOUR.lighthouse}`),
  );
  await page.goto('/#/tab/calendar');
  await asked;

  await page.goto(`/#/tab/viewShift/${priyas.id}`);
  // A reload clears what the app holds in memory, so the shift has to open from its address alone.
  await page.reload();
  await page.getByRole('button', { name: 'Open Schedule' }).tap();
  await expect(calendar.getByText('Front of House')).toBeVisible();
});
