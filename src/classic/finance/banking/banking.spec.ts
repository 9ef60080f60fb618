/*
 * Drives the banking screens in a TestScreen against a fake server and checks what the page shows,
 * which requests went out and where the router was sent. Answers are registered by method and path
 * before a controller opens, since the screens load on construction. Requests are then read back
 * from the server, navigation from the mocked screen.go and messages from the recorded dialogs.
 * Outlet '7' is the current one at the start.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../app/core/event-bus';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { later, type SentRequest, status } from '../../../testing/fake-server';
import { TestScreen } from '../../../testing/test-screen';
import { BankStatementController } from './bank-statement.ctrl';
import { CreateExpenseController } from './create-expense.ctrl';
import { PaymentMatchController } from './payment-match.ctrl';
import { TransactionController } from './transaction.ctrl';

const FINANCE = 'FinancialServiceManager';
const ACCOUNT = `${FINANCE}/banking/account`;

/**
 * Gives undefined when no button has exactly this text, which the tests tell apart from false, a
 * button that can be tapped.
 */
const isDisabled = (screen: TestScreen, name: string) =>
  [...screen.page.querySelectorAll('ion-button')].find(
    (button) => button.textContent.trim() === name,
  )?.disabled;

async function changeOutlet(screen: TestScreen, outletId: string): Promise<void> {
  // The storage comes first: listeners of companyChanged read the current outlet while the event
  // is handled, and would otherwise load for the former one.
  TestBed.inject(LocalStorageService).set('currentCompanyId', outletId);
  TestBed.inject(EventBus).emit('companyChanged', outletId);
  await screen.ready();
}

it('lists what went through an account by its own months', async () => {
  // The days sit at the edges of their months: a date read as UTC but shown in a western time zone
  // would slip 2027-01-01 into December.
  const row = (id: number, bankTransactionDate: string) => ({ id, bankTransactionDate });
  const screen = new TestScreen({ id: '5' });
  screen.server.on(`GET ${ACCOUNT}/statement`, {
    bankAccountName: 'Current',
    bankTransactions: [row(1, '2027-01-01'), row(2, '2026-12-31'), row(3, '2026-12-01')],
  });
  await screen.open(BankStatementController);
  const captions = [...screen.page.querySelectorAll('h2')].map((one) => one.textContent);
  expect(captions).toEqual(['Balance', 'January 2027', 'December 2026']);
});

describe('a bank transaction', () => {
  // A receipt keeps Add enabled but goes nowhere, because it opens the choice of a customer on the
  // same screen. In the last row it is not known whether the payment is matched, and then there is
  // no Add button at all.
  it.each([
    ['PAYMENT', false, 'tab.createExpense', false],
    ['RECEIPT', false, undefined, false],
    ['TRANSFER', false, undefined, true],
    ['PAYMENT', undefined, undefined, undefined],
  ])('of type %s, matched: %s, adds with %s', async (type, matched, opened, disabled) => {
    const screen = new TestScreen({ id: '5' });
    screen.server.on(`GET ${ACCOUNT}/transaction`, { id: 5, bankTransactionType: type, matched });
    await screen.open(TransactionController);
    expect(isDisabled(screen, 'Add')).toBe(disabled);
    if (disabled === false) await screen.tap('Add');
    expect(screen.go.mock.calls.flat()).toEqual(opened ? [opened] : []);
  });
});

describe('a payment match', () => {
  const invoices = [60, 40, 39.99, 39.98].map((netAmount, index) => ({
    id: index + 1,
    partnerName: `Invoice ${index + 1}`,
    netAmount,
  }));

  const remaining = ({ page }: TestScreen) =>
    page.querySelector('.bar span')!.textContent.replace('Remaining to match:', '').trim();

  async function match(balance: string, ...chosen: number[]): Promise<TestScreen> {
    const screen = new TestScreen({ id: '5', balance });
    screen.server
      .on(`GET ${FINANCE}/invoices/list`, ({ query }: SentRequest) =>
        query['companyId'] === '7' ? invoices : [{ id: 9, partnerName: 'Mill’s', netAmount: 100 }],
      )
      .on(`POST ${ACCOUNT}/matchpayment`, null);
    await screen.open(PaymentMatchController);
    const boxes = screen.page.querySelectorAll('ion-checkbox');
    // A place named twice toggles twice: 0, 1, 0 leaves just the second invoice chosen. No
    // rendering is awaited in between, so each toggle must build on the state that the one before
    // left.
    for (const place of chosen) boxes[place].dispatchEvent(new CustomEvent('ionChange'));
    await screen.ready();
    return screen;
  }

  // The limit is 0.01 either way: 100 - 60 - 39.99 leaves 0.01 and may be sent, 100 - 60 - 39.98
  // leaves 0.02 and may not. In plain floating point 100 - 99.99 comes out slightly above 0.01, so
  // the third row holds only while the sum is rounded. An empty balance is not a number: no amount
  // shows and Done stays disabled.
  it.each([
    ['100', [0, 1], '0.00', false],
    ['100', [0, 1, 0], '60.00', true],
    ['100', [0, 2], '0.01', false],
    ['100', [0, 3], '0.02', true],
    ['99.99', [0, 1], '-0.01', false],
    ['0', [], '0.00', false],
    ['', [], '', true],
  ])('of %s with the invoices %j leaves %s', async (balance, chosen, rest, disabled) => {
    const screen = await match(balance, ...chosen);
    expect(remaining(screen)).toBe(rest);
    expect(isDisabled(screen, 'Done')).toBe(disabled);
  });

  it('forgets the invoices of the outlet before, and sends once', async () => {
    const screen = await match('100', 0, 1);
    await changeOutlet(screen, '8');
    expect(remaining(screen)).toBe('100.00');
    expect(isDisabled(screen, 'Done')).toBe(true);
    screen.page.querySelector('ion-checkbox')!.dispatchEvent(new CustomEvent('ionChange'));
    await screen.ready();
    await screen.tap('Done', 2);
    const posts = screen.server.requests.filter(({ method }) => method === 'POST');
    expect(posts.map(({ body }) => body)).toEqual([{ paymentId: '5', transactionId: [9] }]);
    // After a reload nobody knows the account.
    const inItsPlace = { location: 'replace' };
    expect(screen.go).toHaveBeenCalledWith('tab.transaction-detail', { id: '5' }, inItsPlace);
  });
});

it('offers no payment whose match is still being sent', async () => {
  const screen = new TestScreen({ id: '5', balance: '0' });
  // Holds back the answer to the match until the test resolves it, so the screen is left while its
  // POST is under way.
  const matching = later();
  const read = `GET ${ACCOUNT}/transaction`;
  screen.server
    .on(`GET ${FINANCE}/invoices/list`, [])
    .on(`POST ${ACCOUNT}/matchpayment`, () => matching.promise)
    .on(read, { id: 5, matched: true });
  await screen.open(PaymentMatchController);
  await screen.tap('Done');
  screen.leave();
  await screen.open(TransactionController);
  // The transaction screen is open, but its read waits for the match. The match sent no such GET
  // either, as a first try posts without looking the payment up.
  expect(screen.server.calls).not.toContain(read);
  matching.resolve(null);
  await screen.ready();
  expect(screen.server.calls).toContain(read);
  // The match screen was left, so its success must not navigate away from the screen that shows
  // now.
  expect(screen.go).not.toHaveBeenCalled();
});

describe('an expense', () => {
  let screen: TestScreen;
  const SAVE = `POST ${FINANCE}/expenses/expense`;
  const details = () => screen.page.querySelector('ion-input')!.value;
  const said = () => screen.dialogs.shown.map(({ text }) => text);

  beforeEach(async () => {
    screen = new TestScreen();
    screen.server
      .on(`GET ${FINANCE}/generalledger/accounts`, [])
      .on(`GET ${FINANCE}/tax/producttaxgroups`, []);
    await screen.open(CreateExpenseController);
    await screen.type('Details', 'Taxi');
  });

  it('is sent once, and stays when it is not saved', async () => {
    screen.server.on(SAVE, Promise.reject(new Error()));
    await screen.tap('Save', 2);
    screen.server.on(SAVE, status(500));
    await screen.tap('Save');
    expect(said()).toEqual([
      'The service did not answer. The expense may have been saved.',
      'POST(add) failed!',
    ]);
    expect(details()).toBe('Taxi');
    screen.server.on(SAVE, null);
    await screen.tap('Save', 2);
    await screen.tap('Save');
    expect([details(), said().at(-1)]).toEqual(['', 'The expense is saved.']);
    const posts = screen.server.requests.filter(({ method }) => method === 'POST');
    // One POST for the double tap without an answer, one for the 500 and one for the double tap
    // that succeeds. The last tap meets an empty form and sends nothing.
    expect(posts).toHaveLength(3);
    expect(posts[2].body).toEqual({ userId: '31', companyId: '7', details: 'Taxi' });
  });

  it('begins anew for another outlet, also after a change that its screen did not hear', async () => {
    const slow = later();
    screen.server.on(SAVE, slow.promise);
    await screen.tap('Save');
    // Nobody can give up what is on its way.
    expect(await screen.asksBeforeLeaving()).toBe(false);
    await changeOutlet(screen, '8');
    expect(details()).toBe('');
    await screen.type('Details', 'Bus');
    slow.resolve(null);
    await screen.ready();
    expect(details()).toBe('Bus');

    screen.moments.beforeEnter!();
    await screen.ready();
    expect(details()).toBe('Bus');
    // Only the storage changes here and no event is sent, so beforeEnter() has to notice the
    // difference itself.
    TestBed.inject(LocalStorageService).set('currentCompanyId', '7');
    screen.moments.beforeEnter!();
    await screen.ready();
    expect(details()).toBe('');
    expect(screen.server.requests.at(-1)?.query).toEqual({ companyId: '7' });
  });
});
