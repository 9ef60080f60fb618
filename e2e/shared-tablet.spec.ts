/*
 * Plays a tablet that many staff share under one login and checks that nothing one person opened,
 * chose or left unanswered passes to the next. A test signs in as the tablet, has somebody enter
 * the PIN 1234, then forces a hand-over: by the back button, a reload, a logout, or a pause and
 * resume of the simulated phone. The page must then show the home with its tiles again. The local
 * server's request log and its changeable world tell under whose login calls went out and what was
 * really stored.
 */
import dayjs from 'dayjs';
import type { Page } from '@playwright/test';
import { choose, typePin } from './support/gestures';
import { expect, test } from './support/test';

test.use({ viewport: { width: 1024, height: 768 } });

/**
 * Ids are strings because they go into addresses and are compared with personId. TABLET is the
 * tablet's own person, to whom the absence at the end of the first test must belong.
 */
const [YUSUF, SOFIA, TABLET] = ['3302', '3311', '3390'];
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const atTheClock = (page: Page) => page.getByRole('heading', { name: 'Sofia Marin' });

/**
 * The first check is the address, so a call also proves that the app asked for this person's PIN
 * instead of opening the clock. It returns only once the clock's heading is visible, so that the
 * next step starts there.
 */
async function showPin(page: Page): Promise<void> {
  await expect(page).toHaveURL(new RegExp(`/pinEntry/${SOFIA}$`));
  await typePin(page, '1234');
  await button(page, 'Continue').tap();
  await expect(atTheClock(page)).toBeVisible();
}

async function come(page: Page): Promise<void> {
  await button(page, 'Sofia Marin').tap();
  await showPin(page);
}

/** As typed into the browser's own field. */
function enterAddress(page: Page, address: string): Promise<void> {
  // Changing only the hash leaves the document loaded, so whatever the app still remembers of the
  // last person stays in memory and could show.
  return page.evaluate((to) => void (location.hash = to), address);
}

test('nobody at the shared tablet goes on as the person before', async ({
  page,
  server,
  signIn,
}) => {
  const { clocking, hrm } = server.world;
  const reads = () => server.requests('GET hrm/clocking/companyClockStatus/today/*').length;
  /** The way leads by the lock screen, which reads the staff, to the home where each of them has a tile. */
  const handsBack = async (way: () => Promise<unknown>) => {
    // Counted before the way is taken: a count made afterwards might already include the new read,
    // and the poll would then wait for one more that never comes.
    const before = reads();
    await way();
    await expect.poll(reads).toBeGreaterThan(before);
    await expect(button(page, 'Rosa Lindgren')).toBeVisible();
    // The newest read of the navigation has to carry the tablet's token. One sent with the last
    // person's token would mean that the home still belongs to them.
    const [latest] = server.requests('GET permission/personNavigation').slice(-1);
    expect(latest.headers['velmic-login-token']).toBe('Bakery Tablet');
  };
  await signIn('kiosk@harbour.test', { device: 'android' });
  await expect(button(page, 'Rosa Lindgren')).toBeVisible();

  // Nobody is there whom a manager could free from the roster.
  await handsBack(() => enterAddress(page, '/pinEntryOverride/'));
  // An address with somebody's id leads to the PIN of that very person, so going on from YUSUF to
  // SOFIA has to ask again.
  await enterAddress(page, `/clockIn/${YUSUF}`);
  await expect(page).toHaveURL(new RegExp(`/pinEntry/${YUSUF}$`));
  await enterAddress(page, `/clockIn/${SOFIA}`);
  await showPin(page);
  // Only the clock screen itself knows whether the roster allows it.
  await enterAddress(page, `/clockInConfirmation/${SOFIA}`);
  await expect(page).toHaveURL(new RegExp(`/clockIn/${SOFIA}$`));
  await button(page, 'Clock In').tap();
  await choose(page, 'Work Section', 'Pastry');
  await button(page, 'Confirm').tap();
  await handsBack(() => button(page, 'No').tap());

  await test.step('the browser’s back button, after the clock-in and at the clock', async () => {
    // The clock-in is done and the home is showing, yet the browser's history still holds the
    // screens before it. Going back into them must end at the home, as it must from the clock two
    // lines further on.
    await handsBack(() => page.goBack());
    await come(page);
    await handsBack(() => page.goBack());
  });
  await test.step('the phone’s back button, at a clock screen of long ago', async () => {
    // Jumps three entries at once to an old clock screen. showPin then demands that the PIN is
    // asked for again, although it was given when that entry was made.
    await page.evaluate(() => history.go(-3));
    await showPin(page);
    await handsBack(() => page.evaluate(() => simulatedPhone.app.pressBack()));
  });
  await test.step('a reload', async () => {
    await come(page);
    await page.reload();
    await expect(page.getByPlaceholder('Enter PIN')).toBeVisible();
    await handsBack(() => button(page, 'Back').tap());
  });
  await test.step('a look at another app, from the person’s own home', async () => {
    await come(page);
    await button(page, 'Dashboard').tap();
    await expect(button(page, 'Lock Screen')).toBeVisible();
    // A resume without a pause before it is enough to end the person's turn.
    await handsBack(() => page.evaluate(() => simulatedPhone.app.resume()));
  });
  await test.step('a link that comes with the return', async () => {
    await come(page);
    await page.evaluate(() => {
      // The link arrives between pause and resume, so the app has to do two things at once: let go
      // of SOFIA and still open the absence form, which the lines below fill in.
      simulatedPhone.app.pause();
      simulatedPhone.app.openLink('duduzozivoderevode://#/tab/addAbsence');
      simulatedPhone.app.resume();
    });
  });

  // One day, used as start and end, far enough ahead to cross a month: 1 March gives 10 April.
  const day = dayjs().add(40, 'day').format('YYYY-MM-DD');
  await choose(page, 'Absence Type', 'Holiday');
  await page.getByLabel('Start Date').fill(day);
  await page.getByLabel('End Date').fill(day);
  await page.getByLabel('Message').tap();
  await button(page, 'Create').tap();
  await expect
    .poll(() => hrm.absenceRequests.at(-1))
    .toMatchObject({ personId: TABLET, startDate: day });
  const [sent] = server.requests('POST hrm/absences/personRequests/*');
  expect(sent.headers['velmic-login-token']).toBe('Bakery Tablet');
  // One event for the whole test: none of the ways back through the history has sent the clock-in
  // a second time.
  expect(clocking.events.filter(({ personId }) => personId === SOFIA)).toHaveLength(1);
});

test('the outlet that somebody chooses, and the notices that they close, are theirs alone', async ({
  page,
  server,
  signIn,
}) => {
  const tablet = server.world.people.find(({ id }) => id === TABLET)!;
  // Done before the sign-in, so that the tablet's person has a second outlet from the start and
  // the menu has something to choose.
  tablet.outletIds = [...tablet.outletIds, server.world.people[0].employee.companyId];
  const recall = page.getByText('Recall: smoked mackerel');
  const menu = page.locator('ion-menu');
  const outlet = menu.locator('.select-text');
  const work = async () => {
    await come(page);
    await button(page, 'Dashboard').tap();
    await expect(button(page, 'Lock Screen')).toBeVisible();
  };
  const chooseOutlet = async () => {
    await page.locator('menu-button').tap();
    await choose(page, 'Outlet', 'Quayside Restaurant', menu);
    await expect(outlet).toHaveText('Quayside Restaurant');
  };
  const expectBakery = async () => {
    await expect(button(page, 'Rosa Lindgren')).toBeVisible();
    await page.locator('menu-button').tap();
    await expect(outlet).toContainText('Mill Lane Bakery');
    // It does not close while it opens.
    const close = () => menu.evaluate((element) => (element as HTMLIonMenuElement).close());
    // close gives false when the menu did not close, so the poll calls it again until a call
    // succeeds. An open menu would be in the way of the next tap on a tile.
    await expect.poll(close).toBe(true);
  };
  await signIn('kiosk@harbour.test', { device: 'android' });

  await work();
  await page.getByRole('button', { name: 'Close Recall' }).tap();
  await expect(recall).toBeHidden();
  await chooseOutlet();
  await menu.getByText('Logout').tap();
  await expectBakery();
  await expect(recall).toBeVisible();

  await work();
  // This notice proves that the list has loaded; without it the next check would pass on an empty
  // page. The recall is hidden for the person who closed it, although the tablet has just shown
  // it.
  await expect(page.getByText('New allergen chart')).toBeVisible();
  await expect(recall).toBeHidden();
  await chooseOutlet();
  await page.reload();
  await expectBakery();
});

test('a question that somebody leaves open goes with them, and sends nothing', async ({
  page,
  server,
  signIn,
}) => {
  const popup = page.getByRole('alertdialog');
  const row = (text: string | RegExp) => page.locator('ion-item-sliding').filter({ hasText: text });
  const act = async (text: string | RegExp, action: string) => {
    // A text can fit several rows, as /AM|PM/ fits every shift with a time, so the first is taken
    // both times.
    await row(text).first().getByRole('button', { name: 'Actions' }).tap();
    await row(text).first().getByLabel(action).tap();
  };
  const putDown = async () => {
    await page.evaluate(() => {
      simulatedPhone.app.pause();
      simulatedPhone.app.resume();
    });
    await expect(button(page, 'Rosa Lindgren')).toBeVisible();
  };
  const leave = async (question: string) => {
    // The question must be seen open first, or the check that it is hidden afterwards would prove
    // nothing.
    await expect(popup).toContainText(question);
    await putDown();
    await expect(popup).toBeHidden();
    await expect(page).toHaveURL(/home$/);
  };
  const come = async (name: string) => {
    await button(page, name).tap();
    await expect(page.getByPlaceholder('Enter PIN')).toBeVisible();
    await typePin(page, '1234');
    await button(page, 'Continue').tap();
    await expect(page.getByRole('heading', { name })).toBeVisible();
  };
  const comeToWork = async (name: string, address: string) => {
    await come(name);
    await button(page, 'Dashboard').tap();
    await expect(button(page, 'Lock Screen')).toBeVisible();
    await enterAddress(page, address);
  };
  await signIn('kiosk@harbour.test', { device: 'android' });

  await comeToWork('Rosa Lindgren', '/tab/employeeSchedule/');
  await act(/AM|PM/, 'Ask to drop this shift');
  await popup.getByLabel('Note').fill('Dentist');
  await leave('Drop Shift Request');

  await comeToWork('Hannah Boyle', '/tab/orders');
  await act('Greengrocers', 'Delete');
  await leave('Remove Order');

  // A manager has confirmed it, but nobody the amount.
  await come('Alice Tran');
  await button(page, 'Clock Out').tap();
  await page.getByLabel('Total Take Home Tips').fill('5');
  await button(page, 'Declare Tips').tap();
  await button(page, 'Manager Signoff').tap();
  await page.getByLabel('Manager').selectOption('Hannah Boyle');
  await typePin(page, '1234');
  await button(page, 'Continue').tap();
  await leave('Please confirm the declared tips');

  // It would have come with the next one's requests.
  await comeToWork('Hannah Boyle', '/tab/orders');
  // The row is still there for the manager who had been asked about removing it. The empty lists
  // below are read only now, after a further person's requests have gone out.
  await expect(row('Greengrocers')).toBeVisible();
  expect(server.requests('POST hrm/shiftRequest/*')).toEqual([]);
  expect(server.requests('DELETE *')).toEqual([]);
  expect(server.world.clocking.tipDeclarations).toEqual([]);

  // Nor does the next one hear what the service makes of it later.
  server.delay('DELETE *', 5000);
  // Together with the delay, the refusal comes five seconds after the request, when the manager
  // has already left.
  server.fail('DELETE *', 503);
  // The wait starts before the tap and is awaited only after the hand-over, so the answer cannot
  // slip by unnoticed.
  const refused = page.waitForResponse((answer) => answer.request().method() === 'DELETE');
  await act('Greengrocers', 'Delete');
  await popup.getByRole('button', { name: 'Delete' }).tap();
  await putDown();
  expect((await refused).status()).toBe(503);
  // The popup is hidden already when the answer arrives, so the check needs a second in which a
  // late one could appear.
  await page.waitForTimeout(1000);
  await expect(popup).toBeHidden();
});
