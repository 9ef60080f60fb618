import { TestBed } from '@angular/core/testing';
import { later, settled, status } from '../../../../testing/fake-server';
import { TestScreen } from '../../../../testing/test-screen';
import { Clock } from '../../../core/clock';
import { EventBus } from '../../../core/event-bus';
import { CashierManagementCtrl } from './cashier-management.ctrl';
import { PaymentPoll } from './payment-poll';

const YESTERDAY = '2027-03-06';
const DAY = 'GET cash/cashout/7';
const SAVE = 'POST cash/cashout/7';

const person = (firstName: string) => ({ firstName, lastName: 'Reid' });
const day = {
  businessDate: YESTERDAY,
  safeCurrentExpectedBalance: 950.505,
  openSessions: [
    { id: 1, person: person('Cleo'), closeCount: 60.1, tipShare: 100, dayPartId: 3, closeTime: 20 },
    { id: 2, person: person('Adam'), closeCount: 0.2, dayPartId: 4, closeTime: 10 },
  ],
  existingSessions: [] as object[],
};

/** At half past midnight the evening's day is to be checked out. */
async function open(setting: unknown = { value: 'false' }) {
  const screen = new TestScreen();
  vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(new Date(2027, 2, 7, 0, 30).getTime());
  vi.spyOn(PaymentPoll.prototype, 'run').mockResolvedValue(true);
  screen.server
    .on('GET settings/7/CASHOUT_CHECK_UNMATCHED_EPOS', setting)
    .on('GET dayParts/7', [
      { id: 3, description: 'Lunch' },
      { id: 4, description: 'Dinner' },
    ])
    .on(`GET cash/locked/7/${YESTERDAY}`, { success: false })
    .on(DAY, day);
  await screen.open(CashierManagementCtrl);
  const sent = (call: string) => screen.server.calls.filter((its) => its === call).length;
  const mainButton = () =>
    screen.page.querySelector<HTMLIonButtonElement>('session-list > ion-button')!;
  /** The last box closes the day. */
  const tick = async (place: number, checked = true) => {
    const box = [...screen.page.querySelectorAll('ion-checkbox')].at(place)!;
    box.dispatchEvent(new CustomEvent('ionChange', { detail: { checked } }));
    await screen.ready();
    return [mainButton().textContent.trim(), mainButton().disabled];
  };
  return { screen, sent, tick };
}

afterEach(() => vi.restoreAllMocks());

it('checks out those who are ticked, in the order of the service', async () => {
  const { screen, tick } = await open();
  const stillAtWork = { id: 9, person: person('Zoe'), closeTime: 30 };
  const openSessions = [...day.openSessions, stillAtWork];
  // Somebody has worked on after an earlier checkout.
  const existingSessions = [day.openSessions[1]];
  screen.server.on(DAY, { ...day, openSessions, existingSessions }).on(SAVE, null);
  await screen.tap('Checkout');
  expect(await tick(0)).toEqual(['Submit', false]);
  expect(await tick(0, false)).toEqual(['Next', true]);
  expect(await tick(-1)).toEqual(['Next', false]);
  expect(await tick(0, false)).toEqual(['Please check all employees', true]);
  expect(await tick(-1, false)).toEqual(['Next', true]);
  await tick(0);
  await tick(1);
  await screen.tap('Submit', 2);
  expect(screen.text).toContain('Cash counts successfully submitted.');
  const posts = screen.server.requests.filter(({ method }) => method === 'POST');
  expect(posts).toMatchObject([{ path: 'cash/cashout/7', query: { date: YESTERDAY } }]);
  expect(posts[0].body).toEqual({
    flagged: false,
    safePayout: 0,
    safeDepositCash: 0,
    bankDepositCash: 0,
    safeCashCount: 950.505,
    bankDepositNumber: '',
    closeDay: false,
    sessionsToClose: [
      { sessionId: 1, note: null, dayPartId: 3 },
      { sessionId: 2, note: null, dayPartId: 4 },
    ],
    note: '',
  });
});

it('closes a day with everybody, also those to whom nobody has scrolled', async () => {
  const { screen, tick } = await open();
  const openSessions = Array.from({ length: 50 }, (_, id) => ({ id, person: person(`P${id}`) }));
  screen.server.on(DAY, { ...day, openSessions }).on(SAVE, null);
  await screen.tap('Checkout');
  expect(screen.page.querySelectorAll('session-card').length).toBeLessThan(50);
  await tick(-1);
  await screen.tap('Next');
  await screen.tap('Submit');
  expect(screen.server.requests.at(-1)!.body.sessionsToClose).toHaveLength(50);
});

it('says how much more there is than there should be', async () => {
  const { screen, tick } = await open();
  screen.server.on(DAY, { ...day, doSafeCount: true });
  await screen.tap('Checkout');
  await tick(-1);
  await screen.tap('Next');
  await screen.type('Cash In Safe', '960.51');
  await screen.type('Cash Paid To Safe', '2.49');
  expect(screen.text).toMatch(/Cash Over \(Short\)\$12\.50/);
});

it.each([
  ['without an answer', () => Promise.reject(new Error()), true, 1],
  ['refused', () => status(500), false, 2],
])('closes a day once, though the first try is %s', async (_, answer, success, posts) => {
  const { screen, sent, tick } = await open();
  screen.server.on(SAVE, answer);
  await screen.tap('Checkout');
  await tick(-1);
  await screen.tap('Next');
  await screen.type('Cash Paid To Safe', '12.345');
  await screen.tap('Submit');
  expect(sent(SAVE)).toBe(0);
  await screen.type('Cash Paid To Safe', '');
  await screen.tap('Submit');
  expect(screen.text).toContain('There seems to be an error');
  // Of a closed day the service need not tell the sessions.
  screen.server
    .on(SAVE, null)
    .on(`GET cash/locked/7/${YESTERDAY}`, { success })
    .on(DAY, status(400));
  await screen.tap('Re-submit');
  expect(screen.text).toContain('successfully submitted');
  expect(sent(SAVE)).toBe(posts);
  // The safe has paid the tip shares that are above the cash.
  const { body } = screen.server.requests.find(({ method }) => method === 'POST')!;
  expect(body).toMatchObject({ closeDay: true, safePayout: 39.7, safeDepositCash: null });
});

it.each([
  ['the safe as others have left it meanwhile', null, 50.5],
  ['what was counted in the safe', '940', 940],
])('closes a day with %s, also with the second try', async (_, counted, sent) => {
  const { screen, tick } = await open();
  const countedDay = { ...day, safeCurrentExpectedBalance: 950.5, doSafeCount: true };
  screen.server.on(DAY, countedDay).on(SAVE, () => status(500));
  await screen.tap('Checkout');
  await tick(-1);
  await screen.tap('Next');
  if (counted) await screen.type('Cash In Safe', counted);
  screen.server.on(DAY, { ...countedDay, safeCurrentExpectedBalance: 50.5 });
  await screen.tap('Submit');
  screen.server.on(DAY, status(500)).on(SAVE, null);
  await screen.tap('Re-submit');
  const posts = screen.server.requests.filter(({ method }) => method === 'POST');
  expect(posts.map(({ body }) => body.safeCashCount)).toEqual([sent, sent]);
});

it('books nothing that somebody else has booked since, and keeps what was typed', async () => {
  const { screen, sent, tick } = await open();
  const [cleo, adam] = day.openSessions;
  screen.server.on(DAY, { ...day, doSafeCount: true }).on(SAVE, null);
  await screen.tap('Checkout');
  await screen.choose('Day Part', '3');
  await tick(-1);
  await screen.tap('Next');
  await screen.type('Cash In Safe', '900');
  await screen.type('Cash Paid To Safe', '12');
  const later = { ...day, safeCurrentExpectedBalance: 1000, doSafeCount: true };
  screen.server.on(DAY, { ...later, openSessions: [adam], existingSessions: [cleo] });
  await screen.tap('Submit');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('has been checked out meanwhile');
  expect(screen.text).toContain('Current Shifts (1)');
  await screen.tap('Next');
  screen.server.on(`GET cash/locked/7/${YESTERDAY}`, { success: true });
  await screen.tap('Submit');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('has been closed meanwhile');
  expect(sent(SAVE)).toBe(0);
  // Nobody waits for those who cannot tell.
  screen.server.on(`GET cash/locked/7/${YESTERDAY}`, status(500)).on(DAY, status(500));
  await screen.tap('Next');
  await screen.tap('Submit');
  expect(screen.server.requests.find(({ method }) => method === 'POST')!.body).toMatchObject({
    safeCashCount: 900,
    safeDepositCash: 12,
    sessionsToClose: [{ sessionId: 2, dayPartId: 3 }],
  });
});

it('checks out once who has worked on after an earlier checkout, though the answer was lost', async () => {
  const { screen, sent, tick } = await open();
  const existingSessions = day.openSessions;
  screen.server.on(DAY, { ...day, existingSessions }).on(SAVE, () => Promise.reject(new Error()));
  await screen.tap('Checkout');
  await tick(0);
  await screen.tap('Submit');
  screen.server.on(DAY, { ...day, openSessions: [], existingSessions }).on(SAVE, null);
  await screen.tap('Re-submit');
  expect(screen.text).toContain('successfully submitted');
  expect(sent(SAVE)).toBe(1);
});

it('takes what others booked for no success of an own post without an answer', async () => {
  const { screen, sent, tick } = await open();
  const [cleo, adam] = day.openSessions;
  screen.server.on(SAVE, () => Promise.reject(new Error()));
  await screen.tap('Checkout');
  await tick(0);
  await tick(1);
  await screen.tap('Submit');
  screen.server.on(DAY, { ...day, openSessions: [adam], existingSessions: [cleo] });
  await screen.tap('Re-submit');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('has been checked out meanwhile');
  // The post that left the day open is not the one that has closed it.
  await tick(-1);
  await screen.tap('Next');
  screen.server.on(`GET cash/locked/7/${YESTERDAY}`, { success: true });
  await screen.tap('Submit');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('has been closed meanwhile');
  expect(sent(SAVE)).toBe(1);
});

it.each([
  [{ value: 'true' }, 1],
  [{}, 1],
  [status(500), 1],
  [{ value: 'TRUE' }, 0],
])('looks for ids of nobody with the setting %j', async (setting, asked) => {
  const { screen, sent } = await open(setting);
  const unmatched = 'GET cash/cashout/7/unmatched';
  screen.server.on(unmatched, { hasUnmatchedSessions: false, unmatchedSessions: [{ eposId: 8 }] });
  await screen.tap('Checkout');
  expect(sent(unmatched)).toBe(asked);
  expect(screen.text).toContain('Current Shifts (2)');
});

it('returns to the date when a day cannot be loaded, and warns of missing payments', async () => {
  const { screen } = await open();
  screen.server.on(DAY, status(500));
  vi.mocked(PaymentPoll.prototype.run).mockResolvedValue(false);
  await screen.tap('Checkout');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('could not be loaded');
  expect(screen.text).not.toContain('Unable to poll');
  screen.server.on(DAY, day);
  await screen.tap('Checkout');
  expect(screen.text).toContain('Unable to poll');
});

it.each([
  [{ success: true }, 'Cashout @'],
  [{ success: false }, 'Current Shifts (2)'],
  [status(500), 'could not be loaded'],
])('waits for the status %j of the day that is tapped', async (answer, shown) => {
  const { screen } = await open();
  const lock = later();
  screen.server
    .on('GET cash/locked/7/2027-03-05', lock.promise)
    .on('GET cash/cashoutDetails/7/2027-03-05', [{ id: 1 }]);
  const field = screen.page.querySelector('ion-input')!;
  field.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '2027-03-05' } }));
  await settled();
  screen.page.querySelector('ion-button')!.click();
  lock.resolve(answer);
  await screen.ready();
  expect(screen.text).toContain(shown);
});

it('replaces no correction of a closed day unseen', async () => {
  const { screen, sent } = await open();
  const closed = (notesBanking: number) => {
    const bankDepositSafeTransaction = { notesBanking };
    return [{ id: 1, closeDay: true, editable: true, bankDepositSafeTransaction }];
  };
  const DETAILS = `GET cash/cashoutDetails/7/${YESTERDAY}`;
  const EDIT = 'PUT cash/cashout/edit/1';
  screen.server
    .on(`GET cash/locked/7/${YESTERDAY}`, { success: true })
    .on(DETAILS, closed(50))
    .on(EDIT, {});
  await screen.type('Business Date', YESTERDAY);
  await screen.tap('View');
  await screen.tap('Edit');
  await screen.type('Cash Paid To Safe', '5');
  screen.server.on(DETAILS, closed(80));
  await screen.tap('Save Changes');
  expect(screen.dialogs.shown.at(-1)?.text).toContain('has been corrected meanwhile');
  expect(sent(EDIT)).toBe(0);
  await screen.tap('Save Changes');
  const { body } = screen.server.requests.at(-1)!;
  expect(body).toMatchObject({ safeDepositCash: 5, bankDepositCash: 50 });
});

it('begins anew for another outlet', async () => {
  const { screen } = await open();
  TestBed.inject(EventBus).emit('companyChanged', '8');
  await screen.ready();
  const state = 'tab.cashierShifts';
  expect(screen.go).toHaveBeenCalledExactlyOnceWith(state, {}, { reload: state });
});
