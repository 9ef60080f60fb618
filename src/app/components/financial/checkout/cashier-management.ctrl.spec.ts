import { TestBed } from '@angular/core/testing';
import { status } from '../../../../testing/fake-server';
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
  screen.server
    .on(DAY, { ...day, openSessions: [...day.openSessions, stillAtWork] })
    .on(SAVE, null);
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
  ['without an answer', () => Promise.reject(new Error()), 1],
  ['refused', () => status(500), 2],
])('closes a day once, though the first try is %s', async (_, answer, posts) => {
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
  screen.server.on(SAVE, null).on(`GET cash/locked/7/${YESTERDAY}`, { success: true });
  await screen.tap('Re-submit');
  expect(screen.text).toContain('successfully submitted');
  expect(sent(SAVE)).toBe(posts);
  // The safe has paid the tip shares that are above the cash.
  const { body } = screen.server.requests.find(({ method }) => method === 'POST')!;
  expect(body).toMatchObject({ closeDay: true, safePayout: 39.7, safeDepositCash: null });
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

it('begins anew for another outlet', async () => {
  const { screen } = await open();
  TestBed.inject(EventBus).emit('companyChanged', '8');
  const state = 'tab.cashierShifts';
  expect(screen.go).toHaveBeenCalledExactlyOnceWith(state, {}, { reload: state });
});
