/*
 * Walks through the portal that people without a role get: messages, the inbox, the calendar, and
 * the shift chosen there, which other pages then show. The server's shifts and rosters are changed
 * before the sign-in, so that the expected times are known whatever the date of the run. The
 * second test opens the portal's addresses one by one and sorts them into those with a page, those
 * refused with a popup, and those that show nothing.
 */
import dayjs from 'dayjs';
import { answer, popup } from './support/gestures';
import { expect, test } from './support/test';

test('people without a role find their messages and shifts in the staff portal', async ({
  page,
  server,
  signIn,
}) => {
  const title = page.locator('ion-title');
  const link = (name: string) => page.getByRole('link', { name, exact: true });
  const chosen = page.locator('schedule-day shift-row');
  const { shifts, rosters } = server.world.hrm;
  // Fills in a publish time only where there is none, so rosters already published keep theirs.
  for (const roster of rosters) roster.publishTime ??= Date.now();
  const today = dayjs().format('YYYY-MM-DD');
  const ofPriya = shifts.filter(({ personId }) => personId === '3102');
  const todays = ofPriya.find(({ shiftDate }) => shiftDate === today)!;
  // Dates as YYYY-MM-DD sort like text, so a plain comparison finds later days. at(-1) takes the
  // last in list order. The test needs a shift today and one after it.
  const later = ofPriya.filter(({ shiftDate }) => shiftDate > today).at(-1)!;
  // These texts come back on the page in another form: '13:00-18:10' reads 1:00 PM - 6:10 PM.
  [todays.shiftText, later.shiftText] = ['9:00-12:05', '13:00-18:10'];

  // Priya chooses a PIN.
  await signIn('staff@harbour.test', { device: 'android' });
  await expect(title).toHaveText('Home');
  // The text sent here is not the one awaited after Open, so the page has to show the stored
  // message and not the words of the push.
  const message = { velmicMessageId: '31021', title: 'Fridge 2', text: 'Too warm' };
  await page.evaluate((sent) => simulatedPhone.push.send(sent), message);
  await popup(page).getByRole('button', { name: 'Open' }).tap();
  await expect(page.getByText('The engineer is on the way.')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(title).toHaveText('Home');
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await answer(page, 'leave application?', 'Cancel');

  await link('Profile').tap();
  await answer(page, 'no longer available', 'OK');
  await expect(title).toHaveText('Home');

  await link('Inbox').tap();
  await expect(page.locator('view-message')).toContainText('Choose a message');
  for (const [subject, content] of [
    ['Fridge 2', 'The engineer is on the way.'],
    ['Stock count', 'We count after closing.'],
  ]) {
    await page.locator('message-list ion-item').filter({ hasText: subject }).tap();
    await expect(page.locator('view-message outside-markup')).toContainText(content);
  }
  const unread = () =>
    server.world.messages.filter((one) => one.personId === '3102' && !one.messageRead).length;
  // Counted at the server and polled, because a message may be marked as read a little after its
  // text appears.
  await expect.poll(unread).toBe(0);

  await link('Inventory').tap();
  await link('My Courses').tap();
  await expect(page.getByText('No shift is chosen')).toBeVisible();
  await link('Calendar').tap();
  await page.getByRole('button', { name: '9:00 AM - 12:05 PM' }).tap();
  await link('Inventory').tap();
  await link('My Courses').tap();
  await expect(chosen).toContainText('9:00 AM - 12:05 PM');

  await link('Inventory').tap();
  await link('Calendar').tap();
  const day = dayjs(later.shiftDate);
  // One tap at most, so the later shift has to lie in this month or the next. On 30 April, a shift
  // on 2 May needs the tap.
  if (!day.isSame(today, 'month')) await page.getByRole('button', { name: 'Next month' }).tap();
  // month() counts from 0, the attribute from 1: for 2 May it is 4, and data-month is 5. Naming
  // the month keeps days of a neighbouring month with the same number from matching.
  const dayButton = page.locator(`[data-day="${day.date()}"][data-month="${day.month() + 1}"]`);
  await expect(page.locator('ion-datetime')).toHaveClass(/datetime-ready/);
  // The month has come to rest.
  const month = page.getByRole('button', { name: 'Show year picker' });
  await expect(month).toHaveText(day.format('MMMM YYYY'));
  await expect(dayButton).toHaveAttribute('style', /accent/);
  // Where a tap has to be tried again, the browser scrolls to the month before.
  await month.tap({ trial: true });
  await dayButton.tap();
  await page.getByRole('button', { name: '1:00 PM - 6:10 PM' }).tap();
  await page.evaluate(() => simulatedPhone.app.pressBack());
  await link('My Courses').tap();
  await expect(chosen).toContainText('1:00 PM - 6:10 PM');
  await link('Swap This Shift').tap();
  await expect(page.getByText('Sample data')).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).tap();
  await expect(chosen).toBeVisible();

  // The chosen shift has survived the back button and the visit to the swap page, but it does not
  // survive a reload.
  await page.reload();
  await expect(page.getByText('No shift is chosen')).toBeVisible();
  await link('Menu').tap();
  await expect(page.locator('main-frame')).toBeVisible();
});

test('every address of the staff portal shows its page, is refused, or shows none', async ({
  page,
  signIn,
}) => {
  const title = page.locator('staff-portal ion-title');
  await signIn('staff@harbour.test');
  const pages: Record<string, string> = {
    courses: 'Menu',
    training: 'Training',
    schedule: 'Schedule',
    calendar: 'Schedule',
    weekView: 'Week View',
    'schedule-day': 'Schedule',
    'schedule-swap': 'Swap Shifts',
    'schedule-release': 'Schedule',
    dashboard: 'Dashboard',
    'masterDetail/messages': 'Messages',
    staffhome: 'Home',
  };
  for (const [address, name] of Object.entries(pages)) {
    await page.goto(`/#/staffportal/${address}`);
    await expect(title).toHaveText(name);
    // The title alone could stand over an empty page, so some content is demanded too.
    await expect(page.locator('staff-portal ion-content')).not.toHaveCount(0);
  }
  for (const address of ['profile', 'banking', 'emergency', 'requests/3102', 'vacation']) {
    await page.goto(`/#/staffportal/${address}`);
    await answer(page, 'no longer available', 'OK');
    // Each refusal ends at the home, so the next address is opened from there.
    await expect(page).toHaveURL(/staffhome$/);
  }
  for (const address of ['messages', 'messages/31021', 'masterDetail']) {
    await page.goto(`/#/staffportal/${address}`);
    // Neither a page nor a popup may appear, while the links stay usable as the way out.
    await expect(page.locator('staff-portal ion-content')).toHaveCount(0);
    await expect(page.getByRole('link', { name: 'Home' })).toBeVisible();
    await expect(popup(page)).toBeHidden();
  }
});
