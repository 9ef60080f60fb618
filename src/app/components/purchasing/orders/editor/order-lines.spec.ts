/*
 * Drives the order editor as a person would, against a fake server and a store on the device, and
 * checks the list of lines: order and filters, par levels, typed figures, packs, the dialog and
 * removals. Each test first sets what the server answers or what the new order holds, then opens
 * the editor, and compares the lines on the page with what was stored. Where timing or a failing
 * write matters, a test reaches past the page to the sheet, the dialog or the store.
 */
import { status } from '../../../../../testing/fake-server';
import {
  OrderEditorTest,
  sampleLine,
  sampleOrder,
  storedOrder,
} from '../../../../../testing/order-editor';
import { OrderLineEdit } from './order-line-edit';
import { OrderSheet } from './order-sheet';

const DELETE_LINE = 'DELETE TransactionServiceManager/transaction/line/delete';

let editor: OrderEditorTest;

beforeEach(() => {
  editor = new OrderEditorTest();
});

describe('the list', () => {
  beforeEach(async () => {
    // Cod stands in two places and Eel in none, so the counts of the locations do not add up to
    // the three lines of the order.
    await editor.place({ Freezer: ['Hake', 'Cod'], Shelf: ['Cod'] });
    editor.newOrder = sampleOrder({}, [
      sampleLine('Hake', { preferred: true }),
      sampleLine('Cod', { quantityOrdered: 1.5 }),
      sampleLine('Eel', { preferred: true }),
    ]);
    // Comes last, since opening reads the order and the locations prepared above.
    await editor.open('addOrder', '7155');
  });

  it('shows a location by its shelves, all lines by name, and what is typed in both', async () => {
    expect(editor.lines).toEqual(['Cod 1.5', 'Eel 0', 'Hake 0']);
    await editor.set('Order By Location', true);
    expect(editor.choices('Select Location:')).toEqual([
      'Freezer [2]',
      'OVERALL TOTALS [3]',
      'Shelf [1]',
    ]);
    await editor.set('Select Location:', 'Freezer');
    // The shelf order puts Hake before Cod, against the alphabet; sorting by name below turns them
    // round.
    expect(editor.lines).toEqual(['Hake 0', 'Cod 1.5']);
    await editor.type('Hake', '4');
    await editor.set('Sort Items By', 'Alphabetical Order');
    expect(editor.lines).toEqual(['Cod 1.5', 'Hake 4']);
    // The choice "0" brings back all three lines, Eel included. The 4 typed under Freezer must
    // show here and in the plain list after it, as both views share the same rows.
    await editor.set('Select Location:', '0');
    expect(editor.lines).toEqual(['Eel 0', 'Hake 4', 'Cod 1.5']);
    await editor.set('Order By Location', false);
    expect(editor.lines).toEqual(['Cod 1.5', 'Eel 0', 'Hake 4']);
  });

  it('keeps a line in the search that is typed into, and the search while its bar is closed', async () => {
    // Set on the sheet directly, so the search works while no search bar is open. It matches the
    // quantity of Cod, not a name.
    editor.service(OrderSheet).searchText.set('1.5');
    await editor.ready();
    expect(editor.lines).toEqual(['Cod 1.5']);
    // The figure becomes 8, which "1.5" no longer matches. The line has to stay all the same, or
    // it would vanish under the finger of whoever is typing.
    await editor.type('Cod', 'x8');
    expect(editor.lines).toEqual(['Cod 8']);
    editor.service(OrderSheet).searchText.set('');
    await editor.set('Preferred', true);
    expect(editor.lines).toEqual(['Eel 0', 'Hake 0']);
  });
});

it('shows the levels of the par list chosen, and asks for them once', async () => {
  // 2.456 is shown as 2.46, while a level of 0 or null counts as none and gives "N/A".
  const weekend = [
    { productId: 'p-Cod', maxLevel: 5, reorderLevel: 2.456 },
    { productId: 'p-Eel', maxLevel: 0, reorderLevel: null },
  ];
  editor.server
    .on('GET inventory/parLists/company/2', [
      { id: '2', name: 'Weekend' },
      { id: '1', name: 'Weekdays' },
    ])
    .on('GET inventory/parLists/2', { id: '2', name: 'Weekend', products: weekend })
    .on('GET inventory/parLists/1', () => status(500));
  // Eel has a par level of its own, which must give way to the chosen list and return when a list
  // cannot be read.
  editor.newOrder = sampleOrder({}, [sampleLine('Cod'), sampleLine('Eel', { parLevel: 7 })]);
  await editor.open('addOrder', '7155');
  const levels = () =>
    [...editor.page.querySelectorAll('order-line .history')].map((its) =>
      [...its.querySelectorAll('b')].map((figure) => figure.textContent),
    );

  await editor.set('Show Par Level', true);
  // Sorted by name for the choice, yet Weekend is the one selected, because the first list in the
  // service's answer is taken before sorting.
  expect(editor.choices('Par List:')).toEqual(['Weekdays', 'Weekend']);
  await editor.set('Order By Location', true); // reads the lines again
  // Switching off keeps the levels that were read, so switching on again needs no second request;
  // the count of calls below proves it.
  await editor.set('Show Par Level', false);
  await editor.set('Show Par Level', true);
  expect(levels()).toEqual([
    ['5.00', '2.46'],
    ['N/A', 'N/A'],
  ]);
  expect(editor.server.calls.filter((call) => call === 'GET inventory/parLists/2')).toHaveLength(1);
  // The answer for this list is an error, so the lines fall back to their own levels: none for Cod
  // and 7.00 for Eel.
  await editor.set('Par List:', '1');
  expect(levels()).toEqual([
    ['N/A', 'N/A'],
    ['7.00', 'N/A'],
  ]);
});

it('asks for the par lists again when they did not come with the order', async () => {
  const lists = 'GET inventory/parLists/company/2';
  editor.server
    .on(lists, () => status(503))
    .on('GET inventory/parLists/2', { products: [{ productId: 'p-Cod', maxLevel: 5 }] });
  await editor.open('addOrder', '7155');
  // Replaced before the switch is turned on: with no list selected yet, the switch asks for the
  // lists again and then reads the levels of the first one in the same go.
  editor.server.on(lists, [{ id: '2', name: 'Weekend' }]);
  await editor.set('Show Par Level', true);
  expect(editor.line('Cod').textContent).toMatch(/Par Level:\s+5\.00/);
});

it('stores each figure that is typed, and nothing for a point alone', async () => {
  await editor.open('addOrder', '7155');
  // Reads the first line from the store, so each step compares the text on the page with the
  // number that was kept.
  const quantity = async () => (await editor.stored()).lines[0].quantityOrdered;
  await editor.type('Cod', '0');
  await editor.tap('5');
  expect([editor.lines[0], await quantity()]).toEqual(['Cod 05', 5]);
  // "05." is still the number 5, so the text grows while the stored figure stays. The text is
  // shown as typed until the keys are put away.
  await editor.tap('Point');
  expect([editor.lines[0], await quantity()]).toEqual(['Cod 05.', 5]);
  await editor.tap('5');
  expect([editor.lines[0], await quantity()]).toEqual(['Cod 05.5', 5.5]);
  // A click outside ends the typing: "05.5" is then shown as 5.5 and the keys are gone.
  editor.page.querySelector<HTMLElement>('h2')!.click();
  await editor.ready();
  expect([editor.lines[0], editor.button('Point')]).toEqual(['Cod 5.5', undefined]);
  // 5.5 packs at 30.00 make 165.
  expect((await editor.stored()).header.netTotal).toBe(165);
});

it('orders by the pack from the switch on, also after a reload', async () => {
  await editor.open('addOrder', '7155');
  await editor.type('Cod', '2');
  await editor.set('Split Case', true, editor.line('Cod'));
  // Two packs of 6 at 30.00 would be 60; by the single unit the price is 30 / 6 = 5, and 2 x 5 =
  // 10.
  expect((await editor.stored()).header.netTotal).toBe(10);
  await editor.openAgain();
  expect(editor.line('Cod').textContent).toMatch(/Cod +kg +@ 5.00/);
  expect(editor.line('Eel').textContent).toMatch(/Eel +6 x kg +@ 30.00/);
});

it('says that a figure could not be stored, and stores it when the order is listed again', async () => {
  await editor.open('addOrder', '7155');
  // Fails on every call until it is restored, so opening the order again in between cannot store
  // the figure either.
  const write = vi.spyOn(editor.store, 'changeTransactionLine').mockRejectedValue(new Error());
  await editor.type('Cod', '7');
  expect(editor.line('Cod').textContent).toContain('Not saved on this device');
  await editor.openAgain();
  expect(editor.lines[0]).toBe('Cod 7');
  expect(editor.line('Cod').textContent).toContain('Not saved on this device');
  write.mockRestore();
  // Listing the order again is what retries the write; nothing is typed a second time.
  await editor.openAgain();
  expect(editor.line('Cod').textContent).not.toContain('Not saved on this device');
  expect((await editor.stored()).lines[0].quantityOrdered).toBe(7);
});

it('shows a figure that was typed while the list was read', async () => {
  await editor.open('addOrder', '7155');
  const sheet = editor.service(OrderSheet);
  const listing = sheet.list();
  await Promise.resolve(); // the read is under way
  await Promise.resolve();
  // Not awaited, so that the change falls between the start of the read and its end. The listing
  // must not put the older quantity it may have read over the 9.
  void sheet.change(sheet.rows()[0], { quantityOrdered: 9 });
  await listing;
  expect(sheet.rows()[0].line().quantityOrdered).toBe(9);
});

it('changes all lines of a product with the dialog, and none before "Save"', async () => {
  editor.newOrder = sampleOrder({}, [
    sampleLine('Cod'),
    sampleLine('Cod', { lineItemCode: 'again' }),
    sampleLine('Eel', { quantityOrdered: 1, netAmount: 30 }),
  ]);
  await editor.open('addOrder', '7155');
  const dialog = editor.service(OrderLineEdit);
  const units = async () =>
    (await editor.stored()).lines.map((line) => [
      line.transactionUnitDescription,
      line.stockUnitsPerTransactionUnit,
      line.quantityOrdered,
    ]);

  editor.line('Cod').querySelector<HTMLElement>('.product')!.click();
  dialog.quantity.set('2,5');
  dialog.splitCaseSelectionChanged(true);
  // The comma is taken as a decimal point, and the dialog works out 2.5 x 5 = 12.5 before anything
  // is stored.
  expect([dialog.quantity(), dialog.cost(), dialog.total()]).toEqual(['2.5', 5, 12.5]);
  dialog.close();
  expect(await units()).toEqual([
    ['6 x kg', 6, 0],
    ['6 x kg', 6, 0],
    ['6 x kg', 6, 1],
  ]);

  // The dialog was closed without saving, so it is opened afresh and filled in again.
  dialog.editLine(editor.service(OrderSheet).rows()[0]);
  dialog.quantity.set('2,5');
  dialog.splitCaseSelectionChanged(true);
  await dialog.saveItem();
  expect(await units()).toEqual([
    ['kg', 1, 2.5],
    ['kg', 1, 2.5],
    ['6 x kg', 6, 1],
  ]);
  // Both Cod lines come to 12.5 each, and Eel adds its 30.
  expect((await editor.stored()).header.netTotal).toBe(55);
});

describe('removing a product', () => {
  // The removals noted on the copy that the service still has to be told about.
  const removed = async () => (await editor.copy.removedLines('900')).map(({ id }) => id);
  const remove = async (name: string) => {
    // The answer must be in place before the click, which brings up the question.
    editor.dialogs.answers['Remove Product'] = ['Yes'];
    editor.line(name).querySelector<HTMLElement>('ion-item-option')!.click();
    await editor.ready();
  };

  it('reports to the service later what it could not be told, until the full list brings it back', async () => {
    await editor.open('viewOrder', '900');
    await editor.tap('Edit');
    // With a copy to work on, a lost connection does not stop the removal: the line goes, and its
    // id is noted for later.
    editor.server.on(DELETE_LINE, () => status(503));
    await remove('Cod');
    expect(editor.lines).toEqual(['Eel 0']);
    expect(await removed()).toEqual(['901']);
    expect((await editor.stored()).header.netTotal).toBe(0);

    const { transactionHeader, transactionLines } = storedOrder();
    editor.order = {
      transactionHeader,
      transactionLines: [...transactionLines, sampleLine('Ray')],
    };
    await editor.tap('Reload Full List');
    // Done twice to show that a repeated reload neither doubles lines nor brings the noted removal
    // back.
    await editor.tap('Reload Full List');
    expect(editor.lines).toEqual(['Cod 5', 'Eel 0', 'Ray 0']);
    expect(await removed()).toEqual([]);
  });

  it.each([
    ['a refusal', { result: 'FAILED' }, 'It might have been sent to supplier'],
    ['an error', status(500), 'The order may not have been created yet.'],
    ['a lost connection', status(503), 'Please make sure that you have connection'],
  ])('says after %s that an order of the service stays as it was', async (_, answer, reason) => {
    // Edit is not tapped, so there is no copy to note a removal on. Even the lost connection,
    // which is bridged in the test above, must leave the line in place here.
    await editor.open('viewOrder', '900');
    editor.server.on(DELETE_LINE, () => answer);
    await remove('Cod');
    expect(editor.dialogs.shown.at(-1)!.text).toContain(reason);
    expect(editor.lines).toEqual(['Cod 5', 'Eel 0']);
  });

  it('takes it off the order at the service, and off the copy', async () => {
    editor.server.on(DELETE_LINE, { result: 'SUCCESS' });
    await editor.open('viewOrder', '900');
    await editor.tap('Edit');
    await remove('Cod');
    expect(editor.lines).toEqual(['Eel 0']);
    // The service has confirmed the removal, so nothing is left to report.
    expect(await removed()).toEqual([]);
  });
});
