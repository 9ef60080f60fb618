/*
 * Works the document editor through its labelled fields and checks the rules of the heading: due
 * date, reason, partner totals, locks and the right to change lines. Each test gets a new editor.
 * The document and the server's answers are prepared before the document is opened, except where
 * an answer that comes later is the point. Results are read from the stored draft, the popups, the
 * page or the services.
 */
import { DocumentEditorTest } from '../../../../../testing/document-editor';
import { status } from '../../../../../testing/fake-server';
import { DocumentHeading } from './document-heading';
import { DocumentInHand } from './document-in-hand';

let editor: DocumentEditorTest;

beforeEach(() => {
  // `hasDevice` matters for the due dates: without it `DocumentHeading` refuses no day.
  editor = new DocumentEditorTest({ platform: 'android', hasDevice: true });
});

const dueDate = async () => (await editor.stored()).header.dueDate;

// 2024-03-04 is refused and 2024-03-05 passes, so the limit lies between the two. The empty text
// is refused like a past day and brings the same warning.
it.each(['2024-03-04', ''])(
  'takes out the due date "%s", until there is one to come',
  async (day) => {
    editor.document.transactionHeader.dueDate = '2024-03-08';
    await editor.openPosted();
    await editor.type('Due Date', day);
    expect(editor.popups).toEqual(['Warning']);
    expect(await dueDate()).toBeNull();
    // True only while both hold: the last day was refused and the header has no due date. The
    // valid day below ends both.
    expect(editor.service(DocumentHeading).disableValidate()).toBe(true);

    await editor.type('Due Date', '2024-03-05');
    expect(await dueDate()).toBe('2024-03-05');
    expect(editor.service(DocumentHeading).disableValidate()).toBe(false);
  },
);

it('submits what is begun in another outlet after a due date was refused', async () => {
  await editor.openNew();
  await editor.type('Due Date', '2024-03-04');
  // A refused date takes the Submit button away; the refusal must not outlast the change of outlet
  // that follows.
  expect(editor.button('Submit')).toBeUndefined();
  await editor.changeOutlet('3');
  expect(editor.button('Submit')).toBeDefined();
});

it('leaves an overdue date alone while something else is typed', async () => {
  // This day is already past, but only a change of the due date itself is judged.
  editor.document.transactionHeader.dueDate = '2024-02-01';
  await editor.openPosted('11');
  await editor.type('Partner Ref', 'F2');
  expect(editor.popups).toEqual([]);
  expect(await dueDate()).toBe('2024-02-01');
});

it('offers the reasons of the master company by name, and stores the one chosen', async () => {
  const reasons = ['b', 'A', 'c'].map((reason) => ({ id: `id-${reason}`, reason }));
  // The 5 in the path is the `masterCompanyId` given on opening; without one no reasons are
  // requested.
  editor.server.on('GET refundReason/by-supplier/1/5', reasons);
  await editor.openPosted('24', { masterCompanyId: '5' });
  const offered = editor.service(DocumentHeading).reasonCodes();
  // They arrive as b, A, c and are offered by name, with 'None' ahead of the sorted ones.
  expect(offered.map(({ reason }) => reason)).toEqual(['None', 'A', 'b', 'c']);
  await editor.type('Reason', 'id-c');
  expect((await editor.stored()).header.refundReason).toEqual({ id: 'id-c', reason: 'c' });
});

it("shows the partner's totals to whoever must fill them in", async () => {
  editor.server.on('GET TransactionServiceManager/configuration/2/77', {
    purchasingShowPartnerNetGross: false,
    purchasingEnforcePartnerNetGrossMatch: true,
  });
  await editor.openPosted('11');
  expect(editor.field('Partner Net *')).toBeDefined();
  expect(editor.field('Partner Tax *')).toBeDefined();
});

// A row gives the type, the parameters, whether the person may edit, and the labels of the locked
// fields in the order of the page. `isSent` comes once as text and once as a boolean, and both
// must lock. An empty last column means that nothing is locked, and only then can lines be
// changed.
it.each([
  ['a sent invoice', '11', { isSent: 'true' }, true, 'Date, Due Date, Partner Ref'],
  ['a sent credit note', '18', { isSent: true }, true, 'Due Date, Partner Ref'],
  ['a processed transfer', '32', { processedTransaction: true }, true, 'Date'],
  ['a delivery of others', '15', {}, false, 'Date, Partner Ref'],
  ['a delivery', '15', {}, true, ''],
])('locks of %s what may not be changed', async (_, typeId, params, mayEdit, locked) => {
  editor.server.on('GET security/isAllowed', { success: mayEdit });
  await editor.openPosted(typeId, params);
  const fields = [...editor.page.querySelectorAll('document-heading-form ion-input')];
  const locks = (fields as HTMLIonInputElement[]).filter(({ disabled }) => disabled);
  expect(locks.map(({ label }) => label).join(', ')).toBe(locked);
  expect(editor.service(DocumentInHand).canChangeLines()).toBe(!locked);
});

it('asks no more who may type lines once the service has refused to say', async () => {
  editor.server.on('GET security/isAllowed', () => status(403));
  const timers = vi.spyOn(globalThis, 'setTimeout');
  await editor.openPosted();
  expect(editor.service(DocumentInHand).canChangeLines()).toBe(false);
  // A new attempt is known by its wait of three seconds; after a 403 there must be none, while the
  // 503 in the next test leads to one.
  expect(timers.mock.calls.filter(([, wait]) => wait === 3_000)).toEqual([]);
});

it('lets lines be typed once it is known who may, though the first answer was lost', async () => {
  editor.server.on('GET security/isAllowed', () => status(503));
  const timers = vi.spyOn(globalThis, 'setTimeout');
  await editor.openPosted();
  // What is taken out is the function, not its value, so the later call sees the new answer.
  const { canChangeLines } = editor.service(DocumentInHand);
  expect(canChangeLines()).toBe(false);

  editor.server.on('GET security/isAllowed', { success: true });
  // Runs the waiting attempts by hand instead of letting three seconds pass. The loop goes over a
  // copy, because an attempt may set further timers and so lengthen the list of calls.
  for (const [askAgain, wait] of [...timers.mock.calls]) if (wait === 3_000) askAgain();
  await editor.ready();
  expect(canChangeLines()).toBe(true);
});
