/*
 * Exercises the dispatch screen through its rendered page, with a fake server that records the
 * requests and dialogs that are answered from a prepared list. The first tests check how quantity
 * texts are read and when leaving asks a question. The others share an order, a server and a
 * screen which are built anew before each test; a test changes the order or a server answer first
 * and then acts. Some create the screen a second time, because the first has already loaded the
 * order.
 */
import { signal } from '@angular/core';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StateService, TransitionService } from '@uirouter/core';
import { vi } from 'vitest';
import { ApiService } from '../../../../../common/api.service';
import type { Transaction } from '../../../../../common/transactions/transaction-records';
import { fakePlatform } from '../../../../../testing/fake-platform';
import { FakeServer, status } from '../../../../../testing/fake-server';
import { sampleLine, sampleOrder } from '../../../../../testing/order-editor';
import { screenReady } from '../../../../../testing/screen-ready';
import { TestDialogs } from '../../../../../testing/test-dialogs';
import { TestScreen } from '../../../../../testing/test-screen';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { type ResidualChoice, ResidualItems } from '../../residual-items';
import { DispatchSalesOrderCtrl } from './dispatch-sales-order.ctrl';
import { isUnexpected, quantityIn } from './dispatched-order';

const POST = 'POST TransactionServiceManager/transaction';
const DETAIL = 'GET TransactionServiceManager/transaction/detail';

describe('a quantity to dispatch', () => {
  // The line still waits for 10 - 4.005 = 5.995, so exactly 5.995 passes and 6 is asked about.
  // Empty text gives null and unreadable or negative text gives undefined; isUnexpected counts
  // both as Infinity, so both are asked about. A comma is a decimal sign in "5,5", but "1,500"
  // could be read in two ways and is no quantity.
  it.each([
    ['', null, true],
    ['0', 0, false],
    ['5,5', 5.5, false],
    ['5.995', 5.995, false],
    ['6', 6, true],
    ['-1', undefined, true],
    ['six', undefined, true],
    ['1,500', undefined, true],
  ])('typed as "%s" is %s; to be asked about: %s', (text, quantityOut, isAskedAbout) => {
    const line = sampleLine('Bun', { quantityOrdered: 10, quantityDelivered: 4.005 });
    expect(quantityIn(text)).toBe(quantityOut);
    expect(isUnexpected({ ...line, quantityOut })).toBe(isAskedAbout);
  });
});

it('is not left without a question when only its date was changed', async () => {
  const screen = new TestScreen({ id: '82' });
  const order = sampleOrder({ id: '82', dueDate: '2024-03-05' }, [sampleLine('Bun', { id: '1' })]);
  screen.server.on(DETAIL, order);
  await screen.open(DispatchSalesOrderCtrl);
  await screen.type('Date', '2024-03-06');
  expect(await screen.asksBeforeLeaving()).toBe(true);
  // Typing the first date again removes the question: the present values are compared with the
  // loaded ones, and having touched a field is not enough.
  await screen.type('Date', '2024-03-05');
  expect(await screen.asksBeforeLeaving()).toBe(false);
});

describe('the dispatch', () => {
  // Tests reassign or alter this variable, and the detail request answers with whatever it holds
  // at that moment.
  let order: Transaction;
  let server: FakeServer;
  let screen: ComponentFixture<DispatchSalesOrderCtrl>;
  const wentTo: string[] = [];

  beforeEach(async () => {
    // The array is shared by the tests of this block, so visits from the test before must be
    // removed.
    wentTo.length = 0;
    order = sampleOrder({ id: '82', partnerName: 'Quayside', dueDate: '2024-03-05' }, [
      sampleLine('Bun', { id: '1', quantityOrdered: 10, quantityWrittenOff: 0.1 }),
      sampleLine('Pie', { id: '2', quantityOrdered: 3 }),
    ]);
    // The order is given as a function, so that it is read at each request and not once here.
    server = new FakeServer().on('GET server/ping', {}).on(DETAIL, () => order);
    // The lines need a page with a height.
    vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(600);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        server.provider,
        ...fakePlatform(),
        { provide: Dialogs, useClass: TestDialogs },
        { provide: StateService, useValue: { go: async (state: string) => wentTo.push(state) } },
        { provide: TransitionService, useValue: { onBefore: () => () => undefined } },
        {
          provide: CURRENT_SCREEN,
          useValue: { state: {}, params: { id: '82' }, shown: signal(true) },
        },
      ],
    });
    // Months count from zero, so this is March 5, 2024, the due date of the order. Without it each
    // save would also ask about the date.
    vi.spyOn(TestBed.inject(Clock), 'now').mockReturnValue(new Date(2024, 2, 5).getTime());
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    screen = TestBed.createComponent(DispatchSalesOrderCtrl);
    // The helper is declared further down, which works because this callback runs only after the
    // whole describe body has been evaluated.
    await ready();
  });

  const ready = async () => {
    await screenReady(screen);
  };
  const page = () => screen.nativeElement as HTMLElement;
  // Looked up afresh on each call, in the order of the rows, so index 0 is the Bun and 1 the Pie.
  const fields = () => [...page().querySelectorAll<HTMLIonInputElement>('.line ion-input')];
  const save = () => page().querySelector('[name=checkmark-outline]')!.closest('ion-button')!;
  const tap = async (button: HTMLElement) => {
    button.click();
    await ready();
  };
  const dispatchAll = () => tap(page().querySelector<HTMLElement>('.heading ion-button')!);
  // Does not wait for the page to settle. A following tap does that, or the test has to await it
  // itself.
  const type = (index: number, value: string) =>
    fields()[index].dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
  const answer = async (choice: ResidualChoice | null) => {
    // The component provides its own ResidualItems, so the instance has to come from its injector;
    // the one asked here must be the one that is waiting for an answer.
    screen.debugElement.injector.get(ResidualItems).answer(choice);
    await ready();
  };
  // Pings and detail requests are left out, so that this counts attempts to book.
  const sent = () => server.requests.filter(({ method }) => method === 'POST');
  const dialogs = () => TestBed.inject(Dialogs) as TestDialogs;

  it('begins with all that is outstanding, and writes off the rest only at the service', async () => {
    expect(save().disabled).toBe(true);
    await dispatchAll();
    // The Bun waits for 10 ordered less 0.1 written off, which is 9.9.
    expect(fields().map(({ value }) => value)).toEqual(['9.9', '3']);
    type(0, '9.5');
    // An emptied field is null and not zero, so saving has to ask before it goes on.
    type(1, '');
    server.on(POST, { result: 'FAILED' });
    await tap(save());
    // Nothing is said of the pies.
    expect([dialogs().shown.at(-1)!.text, sent()]).toEqual([
      expect.stringContaining('Are you sure'),
      [],
    ]);
    // With a yes to the unexpected quantity, the save goes on to the residual dialog, which has to
    // be answered separately.
    dialogs().answers[''] = ['Yes'];
    await tap(save());
    await answer('closeOrder');
    // A refused post keeps the person on the screen with the save button enabled, so that the same
    // dispatch can be tried again.
    expect(dialogs().shown.at(-1)!.title).toBe('Submission Error');
    expect([save().disabled, wentTo]).toEqual([false, []]);

    // Now 9.5 is below 9.9 and 3 equals what is outstanding, so no question about quantities comes
    // up. Only the rest of the Bun is left for the residual dialog.
    type(1, '3');
    server.on(POST, { result: 'SUCCESS' });
    await tap(save());
    await answer('closeOrder');
    const lines = sent().map(({ body }) => body.transactionLines);
    // In the first attempt nothing was said of the Pie, so closing the order writes off all 3 of
    // it.
    expect(lines[0]).toMatchObject([{}, { quantityOut: null, quantityWrittenOff: 3 }]);
    // The Bun had 0.1 written off and leaves 9.9 - 9.5 = 0.4 open, which makes 0.5 in total. The
    // Pie goes out in full, so nothing of the first attempt's write-off may linger.
    expect(lines[1]).toMatchObject([
      { quantityOut: 9.5, quantityWrittenOff: 0.5, delivered: true, dirtyLine: true },
      { quantityOut: 3, quantityWrittenOff: 0, delivered: true, dirtyLine: true },
    ]);
    expect(sent()[1].body.transactionHeader).toMatchObject({
      delivered: true,
      hasDirtyLines: true,
      dueDate: '2024-03-05',
    });
    expect(wentTo).toEqual(['tab.salesOrders']);
  });

  it('keeps what was typed, also when that is the figure it came with, and fills what was emptied', async () => {
    // Each line arrives with a quantity of 2 while 9 is outstanding, so a kept figure can be told
    // from a filled one.
    order.transactionLines = ['Bun', 'Pie', 'Tart', 'Roll'].map((name) =>
      sampleLine(name, { id: name, quantityOrdered: 9, quantityOut: 2 }),
    );
    screen = TestBed.createComponent(DispatchSalesOrderCtrl);
    await ready();
    type(0, '4');
    // The same figure as the loaded one still counts as typed, and must survive the fill.
    type(1, '2');
    type(2, '');
    const quantities = () => fields().map(({ value }) => value);
    await dispatchAll();
    // The typed 4 and 2 stay. The emptied Tart and the untouched Roll both become 9.
    expect(quantities()).toEqual(['4', '2', '9', '9']);
    // A typed zero is a decision and not an empty field, so filling again leaves it alone.
    type(3, '0');
    await dispatchAll();
    expect(quantities()).toEqual(['4', '2', '9', '0']);
  });

  it('shows what is sent of a line that was dispatched before', async () => {
    // Changes the very object that the server hands out, so the screen has to be created again to
    // load it.
    Object.assign(order.transactionLines[1], { delivered: true, quantityOut: 1 });
    screen = TestBed.createComponent(DispatchSalesOrderCtrl);
    await ready();
    const dispatched = () => page().querySelectorAll('.line')[1].querySelectorAll('.figure')[1];
    expect(dispatched().textContent).toBe('1');
    await dispatchAll();
    server.on(POST, { result: 'SUCCESS' });
    await tap(save());
    const [, { quantityOut }] = sent()[0].body.transactionLines;
    // The figure on the page must agree with the body that was posted, whatever the earlier
    // dispatch had put there.
    expect(dispatched().textContent).toBe(String(quantityOut));
  });

  it('is booked once when the answer was lost', async () => {
    // The server books the order and then breaks the connection. From here on the detail request
    // returns the booked order, marked as delivered.
    server.on(POST, ({ body }: { body: Transaction }) => {
      order = body;
      throw new TypeError('The connection was lost');
    });
    await dispatchAll();
    await tap(save());
    expect(dialogs().shown.at(-1)!.title).toBe('Submission Error');
    await tap(save());
    // Two saves make one post: the second finds the stored order with equal quantities, takes it
    // as saved and leaves the screen.
    expect([sent().length, wentTo]).toEqual([1, ['tab.salesOrders']]);
  });

  it('asks about another day, and leaves out what is no quantity', async () => {
    await dispatchAll();
    const date = page().querySelector('.heading ion-input')!;
    // An empty date differs from today as well, so it leads to the question about the date.
    date.dispatchEvent(new CustomEvent('ionInput', { detail: { value: '' } }));
    // An ambiguous number stops the save before any question is asked, with a message naming the
    // line.
    type(0, '1,500');
    await tap(save());
    expect(dialogs().shown.at(-1)!.text).toBe('Bun: Is it 1500 or 1.500?');
    // A negative number passes the check of the field but is no quantity, so it comes up as
    // unexpected.
    type(0, '-6');
    // The answers are used up in order: the first save takes Yes and Cancel and sends nothing, the
    // second takes Yes and Save.
    dialogs().answers[''] = ['Yes', 'Cancel', 'Yes', 'Save'];
    await tap(save());
    expect(dialogs().shown.at(-1)!.text).toContain('Dispatch date is not the same');
    expect(sent()).toEqual([]);
    server.on(POST, { result: 'SUCCESS' });
    await tap(save());
    // The quantity is undefined, which JSON leaves out, so the service receives no figure for this
    // line.
    expect(sent()[0].body.transactionLines[0]).not.toHaveProperty('quantityOut');
  });

  it('says that the order could not be loaded, and loads it again', async () => {
    server.on(DETAIL, status(503));
    screen = TestBed.createComponent(DispatchSalesOrderCtrl);
    await ready();
    expect(page().textContent).toContain('The order could not be loaded');
    // Replaces the failing answer, so that the button in the failure notice can load both lines.
    server.on(DETAIL, () => order);
    await tap(page().querySelector<HTMLElement>('not-loaded ion-button')!);
    expect(fields()).toHaveLength(2);
  });
});
