import { later, status } from '../../../../../testing/fake-server';
import {
  DocumentEditorTest,
  documentLine,
  sampleDocument,
  storedDocument,
} from '../../../../../testing/document-editor';

const DETAIL = 'GET TransactionServiceManager/transaction/detail';
const NEW = 'GET TransactionServiceManager/transaction/order/new';

let editor: DocumentEditorTest;

beforeEach(() => {
  editor = new DocumentEditorTest({ platform: 'android', hasDevice: true });
});

it('keeps every figure of a new delivery over a restart', async () => {
  editor.newDocument = sampleDocument({ partnerNetTransactionTotal: 0 });
  editor.server.on('GET TransactionServiceManager/configuration/2/77', {
    purchasingShowPartnerNetGross: true,
  });
  await editor.openNew();
  await editor.typeQuantity('Eel', '2,5');
  await editor.type('Partner Ref', 'F 17');
  expect(editor.field('Partner Net')?.value).toBe('');
  await editor.type('Partner Net', '1,234.50');
  await editor.type('Due Date', '2024-03-20');

  await editor.resume();
  await editor.tap('View Details');
  expect(editor.products).toEqual(['Cod', 'Eel Quantity: 2.5']);
  expect(editor.field('Partner Ref')?.value).toBe('F 17');
  expect(editor.field('Partner Net')?.value).toBe('1,234.50');
  const { header, lines } = await editor.stored();
  expect(header).toMatchObject({ typeId: '15', dueDate: '2024-03-20', netTotal: 75 });
  expect(lines[1]).toMatchObject({ quantityIn: 2.5, netAmount: 75, dirtyLine: true });
});

it.each([
  ['15', { typeId: '15' }],
  ['24', {}],
  ['32', {}],
])('asks for a new document of type %s, due today', async (typeId, named) => {
  await editor.openNew(typeId);
  const asked = editor.server.requests.find(({ path }) => NEW.endsWith(path))!;
  expect(asked.query).toEqual({ partnerCompanyId: '7155', companyId: '2', ...named });
  expect((await editor.stored()).header).toMatchObject({ typeId, dueDate: '2024-03-05' });
});

it('drafts a document of the service with its temperatures and removed lines', async () => {
  const check = { tempLimitId: '4', temperature: 3.5, transactionID: 'of the service' };
  editor.document = {
    ...storedDocument(),
    transactionLines: [documentLine('Cod', { id: '901', haccpTemperatureCheck: check })],
    deletedTransactionLines: [documentLine('Eel', { id: '903' })],
  };
  await editor.openPosted();
  const { header, lines, removedLines } = await editor.stored();
  expect(header).toMatchObject({ localId: '900', id: '900', yourRef: 'F1' });
  expect(lines).toMatchObject([
    {
      localId: '901',
      transactionId: '900',
      quantityReceived: null,
      tempCompliant: null,
      haccpTemperatureCheck: { tempLimit_ID: '4', temperature: 3.5, transactionLineId: '901' },
    },
  ]);
  expect(removedLines).toMatchObject([{ localId: '903', transactionId: '900' }]);

  await editor.draft.delete('900');
  expect(await editor.store.getHaccpCheckByTransactionLine('901')).toEqual([]);
});

it('keeps the edits of an open document of the service when the outlet changes', async () => {
  const photos = 'documents/list/2/900';
  editor.document = storedDocument({ originatingTransactionId: '900' });
  editor.server.on(`GET ${photos}`, []);
  await editor.openPosted();
  await editor.type('Partner Ref', 'F2');
  const asked = editor.server.requests.filter(({ path }) => path === photos);
  expect(asked.map(({ query }) => query['subTypeId'])).toEqual(['202', '203']);
  await editor.changeOutlet('3');
  expect(editor.field('Partner Ref *')?.value).toBe('F2');
  editor.dialogs.answers['Save Local Changes'] = ['Save'];
  await editor.tap('Back');
  expect((await editor.stored()).header.yourRef).toBe('F2');
});

it('begins a new document anew in another outlet, and drops the answer for the first', async () => {
  const first = later();
  editor.server.on(NEW, ({ query }: { query: Record<string, string> }) =>
    query['companyId'] === '2' ? first.promise : sampleDocument({ partnerName: 'Of outlet 3' }),
  );
  await editor.openNew();
  await editor.changeOutlet('3');
  first.resolve(sampleDocument());
  await editor.ready();
  expect(editor.text).toContain('Of outlet 3');
  expect((await editor.stored()).header.outletId).toBe('3');
});

it.each([
  ['a new document', NEW, { isNewTransaction: true, actionId: '15' }],
  ['one of the service', DETAIL, { itemId: '900', actionId: '15' }],
])('drafts nothing of %s for somebody who has left meanwhile', async (_, call, params) => {
  const answer = later();
  editor.server.on(call, () => answer.promise);
  await editor.open(params);
  await editor.leave();
  answer.resolve(storedDocument());
  await editor.ready();
  expect(await editor.drafts()).toEqual([]);
  expect(editor.popups).toEqual([]);
});

it.each([
  ['without a word of the service', null, 'please try again!'],
  ['in its words', { message: 'No such supplier' }, 'No such supplier'],
])('says why there is no new document, %s, and returns to the list', async (_, body, text) => {
  editor.server.on(NEW, () => status(500, body));
  await editor.openNew('11');
  expect(editor.dialogs.shown).toMatchObject([
    { title: 'Error Creating New Transaction', text: expect.stringContaining(text) as string },
  ]);
  expect(editor.wentTo).toEqual([['tab.invoice', { actionType: 'invoice', actionId: '11' }]]);
  expect(await editor.drafts()).toEqual([]);
});

it.each([
  ['that the service does not give', { itemId: '900', actionId: '24' }, 'tab.returns'],
  ['whose draft is gone', { itemId: '9', actionId: '18', isInprogress: true }, 'tab.creditNotes'],
  ['that nobody knows after a reload', {}, 'tab.supplierMgmtActions'],
])('leaves a document %s, and says so', async (_, params, state) => {
  await editor.store.createTransactionHeaderTable();
  editor.server.on(DETAIL, () => status(500));
  await editor.open(params);
  expect(editor.popups).toEqual(['Error']);
  expect(editor.wentTo.map(([name]) => name)).toEqual([state]);
});
