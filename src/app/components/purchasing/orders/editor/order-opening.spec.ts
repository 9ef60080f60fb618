/*
 * Opens the editor by each kind of address (a new order, an order of the service, a copy on the
 * device) and checks which order is shown, which copy is stored and where the person ends up.
 * Failures are staged by changing a server answer or by making one store call reject. Most of the
 * rules come down to this: one order has one copy, and nothing is begun when opening fails.
 */
import { TestBed } from '@angular/core/testing';
import { later, status } from '../../../../../testing/fake-server';
import { OrderEditorTest, sampleOrder, storedOrder } from '../../../../../testing/order-editor';
import { OrderHandOver } from '../order-hand-over';

const DETAIL = 'GET TransactionServiceManager/transaction/detail';
const NEW_ORDER = 'GET TransactionServiceManager/transaction/order/new';

let editor: OrderEditorTest;

beforeEach(() => {
  editor = new OrderEditorTest();
});

it('copies a new order in the place of the one that the list named', async () => {
  const replaced = await editor.copy.make(sampleOrder({ partnerName: 'Before' }));
  // Must be set before the editor opens: the hand-over is read once, when the opening service is
  // created, and then cleared.
  TestBed.inject(OrderHandOver).replacedOrder.set(replaced);
  await editor.open('addOrder', '7155');
  expect(editor.lines).toEqual(['Cod 0', 'Eel 0', 'Hake 0']);
  expect((await editor.stored()).header).toMatchObject({
    partnerName: 'Fish Market',
    transactionDate: '2024-03-05',
  });
});

it('goes on with the copy of a new order after a reload', async () => {
  await editor.open('addOrder', '7155');
  await editor.type('Eel', '12');
  const { localId: id } = (await editor.stored()).header;
  // The address now names the copy, so the reload continues it in place of asking for another new
  // order.
  expect(editor.address).toMatchObject({ orderState: 'viewInProgressOrder', id });
  await editor.openAgain();
  expect(editor.lines).toEqual(['Cod 0', 'Eel 12', 'Hake 0']);
  await editor.stored(); // still the only one
});

it('looks at an order of the service, and changes it on one copy however often it is opened', async () => {
  await editor.open('viewOrder', '900');
  expect(editor.lines).toEqual(['Cod 5', 'Eel 0']);
  expect(editor.page.querySelector('button.quantity')).toBeNull();
  // Looking alone stores nothing; the copy is made by "Edit", under the id that the service gave
  // the order.
  expect(await editor.copy.header('900')).toBeNull();

  await editor.tap('Edit');
  await editor.type('Cod', 'x7');
  // Viewing shows the service's figures again, so Cod reads 5 although the copy holds 7. The next
  // "Edit" finds that copy and goes on with it.
  await editor.open('viewOrder', '900');
  expect(editor.lines).toEqual(['Cod 5', 'Eel 0']);
  await editor.tap('Edit');
  expect(editor.lines).toEqual(['Cod 7', 'Eel 0']);
  expect((await editor.stored()).lines).toHaveLength(2);
});

it('does not take an order for an empty one that could not be loaded', async () => {
  editor.server.on(DETAIL, () => status(500));
  await editor.open('viewOrder', '900');
  expect(editor.page.textContent).toContain('The order could not be loaded');
  expect(editor.page.textContent).not.toContain('No ordered products');

  // The failure is not final: "Try Again" sends the same request and gets this answer.
  editor.server.on(DETAIL, storedOrder());
  await editor.tap('Try Again');
  expect(editor.lines).toEqual(['Cod 5', 'Eel 0']);
});

it.each([
  ['without products', 'addOrder', 'No Products Exists'],
  ['that is gone', 'viewInProgressOrder', 'Error'],
])('leaves an order %s for the list, and says why', async (_, orderState, title) => {
  // Matters to the first case; the second asks for a copy that the device does not have.
  editor.newOrder = sampleOrder({}, []);
  // Neither case makes a copy, so the table is created here for the check at the end to read.
  await editor.store.createTransactionHeaderTable();
  await editor.open(orderState, '7155');
  expect(editor.popups).toEqual([title]);
  expect(editor.wentTo).toEqual([['tab.orders', {}]]);
  expect(await editor.store.getInProgressTransactions()).toEqual([]);
});

it('begins no order for somebody who has left meanwhile', async () => {
  await editor.store.createTransactionHeaderTable();
  // Holds the answer back, so that the person leaves while the request is still open. The order
  // that then arrives must be dropped before a copy is made.
  const answer = later();
  editor.server.on(NEW_ORDER, () => answer.promise);
  await editor.open('addOrder', '7155');
  editor.leave();
  answer.resolve(sampleOrder());
  await editor.ready();
  expect(await editor.store.getInProgressTransactions()).toEqual([]);
  expect(editor.wentTo).toEqual([]);
});

it('keeps the server order as it was when its copy cannot be stored', async () => {
  await editor.open('viewOrder', '900');
  // Rejects once, so the second "Edit" can succeed. That also shows that a failed attempt is
  // forgotten and not handed to the next tap.
  vi.spyOn(editor.store, 'copyTransaction').mockRejectedValueOnce(new Error('disk full'));
  await editor.tap('Edit');
  expect(editor.popups).toEqual(['The following error occurred: disk full']);
  expect(editor.lines).toEqual(['Cod 5', 'Eel 0']);
  await editor.tap('Edit');
  expect((await editor.stored()).lines).toHaveLength(2);
});

it('lets nobody change an order who may not', async () => {
  editor.server.on('GET security/isAllowed', { success: false });
  await editor.open('viewOrder', '900');
  // Refused permission takes away editing, not the view of the order.
  expect(editor.button('Search')).toBeDefined();
  expect(editor.button('Edit')).toBeUndefined();
});

it('lets an order be saved that was opened offline, once there is a connection', async () => {
  editor.server.on('GET security/isAllowed', () => status(503));
  // Watched from before the opening, so that the retry set during it is recorded.
  const timers = vi.spyOn(globalThis, 'setTimeout');
  await editor.open('addOrder', '7155');
  expect(editor.button('Save')).toBeUndefined();

  editor.server.on('GET security/isAllowed', { success: true });
  // Takes the latest timer of ten seconds and runs its callback by hand, which spares the test the
  // wait. The new answer has to be in place by then.
  const [askAgain] = timers.mock.calls.findLast(([, wait]) => wait === 10_000)!;
  askAgain();
  await editor.ready();
  expect(editor.button('Save')).toBeDefined();
});
