/*
 * Drives whole submissions of an order through the editor, against a fake server that keeps what
 * it accepts, so that the request and the result at the service can both be checked. The variable
 * orders is that memory: accept writes it, the list and detail routes read it, and start empties
 * it together with the editor. The groups cover written orders, first sendings on a device with
 * photo and delivery days, and deliveries that others may receive too. Since save returns while a
 * question is still open, a test answers it through the dialogs, the photo menu or ResidualItems
 * and then goes on.
 */
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import type { Transaction } from '../../../../../../common/transactions/transaction-records';
import { Camera } from '../../../../../../platform/ports';
import type { FakeCamera } from '../../../../../../testing/fake-platform';
import { later, type SentRequest, status } from '../../../../../../testing/fake-server';
import { OrderEditorTest, sampleLine, storedOrder } from '../../../../../../testing/order-editor';
import { ResidualItems } from '../../../residual-items';
import { OrderInHand } from '../order-in-hand';
import { OrderOpening } from '../order-opening';
import { OrderPhotos } from './order-photos';
import { OrderSubmission } from './order-submission';

const ACCEPT = 'POST transaction/accept';
const DETAIL = 'GET TransactionServiceManager/transaction/detail';
const FISH = { deliveryTemperatureLimitId: '3' };

let editor: OrderEditorTest;
/** What the service has. */
let orders: Transaction[];

/** Stores an order as the service does, and books what was received. */
function accept({ body }: SentRequest) {
  const { transactionHeader: header, transactionLines, deletedTransactionLines = [] } = body;
  // An order without an id gets the next number, so the first one becomes 1000, the id that the
  // photo tests expect in their upload paths. An order that brings its id replaces the stored
  // version.
  const id: string = header.id ?? String(1000 + orders.length);
  const before = orders.find((order) => order.transactionHeader.id === id);
  // Starts from the stored lines, and a line goes only when deletedTransactionLines names it. A
  // request that merely leaves a line out keeps it here, so a forgotten deletion shows in the
  // tests.
  const lines = new Map(before?.transactionLines.map((line) => [line.id, line]));
  for (const line of deletedTransactionLines) lines.delete(line.id);
  for (const line of transactionLines) {
    // A line without an id counts as new. A known line that was sent again without its id would
    // therefore appear twice.
    const lineId = line.id ?? `${id}-${lines.size}`;
    // Adds to the delivered figure in the request, not to the stored one: delivered 0 and received
    // 3 give 3. The received figure is then cleared, because it has been booked.
    const quantityDelivered = line.quantityDelivered + (line.quantityReceived ?? 0);
    lines.set(lineId, { ...line, id: lineId, quantityDelivered, quantityReceived: null });
  }
  orders = [
    ...orders.filter((order) => order !== before),
    {
      transactionHeader: { ...header, id, originatingTransactionId: id },
      transactionLines: [...lines.values()],
    },
  ];
  return { result: 'SUCCESS', payload: id };
}

/** The service stores the order, and its answer is lost. */
function acceptInSilence(request: SentRequest): never {
  accept(request);
  throw new TypeError('The connection was lost');
}

function start(facts = {}): void {
  editor = new OrderEditorTest(facts);
  orders = [];
  // The routes look at orders when they are called, so a test may replace an entry after the start
  // and the editor finds it at its next request. An unknown transactionId gives undefined.
  editor.server
    .on(ACCEPT, accept)
    .on('GET TransactionServiceManager/transactions/orders', () =>
      orders.map(({ transactionHeader }) => transactionHeader),
    )
    .on(DETAIL, ({ query }: SentRequest) =>
      orders.find((order) => order.transactionHeader.id === query['transactionId']),
    );
}

const sent = () => editor.server.requests.filter(({ path }) => path === 'transaction/accept');
/**
 * The store lists an order as in progress until it has been saved, so an empty list means that the
 * working copy was removed.
 */
const isGone = async () => !(await editor.store.getInProgressTransactions()).length;
const isSaving = () => editor.service(OrderInHand).isSaving();
/** Begins to save, and waits until the order is saved or a question waits. */
const save = async () => {
  // Not awaited, because the promise stays open as long as a question waits for its answer, and
  // the test could then never give that answer.
  void editor.service(OrderSubmission).save();
  await editor.ready();
};
const ordered = () =>
  orders.map(({ transactionLines }) =>
    transactionLines.map((line) => [line.productId, line.quantityOrdered]),
  );

describe('an order that is written', () => {
  beforeEach(async () => {
    start();
    await editor.open('addOrder', '7155');
    await editor.type('Cod', '5');
    await editor.type('Eel', '2');
    // Forgets the navigation so far, so that a test sees only where the saving leads.
    editor.wentTo.length = 0;
  });

  it('is sent with what the copy holds, whatever is listed; then the copy goes and the list opens', async () => {
    await editor.service(OrderSubmission).save();
    const { transactionHeader, transactionLines } = sent()[0].body;
    expect(transactionHeader).toMatchObject({ dueDate: '2024-03-06', netTotal: 210, userId: '77' });
    expect(transactionHeader).not.toHaveProperty('id');
    expect(transactionLines).toMatchObject([{ quantityOrdered: 5 }, { quantityOrdered: 2 }]);
    expect(sent()[0].query).toEqual({});
    expect(await isGone()).toBe(true);
    expect(editor.wentTo).toEqual([['tab.orders', {}]]);
    expect(editor.popups).toEqual([]);
  });

  it('is sent once by two taps', async () => {
    const answer = later<unknown>();
    // Holds the first answer back. The second save then finds isSaving still true and returns from
    // run before it reads or sends anything.
    editor.server.on(ACCEPT, answer.promise);
    await save();
    await save();
    expect(isSaving()).toBe(true);
    answer.resolve({ message: 'SUCCESS' });
    await editor.ready();
    expect(sent()).toHaveLength(1);
    expect(isSaving()).toBe(false);
  });

  // A refusal is a request that succeeds with FAIL in its body, and its reason is shown as text. A
  // status 400 makes the request itself fail, and its reason is put into markup, so it must be
  // escaped. In both cases the message is preferred to the payload; a refusal with neither gets a
  // general sentence.
  it.each<[string, unknown, string]>([
    ['refused', { result: 'FAIL', message: 'Closed on Mondays' }, 'Closed on Mondays'],
    ['refused without a message', { result: 'FAIL', payload: 'Closed today' }, 'Closed today'],
    ['refused without a reason', { result: 'FAIL' }, 'Please check what you entered'],
    ['in error', status(400, { message: 'No <date>' }), '<b>No &lt;date&gt;</b>'],
    ['in error without a message', status(400, { payload: 'No date' }), '<b>No date</b>'],
  ])('stays as it was when it is %s, and can be sent again', async (_what, answer, reason) => {
    editor.server.on(ACCEPT, answer);
    await save();
    const { title, text, markup } = editor.dialogs.shown.at(-1)!;
    expect(title).toBe('Submission Error');
    expect(text ?? markup).toContain(reason);
    expect(isSaving()).toBe(false);

    editor.server.on(ACCEPT, accept);
    // A refusal has turned the mode from edit to view, so the order is taken up for writing again
    // before the second attempt.
    await editor.service(OrderOpening).workOn('edit');
    await editor.ready();
    expect(editor.lines).toEqual(['Cod 5', 'Eel 2', 'Hake 0']);
    await save();
    expect(ordered()).toEqual([
      [
        ['p-Cod', 5],
        ['p-Eel', 2],
      ],
    ]);
    expect(await isGone()).toBe(true);
  });

  it('is one order at the service when the answer was lost, also after the editor was closed', async () => {
    editor.server.on(ACCEPT, acceptInSilence);
    await save();
    expect(editor.popups).toEqual(['Submission Error']);
    expect(await isGone()).toBe(false);

    editor.server.on(ACCEPT, accept);
    // Reopened by its localId, since the answer that would have told the device the service's id
    // was lost.
    const { localId } = (await editor.stored()).header;
    await editor.open('viewInProgressOrder', localId);
    await editor.type('Cod', 'x8');
    await editor.type('Eel', 'x');
    await editor.type('Hake', '1');
    await save();
    // One order with these two lines proves three things. The second request carried the id of the
    // stored order, or accept would have added another one; Cod carried its line id, or it would
    // be there twice; and Eel was named as deleted, or accept would have kept it.
    expect(ordered()).toEqual([
      [
        ['p-Cod', 8],
        ['p-Hake', 1],
      ],
    ]);
    expect(await isGone()).toBe(true);
  });

  it('is not sent without products or a connection', async () => {
    await editor.type('Cod', 'x');
    await editor.type('Eel', 'x');
    await save();
    // Only the second save meets the failing ping. The first gets past the connection and stops at
    // the empty list, while the second stops at the connection, which send checks before it builds
    // the order.
    editor.server.on('GET server/ping', status(503));
    await save();
    expect(editor.popups).toEqual(['Submission Error', 'Cannot Connect To Server']);
    expect([sent(), isSaving()]).toEqual([[], false]);
  });
});

describe('the first sending of an order on a device', () => {
  beforeEach(() => start({ hasDevice: true, platform: 'android' }));

  const typesWithPhoto = (value: string) =>
    editor.server.on('GET settings/2/TRANSACTION_FORCE_UPLOAD_IMAGE', { value });
  const write = async () => {
    await editor.open('addOrder', '7155');
    await editor.type('Cod', '5');
  };
  const photos = () => editor.service(OrderPhotos).documents;
  const tap = async (title: string) => {
    // The menu opens in the course of the submission, some asynchronous steps after save, so the
    // tap has to wait for it.
    await vi.waitFor(() => expect(photos().menuShown()).toBe(true));
    photos()
      .menu()
      .items.find((item) => item.title === title)!
      .action(new Event('click'));
    // Closed only after the action has begun: a menu that closes without a choice ends the
    // submission, as the rows with 'close' below show.
    photos().closeMenu();
    await editor.ready();
  };

  // The columns give the types that need a photo, what happens at the camera or the menu, the
  // dialogs expected and the number of orders sent. Backing out of the camera lets the order go
  // when the photo is optional and holds it back when it is required. Closing the menu holds it
  // back either way.
  it.each<[string, string, FakeCamera['next'] | 'close', string[], number]>([
    ['without a photo', '', 'go back', ['Upload an image'], 1],
    ['with a photo', '', 'take', ['Upload an image', 'Success'], 1],
    ['not at all', '', 'close', ['Upload an image'], 0],
    ['with the photo it needs', '15,16', 'take', ['Info', 'Success'], 1],
    ['not without the photo it needs', '15,16', 'go back', ['Info', 'Warning'], 0],
    ['not when its menu is closed', '15,16', 'close', ['Info'], 0],
  ])('goes out %s (%o, %s)', async (_what, types, next, popups, posts) => {
    typesWithPhoto(types);
    editor.dialogs.answers['Upload an image'] = ['Yes'];
    // 1000 is the id that accept gives to the first order, so the photo can go to this path only
    // once the order has been stored.
    editor.server.on('POST documents/upload/2/2/1000/202', {}).on('GET documents/list/2/1000', []);
    await write();
    await save();
    if (next === 'close') {
      await vi.waitFor(() => expect(photos().menuShown()).toBe(true));
      photos().closeMenu();
      await editor.ready();
    } else {
      (TestBed.inject(Camera) as FakeCamera).next = next;
      await tap('Take photo');
    }
    // Posting and uploading still run after the tap, so the test waits for the flag that run
    // clears at the very end.
    await vi.waitFor(() => expect(isSaving()).toBe(false));
    expect(editor.popups).toEqual(popups);
    expect(sent()).toHaveLength(posts);
    expect(await isGone()).toBe(posts === 1);
    const uploads = editor.server.calls.filter((call) => call.startsWith('POST documents'));
    expect(uploads).toHaveLength(popups.includes('Success') ? 1 : 0);
  });

  it('keeps its photo for later when the app gets no further than the order', async () => {
    editor.dialogs.answers['Upload an image'] = ['Yes'];
    await write();
    await save();
    (TestBed.inject(Camera) as FakeCamera).next = 'take';
    // The detail fails only from here on, when the photo menu is already open. The order still
    // reaches accept, but the submission ends in an error before the photo has gone up.
    editor.server.on(DETAIL, () => status(503));
    await tap('Take photo');
    await vi.waitFor(() => expect(isSaving()).toBe(false));
    expect(editor.popups).toEqual(['Upload an image', 'Submission Error']);

    // With the detail back, order 1000 opens from the service, and its menu offers the photo that
    // stayed on the device.
    editor.server
      .on(DETAIL, () => orders[0])
      .on('GET documents/list/2/1000', [])
      .on('POST documents/upload/2/2/1000/202', {});
    await editor.open('viewOrder', '1000');
    photos().showMenu(() => undefined);
    await tap('Send unsent photo');
    await vi.waitFor(() => expect(editor.popups.at(-1)).toBe('Success'));
    expect(editor.server.calls).toContain('POST documents/upload/2/2/1000/202');
  });

  it('waits for a due date on which the supplier comes, also when it was written offline', async () => {
    const schedule = 'GET inventory/deliverySchedule/supplier/7155';
    // While the order is written the schedule cannot be read, so the days are still unknown when
    // it is saved and must be asked for then.
    editor.server.on(schedule, () => status(503));
    await write();
    const days = later<unknown>();
    editor.server.on(schedule, days.promise);
    const dueDate = editor.page.querySelector('ion-input[type=date]') as HTMLIonInputElement;
    const choose = async (day: string) => {
      dueDate.value = day;
      dueDate.dispatchEvent(new CustomEvent('ionChange', { detail: { value: day } }));
      await editor.ready();
    };
    // The due date is a Wednesday. Saving waits for the schedule, and once Monday and Thursday
    // arrive it stops with the list of valid days instead of sending.
    await save();
    // What somebody typed now would not be sent.
    expect(editor.dialogs.loading()).toBe(true);
    days.resolve({ days: [{ dayOfWeek: 'MONDAY' }, { dayOfWeek: 'THURSDAY' }] });
    await editor.ready();
    expect(editor.dialogs.loading()).toBe(false);
    expect(editor.dialogs.shown.at(-1)).toMatchObject({
      subtitle: 'Valid days',
      text: 'MONDAY\nTHURSDAY',
    });
    // A Monday is on the list, yet this one is refused. The copy keeps the former date, and saving
    // stays disabled until an acceptable day is chosen.
    await choose('2024-03-04');
    expect(editor.popups.at(-1)).toBe('Warning');
    expect(editor.service(OrderSubmission).disableSaveOrder()).toBe(true);
    expect((await editor.stored()).header.dueDate).toBe('2024-03-06');

    // This Thursday is accepted: it goes into the copy at once, and the next save sends it.
    await choose('2024-03-07');
    expect((await editor.stored()).header.dueDate).toBe('2024-03-07');
    editor.dialogs.answers['Upload an image'] = ['No'];
    await save();
    expect(sent()[0].body.transactionHeader.dueDate).toBe('2024-03-07');
  });
});

describe('a delivery', () => {
  const check = { temperature: 4, compliant: true };

  beforeEach(async () => {
    start();
    // Due today by the clock of the tests, so no question about the day comes up unless a test
    // changes the due date.
    const { transactionHeader } = storedOrder({ sent: true, dueDate: '2024-03-05' });
    const line = (name: string, id: string, more = {}) =>
      sampleLine(name, { id, transactionId: '900', quantityOrdered: 5, ...more });
    // Both lines expect 5. Cod alone has a temperature limit, so it needs a measurement as soon as
    // some of it is received, and Eel never does.
    orders = [
      { transactionHeader, transactionLines: [line('Cod', '901', FISH), line('Eel', '902')] },
    ];
    await editor.open('viewOrder', '900');
    await editor.service(OrderOpening).workOn('receive');
    await editor.ready();
    editor.wentTo.length = 0;
  });

  // Writes into the copy, past the fields on screen. That is enough, because a submission reads
  // its lines from the copy.
  const receive = (localId: string, quantityReceived: number) =>
    editor.copy.storeLine(localId, { quantityReceived });
  // The check alone would count as one from an earlier delivery; tempCompliant is what marks it as
  // made at this one.
  const measure = () =>
    editor.copy.storeLine('901', { tempCompliant: '4', haccpTemperatureCheck: check as never });
  const answer = async (choice: 'leaveResidual' | 'closeOrder' | null) => {
    editor.service(ResidualItems).answer(choice);
    await editor.ready();
  };
  const booked = () => orders[0].transactionLines.map((line) => line.quantityDelivered);
  // Changes only what the service holds. The editor learns of it when a submission reads the
  // detail again.
  const receiveElsewhere = (quantityDelivered: number) => {
    const [cod, eel] = orders[0].transactionLines;
    orders[0] = { ...orders[0], transactionLines: [cod, { ...eel, quantityDelivered }] };
  };

  // Cod is complete but not measured, so the first save stops at the reminder, before any question
  // about the rest. Once it is measured, the 1.5 Eel that remain of 5 after 3.5 are asked about,
  // and an answer of null ends the attempt with nothing sent.
  it('needs its temperatures, and a word about what has not come', async () => {
    await receive('901', 5);
    await receive('902', 3.5);
    await save();
    expect(editor.popups).toEqual(['Action Required']);
    await measure();
    await save();
    const { outstandingArray, isOpen } = editor.service(ResidualItems);
    expect(outstandingArray()).toMatchObject([
      { line: { id: '902' }, outstandingAfterReceipt: 1.5 },
    ]);
    await answer(null);
    expect([isOpen(), isSaving(), sent()]).toEqual([false, false, []]);

    // Leaving the rest writes nothing off: Eel goes out with 3.5 received and is not marked as
    // delivered, so 1.5 stay expected.
    await save();
    await answer('leaveResidual');
    expect(sent()[0].body.transactionLines).toMatchObject([
      { haccpTemperatureCheck: { temperature: 4 }, quantityReceived: 5 },
      { quantityReceived: 3.5, quantityWrittenOff: 0, delivered: false },
    ]);
    expect(await isGone()).toBe(true);
  });

  it("waits for the partner's totals to be amounts, also after a restart", async () => {
    const type = async (value: string) => {
      const fields = [...editor.page.querySelectorAll('ion-input')];
      const field = fields.find(({ label }) => label === 'Partner Net')!;
      field.dispatchEvent(new CustomEvent('ionInput', { detail: { value } }));
      await editor.ready();
    };
    await type('1,234.50');
    await save();
    expect(editor.popups).toEqual(['Invalid Partner Total']);
    await editor.open('viewInProgressOrder', '900');
    // The reopened order is in the mode for writing. The unclear total must be noticed on that
    // path too, or the order would go out as one that was merely written.
    await save();
    expect(editor.popups).toEqual(['Invalid Partner Total', 'Invalid Partner Total']);
    expect([isSaving(), sent()]).toEqual([false, []]);

    // A comma before the decimals is a clear amount, so 1234,50 is sent as 1234.5, while 1,234.50
    // was turned down.
    await type('1234,50');
    await save();
    await answer('leaveResidual');
    expect(sent()[0].body.transactionHeader.partnerNetTransactionTotal).toBe(1234.5);
  });

  it('writes nothing off until the service has it', async () => {
    await receive('902', 3);
    // The order is now due on another day than today, which brings one more question after the one
    // about the rest. It is not confirmed here, although closing the order was already chosen.
    editor.service(OrderInHand).header.update((header) => ({ ...header!, dueDate: '2024-03-04' }));
    await save();
    await answer('closeOrder');
    expect(editor.dialogs.shown.at(-1)!.markup).toContain('<b>Mon, Mar 4, 2024</b>');
    expect([isSaving(), sent()]).toEqual([false, []]);
    await receive('902', 5);
    editor.dialogs.answers[''] = ['Save'];
    await save();
    // Only Cod is open now. The earlier choice to close the order has left no trace in the copy:
    // the 2 Eel that were missing then are not written off in the request below.
    expect(editor.service(ResidualItems).outstandingArray()).toMatchObject([
      { line: { id: '901' } },
    ]);
    await answer('closeOrder');
    // None of the 5 Cod have come, so all 5 are written off and the line counts as delivered. Eel
    // is complete and loses nothing.
    expect(sent()[0].body.transactionLines).toMatchObject([
      { id: '901', quantityWrittenOff: 5, delivered: true },
      { id: '902', quantityWrittenOff: 0, quantityReceived: 5 },
    ]);
  });

  it('is checked also when it was begun earlier and opens as an order to write', async () => {
    await receive('901', 5);
    await editor.open('viewInProgressOrder', '900');
    expect(editor.service(OrderInHand).mode()).toBe('edit');
    // The received figure in the copy makes verifyDate switch to the checks for a receipt, which
    // then find the missing temperature.
    await save();
    expect(editor.popups).toEqual(['Action Required']);
    expect(editor.service(OrderInHand).mode()).toBe('receive');
  });

  it('asks about more than was expected, and for the reference that the outlet wants', async () => {
    // 6 where 5 are expected brings up a question of its own, ahead of the one about the rest.
    await receive('902', 6);
    await save();
    expect(editor.dialogs.shown.at(-1)!.text).toContain('Are you sure');
    editor.dialogs.answers[''] = ['Yes'];
    editor.service(OrderInHand).requiresPartnerReference.set(true);
    await save();
    await answer('leaveResidual');
    // The reference is looked at only after the question about the rest has been answered, and
    // nothing goes out until yourRef is filled in.
    expect(editor.popups.at(-1)).toBe('Missing Field');
    expect([isSaving(), sent()]).toEqual([false, []]);

    editor.service(OrderInHand).header.update((header) => ({ ...header!, yourRef: 'A7' }));
    editor.dialogs.answers[''] = ['Yes'];
    await save();
    await answer('leaveResidual');
    // The type goes along only because the outlet wants a reference; the written order above went
    // out with an empty query.
    expect(sent()[0].query).toEqual({ typeIdForChecking: '15' });
  });

  it('is not received once more without a question when somebody else has received it since', async () => {
    await receive('902', 5);
    receiveElsewhere(5);
    await save();
    // The service says 5 delivered where the copy still has 0, and this device is about to receive
    // 5 more.
    expect(editor.popups).toEqual(['Already Received']);
    expect(editor.dialogs.shown[0].text).toContain('Eel: 5 of 5');
    expect([isSaving(), sent()]).toEqual([false, []]);
    // Not agreeing still takes the new figure into the copy: 5 ordered less 5 delivered leaves 0.
    expect(editor.lines).toContain('Eel 0'); // outstanding

    // The figures taken back, and the cod alone received: of what is known nobody is asked again.
    await receive('902', 0);
    await receive('901', 5);
    await measure();
    await save();
    expect(editor.popups).toHaveLength(1);
    expect(booked()).toEqual([5, 5]);
  });

  it('is held against what others have received while a question was open', async () => {
    await receive('902', 5);
    await save();
    // The first look at the service found nothing new, and the save now waits at the question
    // about the 5 Cod. What is booked in the meantime can be found only by the second look, just
    // before sending.
    receiveElsewhere(5);
    await answer('leaveResidual');
    expect(editor.popups).toEqual(['Already Received']);
    expect([isSaving(), sent()]).toEqual([false, []]);
  });

  it('is held against what others have received, also after a change whose answer was lost', async () => {
    editor.server.on(ACCEPT, acceptInSilence);
    await save();
    await answer('leaveResidual');
    editor.server.on(ACCEPT, accept);
    await receive('902', 50);
    receiveElsewhere(1);
    editor.dialogs.answers['Already Received'] = ['Yes'];
    await save();
    const tooMuch = expect.stringContaining('more than expectd');
    // The first attempt was stored with nothing received, so the 1 Eel booked since comes from
    // somebody else and must be asked about. After that yes, 50 is still more than expected. This
    // second question is not confirmed, and the figures at the service stay as they were.
    expect(editor.popups).toEqual(['Submission Error', 'Already Received', tooMuch]);
    expect(booked()).toEqual([0, 1]);
  });

  it('is still held against it when somebody has left before the question', async () => {
    await receive('902', 5);
    receiveElsewhere(4);
    const stored = later<unknown>();
    // Holds the answer back until the screen has been left, so that the difference is found when
    // nobody is there to be asked.
    editor.server.on(DETAIL, stored.promise);
    await save();
    editor.leave();
    stored.resolve(orders[0]);
    await editor.ready();
    // Had the 4 been taken over here, the next save would see no difference between copy and
    // service, and the question would never be put.
    expect((await editor.stored()).lines[1].quantityDelivered).toBe(0);
  });

  it('goes out as it is when the service does not say what it has', async () => {
    await receive('902', 5);
    // A detail that fails counts as not told, which differs from nothing new: no question is
    // asked, and send does not look a second time.
    editor.server.on(DETAIL, () => status(503));
    await save();
    await answer('leaveResidual');
    expect([editor.popups, booked()]).toEqual([[], [0, 5]]);
  });

  it('is booked once when the answer was lost', async () => {
    await receive('902', 3);
    editor.server.on(ACCEPT, acceptInSilence);
    await save();
    await answer('leaveResidual');
    expect(booked()).toEqual([0, 3]);

    editor.server.on(ACCEPT, accept);
    await receive('902', 4);
    await save();
    await answer('leaveResidual');
    // 4 and not 7: the second attempt takes the place of the 3 that were booked when the answer
    // was lost. Nor may the device's own booking raise the question whether others have received
    // the goods, so the lost answer is the only thing shown.
    expect(booked()).toEqual([0, 4]);
    expect(editor.popups).toEqual(['Submission Error']);
    expect(await isGone()).toBe(true);
  });
});
