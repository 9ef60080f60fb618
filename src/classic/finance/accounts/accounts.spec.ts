/*
 * Tests the outlet choosers, the accounts dashboard and the partner statements as rendered screens
 * over a faked server. Most expectations compare the whole visible text, in which neighbouring
 * elements run together without spaces. The dashboard tests share a screen whose server answers
 * are set up before each test, and single tests replace those answers as they go. The current
 * outlet starts as 7 and is changed through storage plus the companyChanged event.
 */
import { TestBed } from '@angular/core/testing';
import { EventBus } from '../../../app/core/event-bus';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { later, type SentRequest, status } from '../../../testing/fake-server';
import { TestScreen } from '../../../testing/test-screen';
import { CashSheetOutletsCtrl } from '../cash-sheets/cash-sheet-outlets.ctrl';
import { AccountDashCtrl } from './account-dash.ctrl';
import { AccountOutletsCtrl } from './account-outlets.ctrl';
import { accountStates } from './accounts.states';

const FINANCE = 'GET FinancialServiceManager';
const ACCOUNTS = `${FINANCE}/banking/accounts`;
const SUMMARY = `${FINANCE}/invoices/summary`;

it.each([
  ['accounts', AccountOutletsCtrl, 'tab.account-dash'],
  ['cash sheets', CashSheetOutletsCtrl, 'tab.cashSheets'],
])(
  'an outlet chosen for its %s is the current one for the whole app',
  async (_, chooser, opened) => {
    const screen = new TestScreen();
    await screen.open(chooser);
    expect(screen.text).toBe('Select OutletQuayMill');
    await screen.tap('Mill');
    expect(TestBed.inject(LocalStorageService).get('currentCompanyId')).toBe('8');
    expect(screen.go).toHaveBeenCalledExactlyOnceWith(opened, { id: '8' });
  },
);

describe('the accounts dashboard', () => {
  const line = (
    itemType: string,
    itemStatus: string,
    numberOfItems: number,
    itemTotal: number,
  ) => ({
    itemType,
    itemStatus,
    itemDescription: `${itemStatus.toLowerCase()}:`,
    numberOfItems,
    itemTotal,
  });
  let screen: TestScreen;

  beforeEach(() => {
    // The address names outlet 8 while the current one is 7, so a dashboard that followed its
    // address would show the wrong name.
    screen = new TestScreen({ id: '8' });
    // The account name echoes the requested outlet, which makes the text reveal which one was
    // asked for.
    screen.server
      .on(ACCOUNTS, ({ query }: SentRequest) => [
        { id: 5, name: `Current ${query['companyId']}`, accountNumber: '0815', balance: 1234.5 },
      ])
      .on(SUMMARY, [
        line('ACCOUNTS_PAYABLE', 'OVERDUE', 2, 60.3),
        line('accounts_payable', 'DUE', 1, 5),
      ]);
  });

  it('shows the current outlet, whatever its address says, and leads on', async () => {
    await screen.open(AccountDashCtrl);
    // Both payable lines appear under one heading although one type is in lower case. The
    // receivable heading stays with no lines.
    expect(screen.text).toBe(
      'DashboardAccounts Current 7 0815 $1,234.50 Accounts Receivable' +
        'Accounts Payable overdue: 2 $60.30 due: 1 $5.00',
    );
    const [account, overdue] = screen.page.querySelectorAll('ion-item');
    account.click();
    overdue.click();
    // The server sent the account id as the number 5; the route gets it as text.
    expect(screen.go.mock.calls).toEqual([
      ['tab.account-details', { id: '5' }],
      ['tab.invoices', { type: 'ACCOUNTS_PAYABLE', status: 'OVERDUE' }],
    ]);
  });

  it('never shows one outlet’s figures for another', async () => {
    // Storage is set before the event, since the listeners read the current outlet as they reload.
    const choose = async (outletId: string) => {
      TestBed.inject(LocalStorageService).set('currentCompanyId', outletId);
      TestBed.inject(EventBus).emit('companyChanged', outletId);
      await screen.ready();
    };
    await screen.open(AccountDashCtrl);
    const slow = later();
    // The accounts of outlet 8 stay pending while its invoices fail.
    screen.server.on(ACCOUNTS, slow.promise).on(SUMMARY, status(500));
    await choose('8');
    // The amounts of outlet 7 must already be gone while those of 8 are awaited.
    expect(screen.text).not.toContain('$');
    screen.server.on(ACCOUNTS, status(500));
    await choose('9');
    // The answer for outlet 8 arrives after 9 has been chosen and has failed. Its balance must not
    // appear, and the error for 9 must remain.
    slow.resolve([{ id: 6, name: 'Current 8', balance: 1 }]);
    await screen.ready();
    expect(screen.text).not.toContain('$');
    expect(screen.text).toContain('The accounts could not be loaded');

    // Only the accounts are mended, so after the retry the invoices still show their own error.
    screen.server.on(ACCOUNTS, []);
    await screen.tap('Try Again');
    expect(screen.text).toContain('No bank accounts');
    expect(screen.text).toContain('The invoices could not be loaded');
    // Compared as a set, so the wording is checked but not how often the alert appeared.
    expect(new Set(screen.dialogs.shown.map(({ text }) => text))).toEqual(new Set(['GET failed!']));
  });
});

it.each([
  ['tab.customer-statements', 'ACCOUNTS_RECEIVABLE', 'Customer Statement'],
  ['tab.supplier-statements', 'ACCOUNTS_PAYABLE', 'Supplier Statement'],
])('%s lists what is due by partner', async (name, type, title) => {
  // Parameters and component come from the route table itself, so the type given to each state is
  // tested along with the screen.
  const { params, screen: page } = accountStates.find((state) => state.name === name)!;
  const screen = new TestScreen(params);
  screen.server.on(`${FINANCE}/statements/summary`, [
    { partnerCompanyId: 4, partnerCompanyName: 'Town Hall', balanceDue: 70, balanceOverdue: 20.5 },
  ]);
  await screen.open(await page!());
  expect(screen.server.requests[0].query).toEqual({ companyId: '7', type });
  expect(screen.text).toBe(`${title}PartnerBalanceOverdueTown Hall$70.00$20.50`);
  // The button has no handler of its own; its click bubbles up to the table row, which opens the
  // invoices.
  screen.page.querySelector('button')!.click();
  const opened = { type, status: 'OVERDUE', partnerId: '4' };
  expect(screen.go).toHaveBeenCalledExactlyOnceWith('tab.invoices', opened);
});
