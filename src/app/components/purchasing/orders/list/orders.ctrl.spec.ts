import { TestBed } from '@angular/core/testing';
import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import { later, type SentRequest, status } from '../../../../../testing/fake-server';
import { ListTest } from '../../../../../testing/list-test';
import { Clock } from '../../../../core/clock';
import { BackButton } from '../../../../core/frame/back-button';
import { OrderHandOver } from '../order-hand-over';
import { OrderList } from './order-list';
import { OrdersCtrl } from './orders.ctrl';

const ORDERS = 'GET TransactionServiceManager/transactions/orders';
const SEND = 'PUT TransactionServiceManager/transaction/send/9';
const DELETE = 'DELETE TransactionServiceManager/transaction/9';

describe('the order list', () => {
  it('shows the orders of the outlet chosen last, whatever comes late', async () => {
    const list = new OrderListTest();
    list.documents = [order('9'), order('10'), order('4', { outletId: '3' })];
    await list.begin(order('', { partnerName: 'Begun' }));
    await list.open();
    expect(list.rows).toEqual(['NOT SENT Begun']);
    await list.showTab('completed');
    expect(list.rows).toEqual(['NOT SENT Order 10', 'NOT SENT Order 9']);

    const late = later();
    list.server.on(ORDERS, () => late.promise);
    await list.refresh();
    list.server.on(ORDERS, list.documentsOf);
    await list.chooseOutlet('3');
    late.resolve([order('9')]);
    await list.ready();
    expect(list.rows).toEqual(['NOT SENT Order 4']);
    expect(list.text).toContain('In-Progress (0)');
    expect(list.titles).toEqual([]);
  });

  it('tests the connection and asks what the person may do on entry, not for another outlet or a refresh', async () => {
    const list = new OrderListTest();
    list.documents = [order('9'), order('4', { outletId: '3' })];
    const asked = () =>
      list.server.requests
        .filter(({ path }) => path === 'security/isAllowed')
        .map(({ query }) => query['action']);
    await list.open();
    expect(asked()).toEqual(['CAN_EDIT_TRANSACTIONS', 'CAN_SEND_REQUIRED_APPROVAL_ORDERS']);

    list.isConnected = false; // as a test would find it
    await list.chooseOutlet('3');
    expect([list.rows, list.canDelete, asked().length]).toEqual([['NOT SENT Order 4'], true, 2]);
    await list.refresh();
    expect([list.titles, asked().slice(2)]).toEqual([[], ['CAN_SEND_REQUIRED_APPROVAL_ORDERS']]);
  });

  it('asks again with a refresh who may order when the answer was lost', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    list.server.on('GET security/isAllowed', () => status(500));
    await list.open();
    expect(list.canDelete).toBe(false);
    list.server.on('GET security/isAllowed', { success: true });
    await list.refresh();
    expect(list.canDelete).toBe(true);
  });

  it('lets people order once it is known who may, though the first answer was lost', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    list.server.on('GET security/isAllowed', () => Promise.reject(new Error('Lost')));
    const timers = vi.spyOn(globalThis, 'setTimeout');
    await list.open();
    await list.refresh();
    expect(list.canDelete).toBe(false);
    list.server.on('GET security/isAllowed', { success: true });
    for (const [askAgain, wait] of [...timers.mock.calls]) if (wait === 3_000) askAgain();
    await list.ready();
    expect(list.canDelete).toBe(true);
    // When it opened, with the refresh, and once after that.
    const isOfEditing = ({ query }: SentRequest) => query['action'] === 'CAN_EDIT_TRANSACTIONS';
    expect(list.server.requests.filter(isOfEditing)).toHaveLength(3);
  });

  it('still lists the orders in progress offline, and calls no outlet empty', async () => {
    const list = new OrderListTest();
    await list.begin(order('', { partnerName: 'Begun' }));
    list.isConnected = false;
    await list.open();
    expect(list.rows).toEqual(['NOT SENT Begun']);
    expect(list.titles).toEqual(['No Connection']);
    await list.showTab('completed');
    expect(list.text).toContain('The orders could not be loaded');
    expect(list.text).not.toContain('There are no orders');

    list.isConnected = true;
    list.documents = [order('9')];
    await list.tryAgain();
    expect([list.rows, list.canDelete]).toEqual([['NOT SENT Order 9'], true]);
  });

  it('alone says that the orders could not be loaded: nobody takes it for a failure of what was saved before', async () => {
    const list = new OrderListTest();
    list.server.on(ORDERS, () => status(500));
    await list.open();
    expect(list.text).toContain('The orders could not be loaded');
    expect(list.titles).toEqual([]);
  });

  it('changes the tab under no finger while the device still reads the orders in progress', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    const headers = later<never[]>();
    vi.spyOn(list.store, 'getTransactionHeaders').mockReturnValueOnce(headers.promise);
    await list.open();
    expect(list.rows).toEqual(['NOT SENT Order 9']);
    expect(list.dialogs.loading()).toBe(true);
    headers.resolve([]);
    await list.ready();
    expect(list.dialogs.loading()).toBe(false);
  });

  it('shows no more than the hundred latest', async () => {
    const list = new OrderListTest();
    list.documents = Array.from({ length: 105 }, (_, index) => order(String(index + 1)));
    await list.open();
    expect(list.rows.at(0)).toBe('NOT SENT Order 105');
    expect(list.listed).toHaveLength(100);
    expect(list.listed.at(-1)?.partnerName).toBe('Order 6');
  });

  it.each<[string, unknown]>([
    ['Somebody else has to approve', { result: 'FAILED', payload: 'Somebody else has to approve' }],
    ['FAIL', { result: 'FAIL' }],
    ['ERROR', { result: 'ERROR', payload: '' }],
    ['check your vendor configuration', { status: 400 }],
    ['check your vendor configuration', status(500)],
  ])('keeps the copy of an order that is not sent: %s', async (reason, answer) => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    await list.begin(order('9'));
    list.server.on(SEND, answer);
    list.dialogs.answers['Warning'] = ['Yes'];
    await list.open();
    await list.showTab('completed');
    await list.tap('Send');
    expect(list.titles).toEqual(['Warning', 'Order Error']);
    expect(list.dialogs.shown.at(-1)?.text).toContain(reason);
    expect(list.text).toContain('In-Progress (1)');
  });

  it('says at once why an order is not sent, and looks at the list where no answer came', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    await list.open();
    list.server.on(ORDERS, () => later().promise).on(SEND, { result: 'FAILED' });
    await list.tap('Send');
    expect([list.titles, list.listings]).toEqual([['Order Error'], 1]);
    list.server.on(SEND, () => Promise.reject(new TypeError('The connection was lost')));
    await list.tap('Send');
    expect([list.titles.length, list.listings]).toEqual([2, 2]);
  });

  it('deletes the copy of an order once it is sent, or never offers it again', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    await list.begin(order('9'));
    list.server.on(SEND, () => {
      list.documents = [order('9', { sent: true })];
      return { result: 'SUCCESS' };
    });
    const removal = vi.spyOn(list.store, 'removeTransaction').mockRejectedValue(new Error('full'));
    list.dialogs.answers['Warning'] = ['No', 'Yes'];
    await list.open();
    await list.showTab('completed');
    await list.tap('Send');
    expect(list.server.calls).not.toContain(SEND);
    await list.tap('Send');
    expect(list.rows).toEqual(['SENT Order 9']);
    expect(list.text).toContain('In-Progress (0)');
    expect(await list.store.getInProgressOrders('9')).toHaveLength(1);

    removal.mockRestore();
    await list.open();
    expect(await list.store.getInProgressOrders('9')).toEqual([]);
  });

  it('leaves it to the editor to replace a new order that was begun before', async () => {
    const list = new OrderListTest();
    await list.begin(order('9'));
    const localId = await list.begin(order(''));
    await list.open();
    list.dialogs.answers['Resuming Order'] = ['Resume', 'Overwrite'];
    await list.orderFrom('71');
    expect(list.wentTo.at(-1)).toMatchObject({ orderState: 'viewInProgressOrder', id: localId });
    await list.orderFrom('71');
    expect(list.wentTo.at(-1)).toMatchObject({ orderState: 'addOrder', id: '71' });
    expect(list.handOver.replacedOrder()).toBe(localId);
    expect(await list.store.getInProgressOrders(localId)).toHaveLength(1);

    await list.orderFrom('72');
    expect(list.wentTo.at(-1)).toMatchObject({ orderState: 'addOrder', id: '72' });
    expect(list.handOver.replacedOrder()).toBeNull();
  });

  it('goes on with the copy of an order, and deletes no order that has one', async () => {
    const list = new OrderListTest();
    list.documents = [order('9', { originatingTransactionId: '5' })];
    await list.begin(order('9', { originatingTransactionId: '5' }));
    await list.open();
    await list.showTab('completed');
    await list.tap('Edit');
    expect(list.wentTo).toEqual([
      { orderState: 'viewInProgressOrder', id: '9', originatingTransactionId: '5' },
    ]);
    list.dialogs.answers['Remove Order'] = ['Delete'];
    await list.tap('Delete');
    expect(list.titles).toEqual(['Remove Order', 'Existing Order']);
    expect(list.server.calls).not.toContain(DELETE);

    await list.showTab('in-progress');
    list.dialogs.answers['Remove Local Order'] = ['Delete', 'Delete'];
    vi.spyOn(list.store, 'removeTransaction').mockRejectedValueOnce(new Error('disk full'));
    await list.tap('Delete');
    expect(list.titles.at(-1)).toBe('Error');
    await list.tap('Delete');
    expect(list.text).toContain('There are no in-progress orders');

    await list.showTab('completed');
    await list.tap('Edit');
    expect(list.wentTo.at(-1)).toMatchObject({ orderState: 'viewOrder', id: '9' });
  });

  it('says when an order could not be deleted, and takes a deleted one off the list', async () => {
    const list = new OrderListTest();
    list.documents = [order('9')];
    await list.open();
    list.dialogs.answers['Remove Order'] = ['Delete', 'Delete', 'Delete'];
    for (const [answer, text] of [
      [{ result: 'FAILED', payload: 'Sent by telephone' }, 'Sent by telephone'],
      [status(500), 'An error occurred while deleting transaction. Please try again later!'],
    ]) {
      list.server.on(DELETE, answer);
      await list.tap('Delete');
      expect(list.dialogs.shown.at(-1)).toMatchObject({ title: 'Error', text });
    }
    list.server.on(DELETE, { result: 'SUCCESS' }).on(ORDERS, () => status(500));
    await list.tap('Delete');
    expect(list.rows).toEqual([]);
    expect(list.text).toContain('The orders could not be refreshed');
  });
});

class OrderListTest extends ListTest<OrdersCtrl> {
  constructor() {
    super(OrdersCtrl, { provide: BackButton, useValue: { goBack: () => undefined } });
    this.server.on(ORDERS, this.documentsOf);
    vi.spyOn(TestBed.inject(Clock), 'today').mockReturnValue('2024-03-05');
  }

  get handOver(): OrderHandOver {
    return TestBed.inject(OrderHandOver);
  }

  /** Also those whose rows are built when they are scrolled to. */
  get listed(): readonly TransactionHeader[] {
    return this.screen!.debugElement.injector.get(OrderList).orders.entries()!;
  }

  /** How often the service was asked for orders. */
  get listings(): number {
    return this.server.calls.filter((call) => call === ORDERS).length;
  }

  /** Leaves an order in progress on the device. */
  begin(transactionHeader: TransactionHeader): Promise<string> {
    return this.store.copyTransaction({ transactionHeader, transactionLines: [] });
  }

  chooseOutlet(outletId: string): Promise<void> {
    return this.choose('ion-select', outletId);
  }

  async orderFrom(supplierId: string): Promise<void> {
    this.screen!.componentInstance['addOrder'](supplierId);
    await this.ready();
  }

  refresh(): Promise<void> {
    return this.click('[name=refresh-outline]');
  }
}

/** An order of the outlet 2 from the supplier 71; one without an id is new on the device. */
function order(id: string, more: Partial<TransactionHeader> = {}): TransactionHeader {
  return {
    id,
    typeId: '16',
    outletId: '2',
    partnerCompanyId: '71',
    partnerName: `Order ${id}`,
    transactionDate: '2024-03-05',
    dueDate: '2024-03-06',
    sent: false,
    netTotal: 0,
    taxTotal: 0,
    ...more,
  };
}
