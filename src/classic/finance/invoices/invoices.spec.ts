/*
 * Tests the grouping of invoices as a plain function, and the screens through a test screen with a
 * fake server. The screen tests set the answers first, then open the screen and read its text and
 * the requests it sent. Amounts and ids are chosen so that a mixed-up field changes the expected
 * text.
 */
import { TestBed } from '@angular/core/testing';
import type { InvoiceEntry } from '../../../common/transactions/invoices.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { status } from '../../../testing/fake-server';
import { TestScreen } from '../../../testing/test-screen';
import { AddInvoiceCtrl } from './add-invoice.ctrl';
import { InvoiceDetailCtrl } from './invoice-detail.ctrl';
import { InvoiceEditCtrl } from './invoice-edit.ctrl';
import { invoiceMonths, type StatusFilter } from './invoice-months';
import { InvoiceCtrl } from './invoice.ctrl';

/**
 * The partner's name serves as id too, which keeps the expected lists readable.
 */
const invoice = (
  partnerName: string,
  transactionStatus: string,
  dueMonthYearNumeric: number,
  dueDate: string,
): InvoiceEntry => ({
  id: partnerName,
  partnerName,
  transactionStatus,
  dueMonthYearNumeric,
  dueDate,
});

const LIST = 'GET TransactionServiceManager/invoices/list';
/**
 * Neither months nor days are in order here, so the expected order must come from the sorting.
 * Wine is RECURRING but carries DUE in a nested field.
 */
const invoices = [
  invoice('Cod', 'DUE', 202701, '2027-01-20'),
  invoice('Ale', 'OVERDUE', 202612, '2026-12-02'),
  invoice('Hake', 'DUE', 202701, '2027-01-03'),
  { ...invoice('Wine', 'RECURRING', 202702, '2027-02-01'), tag: { name: 'DUE' } },
];

// An empty filter passes everything. The text DUE also finds the nested tag of Wine, while the
// object looks at the status alone. Searching for COD ignores case and leaves February 2027
// standing without invoices; the filter itself minds case, so "due" finds nothing.
it.each<[StatusFilter, string, string[]]>([
  ['', '', ['202612 Ale', '202701 Hake Cod', '202702 Wine']],
  ['DUE', '', ['202701 Hake Cod', '202702 Wine']],
  [{ transactionStatus: 'DUE' }, '', ['202701 Hake Cod']],
  ['DUE', 'COD', ['202701 Cod', '202702']],
  ['due', '', []],
])('groups the invoices that pass %j and are found by "%s"', (filter, text, expected) => {
  const months = invoiceMonths(invoices, filter, text);
  expect(months.map((its) => [its.month, ...its.invoices.map(({ id }) => id)].join(' '))).toEqual(
    expected,
  );
});

describe('the invoice list', () => {
  it('asks for all partners, and begins anew for another outlet', async () => {
    const screen = new TestScreen({ type: 'ACCOUNTS_RECEIVABLE', status: 'PAID', partnerId: '' });
    screen.server.on(LIST, status(500));
    screen.server.on('GET InventoryWebService/partners/customers', [{ id: 5, name: 'Town Hall' }]);
    await screen.open(InvoiceCtrl);
    // A failed load must not read as an empty list.
    expect(screen.text).not.toContain('No Items Available');
    screen.server.on(LIST, invoices);
    await screen.tap('Try Again');
    // The list has loaded now, but no invoice has the status PAID from the address.
    expect(screen.text).toContain('No Items Available');
    const query = { companyId: '7', partnerCompanyId: '0', type: 'ACCOUNTS_RECEIVABLE' };
    expect(screen.server.requests.at(-1)?.query).toEqual(query);

    // Changes the outlet without the event, as if another screen had heard it, so that beforeEnter
    // has to notice the difference.
    TestBed.inject(LocalStorageService).set('currentCompanyId', '8');
    screen.moments.beforeEnter!();
    await screen.ready();
    expect(screen.server.requests.at(-1)?.query).toEqual({ ...query, companyId: '8' });
  });

  it('reads nothing of an unknown kind', async () => {
    const screen = new TestScreen({ type: 'ALL', status: '', partnerId: '' });
    await screen.open(InvoiceCtrl);
    // Must not load either, although it runs each time before the screen is entered.
    screen.moments.beforeEnter!();
    await screen.ready();
    expect(screen.server.calls).toEqual([]);
    expect(screen.text).toContain('No Items Available');
  });
});

describe('an invoice', () => {
  // Quantities and prices differ between the two directions, so the text shows which pair was
  // read. Delivery has no quantity and a price of 0, and adds no price text.
  const transaction = (typeId: unknown) => ({
    transactionHeader: {
      typeId,
      ourRef: 'S1',
      partnerName: 'Town Hall',
      netTotal: 0.1,
      taxTotal: 0.2,
    },
    transactionLines: [
      {
        lineItemDescription: 'Buffet',
        quantityOut: 3,
        unitSellPrice: 4,
        quantityIn: 5,
        unitCostPrice: 6,
      },
      { lineItemDescription: 'Delivery', unitSellPrice: 0, unitCostPrice: 0 },
    ],
  });

  // Type 1 reads the outgoing pair and 11 the incoming one; 11 is a number here because the type
  // may come as either. Type 16 is in neither list and shows no price.
  it.each([
    ['1', '3 @ $4.00'],
    [11, '5 @ $6.00'],
    ['16', ''],
  ])('of type %s reads "%s"', async (typeId, text) => {
    const screen = new TestScreen({ transactionId: '5' });
    screen.server.on('GET TransactionServiceManager/transaction/detail', transaction(typeId));
    await screen.open(InvoiceDetailCtrl);
    const prices = [...screen.page.querySelectorAll('small')].map((its) => its.textContent.trim());
    expect(prices.join()).toBe(text);
    // 0.1 and 0.2 add up to 0.30, without a trace of the binary fraction.
    expect(screen.text).toContain('Total$0.30');
  });

  it('that is new has no quantities, and none is asked for without a partner', async () => {
    const screen = new TestScreen();
    screen.server.on('GET TransactionServiceManager/transaction/invoice/new', transaction('1'));
    await screen.open(AddInvoiceCtrl);
    // Type 1 would show a price on the detail screen; being new takes precedence over the type.
    expect(screen.page.querySelector('small')).toBeNull();
    // Nothing was handed over, so both values are undefined and drop out of the query.
    expect(screen.server.requests[0].query).toEqual({});
  });

  it('gets a line, or says that it did not', async () => {
    const screen = new TestScreen();
    // Made by hand, because the class is not provided anywhere here; the context is needed for its
    // calls of inject.
    const edit = TestBed.runInInjectionContext(() => new InvoiceEditCtrl());
    edit.form = { description: 'Bread', price: '2.50' };
    await edit.addData();
    const [{ query, body }] = screen.server.requests;
    expect([query, body]).toEqual([{ action: 'post' }, edit.form]);
    // No answer was set for this request, so it fails; addData turns that into a dialog instead of
    // throwing.
    expect(screen.dialogs.shown).toMatchObject([{ text: 'POST(add) failed!' }]);
  });
});
