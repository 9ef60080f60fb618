/*
 * Runs whole submissions through the editor against a fake service that stores and approves
 * documents as requests come in. Tests tap Submit, choose between "edits" and "approve" where
 * there is a menu, then compare what the service has booked with the drafts left on the device.
 * Many replace one answer by a refusal, a failure or a lost connection and submit again, to see
 * that nothing is stored twice and no typed work is lost. The documents and approvals are shared
 * variables that start resets, so it has to run before anything else in a test.
 */
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import type {
  Transaction,
  TransactionLine,
} from '../../../../../../common/transactions/transaction-records';
import { Camera } from '../../../../../../platform/ports';
import {
  DocumentEditorTest,
  documentLine,
  sampleDocument,
} from '../../../../../../testing/document-editor';
import type { FakeCamera } from '../../../../../../testing/fake-platform';
import { later, type SentRequest, status } from '../../../../../../testing/fake-server';
import { SendOnce } from '../../../../../core/server/send-once';
import { DeliveryThermometer } from '../../../delivery-thermometer';
import { SentDocuments } from '../../sent-documents';
import { DocumentInHand } from '../document-in-hand';
import { DocumentLines } from '../document-lines';
import { DocumentTemperatures } from '../temperatures/document-temperatures';
import { DocumentPhotos } from './document-photos';
import { DraftSubmission, type SubmitAction } from './draft-submission';

const ACCEPT = 'POST transaction/accept';
const APPROVE = 'PUT TransactionServiceManager/transaction/approve';
const DETAIL = 'GET TransactionServiceManager/transaction/detail';

let editor: DocumentEditorTest;
/** What the service has. */
let documents: Transaction[];
/** What it has booked for good. */
let approved: Set<string | null | undefined>;

/** Stores a document as the service does: lines without an id are new ones. */
function accept({ body }: SentRequest) {
  const { transactionHeader: header, transactionLines, deletedTransactionLines } = body;
  // The first new document becomes "1000". A repeated post without an id would become "1001", so a
  // duplicate shows up in the booked documents.
  const id: string = header.id ?? String(1000 + documents.length);
  const before = documents.find((its) => its.transactionHeader.id === id);
  // Begins with the lines stored before: a line that a request does not mention stays, and only
  // the deleted lines take one out.
  const lines = new Map(before?.transactionLines.map((line) => [line.id, line]));
  for (const line of deletedTransactionLines) lines.delete(line.id);
  for (const line of transactionLines as TransactionLine[]) {
    // The first line of document "1000" becomes "1000-0". A line sent again without its id would
    // be stored a second time.
    const lineId = line.id ?? `${id}-${lines.size}`;
    lines.set(lineId, { ...line, id: lineId, newLine: false });
  }
  const stored = {
    // Goods have been delivered long before anybody approves their document.
    transactionHeader: {
      ...header,
      id,
      originatingTransactionId: id,
      delivered: header.typeId === '15',
    },
    transactionLines: [...lines.values()],
  };
  // The new version takes the place of the one before, so an update does not add a document.
  documents = [...documents.filter((its) => its !== before), stored];
  return { result: 'SUCCESS', payload: id };
}

function approve({ query }: SentRequest) {
  const { transactionHeader: header } = detail({ query } as SentRequest)!;
  approved.add(header.id);
  // Type "32" counts as delivered only from its approval on, whereas a delivery already does when
  // it is accepted.
  if (header.typeId === '32') header.delivered = true;
  return { result: 'SUCCESS' };
}

/** The service does it, and its answer is lost. */
const inSilence = (answer: (request: SentRequest) => unknown) => (request: SentRequest) => {
  // The request takes full effect before the error, so the service and the editor disagree about
  // what happened.
  answer(request);
  throw new TypeError('The connection was lost');
};

function start(facts = {}): void {
  editor = new DocumentEditorTest(facts);
  documents = [];
  approved = new Set();
  // An approved document leaves the list, except one of type "32", which stays there with its
  // delivered flag set. Approval thus shows in two ways, which is why some tests run for both
  // types. The handlers read the documents at each request, so a test may fill them after start.
  editor.server
    .on(ACCEPT, accept)
    .on(APPROVE, approve)
    .on('GET TransactionServiceManager/configuration/2/77', {
      purchasingCanApproveDelivery: true,
      purchasingCanApproveTransferOut: true,
    })
    .on('GET TransactionServiceManager/transaction', () =>
      documents
        .map(({ transactionHeader }) => transactionHeader)
        .filter(({ id, typeId }) => typeId === '32' || !approved.has(id)),
    )
    .on(DETAIL, detail);
}

function detail({ query }: SentRequest) {
  return documents.find((its) => its.transactionHeader.id === query['transactionId']);
}

const sent = () => editor.server.requests.filter(({ path }) => path === 'transaction/accept');
const submission = () => editor.service(DraftSubmission);
/** Taps the button, and the choice where there is a menu. */
const submit = async (action?: SubmitAction | null) => {
  await editor.tap('Submit');
  // Without an argument this is only the tap; null closes the menu without a choice.
  if (action === undefined) return;
  // The menu opens only after the checks before it have passed, so it cannot be expected right
  // after the tap.
  await vi.waitFor(() => expect(submission().menuAt()).not.toBeNull());
  submission().choose(action);
  await editor.ready();
};
/** What the service has booked of each product, and whether it is approved. */
const booked = () =>
  documents.map(({ transactionHeader, transactionLines }) => [
    ...transactionLines.map((line) => `${line.lineItemDescription} ${line.quantityIn}`),
    approved.has(transactionHeader.id) ? 'approved' : 'open',
  ]);
/**
 * The default type "15" leads to the menu; tests that write "11" submit without one.
 */
const write = async (typeId = '15') => {
  await editor.openNew(typeId);
  await editor.typeQuantity('Cod', '5');
};

describe('a new document', () => {
  beforeEach(() => start());

  it.each([
    ['edits', {}, { userId: '77' }, ['Cod 5', 'open']],
    ['approve', { typeIdForChecking: '11' }, {}, ['Cod 5', 'approved']],
  ] as const)(
    'goes out by "%s" with the query %j; then its draft goes and the list opens',
    async (action, query, header, expected) => {
      editor.server.on('GET settings/2/PURCHASE_ORDER_REQUIRE_YOUR_REF', { value: 'true' });
      await write();
      await editor.type('Partner Ref *', 'F1');
      await submit(action);
      expect(booked()).toEqual([expected]);
      expect(sent()[0].query).toEqual(query);
      expect(sent()[0].body.transactionHeader).toMatchObject(header);
      expect(await editor.drafts()).toEqual([]);
      expect(editor.wentTo).toEqual([['tab.delivery', { actionType: 'delivery', actionId: '15' }]]);
      expect(editor.popups).toEqual([]);
    },
  );

  // Three hindrances come one after the other, and only the first two raise a popup. After each of
  // them the next tap must work again, and the quantity must survive.
  it('stays where it is when nothing is booked, without a connection, or when the menu is closed', async () => {
    await editor.openNew();
    await submit();
    await editor.typeQuantity('Cod', '5');
    editor.server.on('GET server/ping', status(503));
    await submit();
    editor.server.on('GET server/ping', {});
    await submit(null);
    expect(editor.popups).toEqual(['Warning', 'Poor Connection']);
    expect([sent(), submission().isUnderWay()]).toEqual([[], false]);
    expect((await editor.stored()).lines[0].quantityIn).toBe(5);
  });

  it('waits for a quantity that is no number yet, whatever was typed before', async () => {
    await write('11');
    // The quantity 5 stands from before, so falling back on the last good number would send a
    // wrong amount without a word.
    for (const text of ['5.5.', '1,500']) {
      await editor.typeQuantity('Cod', text);
      await submit();
    }
    expect(editor.popups).toEqual(['Invalid Fields', 'Invalid Fields']);
    await editor.typeQuantity('Cod', '5.5');
    await submit();
    expect(booked()).toEqual([['Cod 5.5', 'open']]);
  });

  it('is sent once by two taps', async () => {
    await write('11');
    const answer = later<unknown>();
    // The answer is held back, so that the second tap falls into the time when the first is still
    // under way.
    editor.server.on(ACCEPT, answer.promise);
    await submit();
    await submit();
    answer.resolve({ result: 'SUCCESS', payload: '1000' });
    await editor.ready();
    expect(sent()).toHaveLength(1);
  });

  // The reason may stand in the message or the payload, under a good status or a bad one. It is
  // escaped where it goes into markup: "No <date>" must not turn into a tag.
  it.each<[SubmitAction, unknown, string]>([
    ['edits', { result: 'FAIL', message: 'Closed' }, 'Closed'],
    ['approve', { result: 'FAIL', message: null, payload: 'Closed' }, 'Closed'],
    [
      'approve',
      { result: 'FAIL' },
      'The server did not confirm it. Please check what you entered, and try again.',
    ],
    [
      'approve',
      status(400, { result: 'FAIL', payload: 'No date' }),
      'There is an error with your submission: <b>No date</b>',
    ],
    [
      'edits',
      status(400, { message: 'No <date>' }),
      'There is an error with your submission: <b>No &lt;date&gt;</b><br> Please try again later.',
    ],
    [
      'approve',
      status(400, { message: 'No date' }),
      'There is an error with your submission: <b>No date</b>',
    ],
  ])(
    'stays as it was when "%s" is refused, and can be sent again',
    async (action, answer, said) => {
      await write();
      editor.server.on(ACCEPT, answer);
      await submit(action);
      const { title, text, markup } = editor.dialogs.shown.at(-1)!;
      expect([title, text ?? markup ?? '']).toEqual(['Submission Error', said]);
      expect(editor.products).toEqual(['Cod Quantity: 5', 'Eel']);
      expect(editor.wentTo).toEqual([]);

      // The refused try left nothing at the service, so the second one has to make exactly one
      // document.
      editor.server.on(ACCEPT, accept);
      await submit(action);
      expect(booked()).toHaveLength(1);
      expect(await editor.drafts()).toEqual([]);
    },
  );

  it('is one document at the service when the answer was lost, also after the app was closed', async () => {
    await write();
    await editor.typeQuantity('Eel', '2');
    // The service now has document "1000", while the draft still counts as new and knows no id.
    editor.server.on(ACCEPT, inSilence(accept));
    await submit('edits');
    expect(editor.popups).toEqual(['Submission Error']);

    await editor.leave();
    await editor.resume();
    await editor.tap('View Details');
    await editor.typeQuantity('Cod', '8');
    // The service has Eel since the lost post and keeps what a request does not mention. Leaving
    // Eel out is therefore not enough: the next post has to name it as deleted. Likewise Cod must
    // go out with its stored id, or it would be booked twice.
    await editor.typeQuantity('Eel', '0');
    editor.server.on(ACCEPT, accept);
    await submit('edits');
    expect(booked()).toEqual([['Cod 8', 'open']]);
    expect(await editor.drafts()).toEqual([]);
  });

  it('goes on as the document that the service has when only its approval failed', async () => {
    const check = { temperature: 3, tempLimit_ID: '3' };
    const measured = { tempCompliant: 'true', haccpTemperatureCheck: check };
    // Eel is measured but gets no quantity, so it is not sent. Its line and its temperature must
    // still outlive the change of the draft to what the service has.
    editor.newDocument.transactionLines[1] = documentLine('Eel', measured);
    await write();
    editor.server.on(APPROVE, status(409, { payload: 'Not by you' }));
    await submit('approve');
    const said = editor.dialogs.shown.at(-1)!.markup;
    expect(said).toContain('The delivery is saved and waits for approval.');
    expect(said).toContain('<b>Not by you</b>');
    // The draft now bears the ids of the service. Eel, which the service does not have, is added
    // back as a new line without an id.
    expect(await editor.stored()).toMatchObject({
      header: { localId: '1000', id: '1000' },
      lines: [
        { localId: '1000-0', id: '1000-0', newLine: false },
        { id: null, newLine: true, tempCompliant: 'true', haccpTemperatureCheck: check },
      ],
    });
    expect(editor.products).toEqual(['Cod Quantity: 5', 'Eel']);
    expect(editor.service(DocumentInHand).isChanged()).toBe(true);

    // A refusal can also come with a good status; then the result tells it.
    editor.server.on(APPROVE, { result: 'FAILED', payload: 'Not today' });
    await submit('approve');
    expect(editor.dialogs.shown.at(-1)!.markup).toContain('<b>Not today</b>');
    editor.server.on(APPROVE, approve);
    await submit('approve');
    expect(booked()).toEqual([['Cod 5', 'approved']]);
    expect(await editor.drafts()).toEqual([]);
  });

  it('is found again when the app ends between the post and the approval', async () => {
    await write();
    // The post succeeds, but reading the document back fails. The draft is therefore not rewritten
    // and still lacks the id, as if the app had ended in between.
    editor.server.on(DETAIL, status(503));
    await submit('approve');
    expect(booked()).toEqual([['Cod 5', 'open']]);
    expect(editor.dialogs.shown.at(-1)!.markup).toContain('saved and waits for approval');
    editor.server.on(DETAIL, detail);
    await editor.leave();
    await editor.resume();
    // This try has to find document "1000" by what was remembered of the first post; otherwise a
    // second document would appear.
    await submit('approve');
    expect(booked()).toEqual([['Cod 5', 'approved']]);
  });

  it.each(['15', '32'])(
    'of type %s is done when the answer to its approval was lost',
    async (typeId) => {
      await write(typeId);
      editor.server.on(APPROVE, inSilence(approve));
      await submit('approve');
      const { markup } = editor.dialogs.shown.at(-1)!;
      expect(markup).toContain('saved, but its approval is not confirmed');
      // Edits come too late for a document that is approved for good. The open question about the
      // approval is settled first, so no second post goes out.
      await submit('edits');
      expect(editor.popups.at(-1)).toBe('Approved Before');
      expect(sent()).toHaveLength(1);
      expect(await editor.drafts()).toEqual([]);
      // The question must not stay open once the approval is known, or later submissions would ask
      // it again.
      expect(TestBed.inject(SendOnce).isUnanswered('approval 1000')).toBe(false);
    },
  );

  it.each(['15', '32'])(
    'of type %s is still open when its approval never arrived',
    async (typeId) => {
      // Some services name what they have stored by a number.
      editor.server.on(ACCEPT, (request: SentRequest) => ({
        result: 'SUCCESS',
        payload: Number(accept(request).payload),
      }));
      await write(typeId);
      // Fails before anything is approved. The editor sees the same error as with a lost answer,
      // and only asking the service tells the two apart.
      editor.server.on(APPROVE, () => {
        throw new TypeError('The connection was lost');
      });
      await submit('approve');
      editor.server.on(APPROVE, approve);
      await submit('approve');
      expect(editor.popups).toEqual(['Submission Error']);
      // The second try posts the document again and then approves it. The first error stays the
      // only popup, and the same document is approved, not a copy.
      expect(sent()).toHaveLength(2);
      expect([...approved]).toEqual(['1000']);
    },
  );

  it('is not offered again while its draft cannot be deleted', async () => {
    await write();
    const { localId } = (await editor.stored()).header;
    // The document is at the service, but its draft stays on the device. It must be marked as
    // sent, or the person could submit it again.
    vi.spyOn(editor.store, 'removeTransaction').mockRejectedValue(new Error('disk full'));
    await submit('edits');
    expect(editor.wentTo).toHaveLength(1);
    expect(TestBed.inject(SentDocuments).isUnsent({ id: localId })).toBe(false);
  });
});

it('wants the temperatures of a delivery before its edits are submitted, not before it is approved', async () => {
  start();
  editor.server.on('GET settings/2/DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS', { value: 'true' });
  const chilled = { deliveryTemperatureLimitId: '3' };
  // Only Eel has a temperature limit, and nothing was measured for it.
  editor.newDocument.transactionLines = [documentLine('Cod'), documentLine('Eel', chilled)];
  await write();
  // The same draft is held back as edits and goes through for approval, so the check depends on
  // the choice and not on the document.
  await submit('edits');
  expect(editor.popups).toEqual(['Action Required']);
  await submit('approve');
  expect(booked()).toEqual([['Cod 5', 'approved']]);
});

it('submits a temperature that nobody could judge, but none whose limits are only late', async () => {
  start();
  editor.server.on('GET settings/2/DELIVERY_ALLOW_ENTER_TEMPERATURE_CHECKS', { value: 'true' });
  editor.newDocument.transactionLines = [documentLine('Cod', { deliveryTemperatureLimitId: '3' })];
  await write();
  editor.service(DeliveryThermometer).measured(4);
  editor.dialogs.answers['Temperature Check'] = ['OK', 'OK'];
  // Looks the row up at each call, because the editor is left and resumed between the two
  // measurements.
  const measure = () => {
    const [cod] = editor.service(DocumentLines).rows();
    return editor.service(DocumentTemperatures).haccpEnterCheck(cod);
  };
  // The limits cannot be loaded for now, so the temperature stays unchecked and the edits are held
  // back.
  editor.server.on('GET haccp/v2/limits', () => status(503));
  await measure();
  await editor.leave();
  await editor.resume();
  await submit('edits');
  const late = ['Temperature Check', 'Temperature Not Checked', 'Action Required'];
  expect([editor.popups, sent()]).toEqual([late, []]);

  // An empty list is an answer too: there is no limit to judge by, so the measured 4 goes out with
  // its time.
  editor.server.on('GET haccp/v2/limits', []);
  await measure();
  await submit('edits');
  expect(sent()[0].body.transactionLines[0].haccpTemperatureCheck).toMatchObject({
    temperature: 4,
    check_Time_Date: expect.any(Number),
  });
  expect(editor.popups).toEqual([...late, 'Temperature Check', 'Warning']);
});

it.each([
  ['at once', 0],
  ['after a restart', 0],
  ['after a restart', null],
])('sends fields back as they came: %s, with a tax of %s', async (when, taxTotal) => {
  start();
  // Numbers, booleans and null stand side by side for the same fields. Each must return in its own
  // form: a 0 may not become false, nor a null become 0.
  const flags = { salesMode: 1, delivered: 0, weighedDelivery: 1 };
  const others = { salesMode: false, delivered: true, weighedDelivery: null };
  const header = { taxTotal, altRef: null, ediHeaderId: null };
  documents = [
    sampleDocument({ id: '900', typeId: '11', ...header }, [
      documentLine('Cod', { id: '901', quantityIn: 2, ...flags }),
      documentLine('Eel', { id: '902', quantityIn: 1, ...others }),
    ]),
  ];
  await editor.openPosted('11');
  // In this case the document is resumed before it is sent, so its fields must survive that way as
  // well.
  if (when === 'after a restart') await editor.resume();
  await submit();
  const { transactionHeader, transactionLines } = sent()[0].body;
  expect(transactionHeader).toMatchObject(header);
  expect(transactionLines).toMatchObject([flags, others]);
});

it('reports lines that were taken out of a document of the service, and keeps its ids', async () => {
  start();
  const line = (name: string, id: string) => documentLine(name, { id, quantityIn: 2 });
  documents = [{ ...editor.document, transactionLines: [line('Cod', '901'), line('Eel', '902')] }];
  await editor.openPosted('11');
  await editor.service(DocumentLines).remove(editor.service(DocumentLines).rows()[1]);
  await submit();
  expect(booked()).toEqual([['Cod 2', 'open']]);
  // The fake service would keep Eel if the request merely left it out, so its id has to come among
  // the deleted lines.
  expect(sent()[0].body).toMatchObject({
    transactionHeader: { id: '900', hasDeletedLines: true },
    deletedTransactionLines: [{ id: '902' }],
  });
});

it('adds a line once to a document of the service, though the answer was lost', async () => {
  start();
  documents = [editor.document];
  await editor.openPosted('11');
  const eel = { ...documentLine('Eel', { quantityIn: 1, newLine: true }), localId: '5' };
  await editor.service(DocumentLines).add({ ...eel, transactionId: '900' });
  // Cod and the tax are there already, so Eel is stored as "900-2" while the draft still has it
  // without an id. Sent again like that, it would become "900-3" beside the first.
  editor.server.on(ACCEPT, inSilence(accept));
  await submit();
  editor.server.on(ACCEPT, accept);
  await submit();
  expect(booked()).toEqual([['Cod 2', 'Tax 0', 'Eel 1', 'open']]);
});

describe('the photo of a new document', () => {
  beforeEach(() => {
    // Without a device no photo is asked for at all.
    start({ hasDevice: true, platform: 'android' });
    editor.server.on('POST documents/upload/2/2/1000/202', {}).on('GET documents/list/2/1000', []);
    editor.dialogs.answers['Upload an image'] = ['Yes'];
  });

  const photos = () => editor.service(DocumentPhotos).documents;
  /** Answers the menu of the photos, which comes a moment later. */
  const choose = async (next: FakeCamera['next'] | 'close') => {
    // Every way through this helper ends with the menu closed; what differs is whether the camera
    // was used and whether it gave a photo.
    await vi.waitFor(() => expect(photos().menuShown()).toBe(true));
    if (next !== 'close') {
      (TestBed.inject(Camera) as FakeCamera).next = next;
      const [take] = photos()
        .menu()
        .items.filter(({ title }) => title === 'Take photo');
      take.action(new Event('click'));
    }
    photos().closeMenu();
    await editor.ready();
  };
  const uploads = () => editor.server.calls.filter((call) => call.startsWith('POST documents'));

  // Both ways leave the person without a photo, after having said yes to one. The document then
  // stays here, and the submission is no longer under way.
  it.each(['go back', 'close'] as const)(
    'ends the submission when there is none: %s',
    async (next) => {
      await write('11');
      await submit();
      await choose(next);
      expect([sent(), submission().isUnderWay()]).toEqual([[], false]);
    },
  );

  it('does not go to the document that another outlet begins', async () => {
    editor.server
      .on(ACCEPT, status(400))
      .on('GET settings/3/PURCHASE_ORDER_REQUIRE_YOUR_REF', { value: 'false' });
    await write('11');
    await submit();
    // The post is refused after this, so the photo keeps waiting, tied to the local id of this
    // document.
    await choose('take');
    await editor.changeOutlet('3');
    await editor.typeQuantity('Cod', '5');
    editor.server.on(ACCEPT, accept);
    // The question comes again, because the waiting photo belongs to another local id. Answered
    // with no, the new document has to go out without any upload.
    editor.dialogs.answers['Upload an image'] = ['No'];
    await submit();
    expect([booked().length, uploads()]).toEqual([1, []]);
  });

  it('is stored before the approval, and waits for the next try until then', async () => {
    // The list names type "15", so the photo is required: an "Info" takes the place of the
    // question.
    editor.server.on('GET settings/2/TRANSACTION_FORCE_UPLOAD_IMAGE', { value: '16,15' });
    editor.server.on(ACCEPT, status(400)).on(APPROVE, status(409));
    await write();
    await submit();
    await choose('take');
    submission().choose('approve');
    await editor.ready();
    // The document was refused, so there is no id yet to upload the photo to.
    expect([editor.popups, uploads()]).toEqual([['Info', 'Submission Error'], []]);

    editor.server.on(ACCEPT, accept);
    await submit('approve');
    // "Success" is the photo and the error the refused approval, in this order. The photo taken
    // for the first try was used without asking for another.
    expect(editor.popups.slice(2)).toEqual(['Success', 'Submission Error']);
    expect(uploads()).toHaveLength(1);
    editor.server.on(APPROVE, approve);
    // The document has an id by now, so no photo is asked for and none is uploaded again.
    await submit('approve');
    expect(editor.popups).toHaveLength(4);
    expect(uploads()).toHaveLength(1);
  });
});
