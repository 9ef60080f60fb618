/*
 * Drives the whole editor through `DocumentEditorTest` and checks what is left of the local draft
 * once a document is left. Each test opens a document, may type another date into it, and leaves
 * by Back, by `leave` or by a change of outlet. It then compares the popups, the stored drafts and
 * the places gone to. Answers to a question are queued under its title before the tap that raises
 * it.
 */
import { DocumentEditorTest } from '../../../../../testing/document-editor';

let editor: DocumentEditorTest;

beforeEach(() => {
  editor = new DocumentEditorTest({ platform: 'android', hasDevice: true });
});

const SAVE = 'Save Local Changes';
const DISCARD = 'Discard changes';
const change = () => editor.type('Date', '2024-03-06');

// Columns: type, whether the date is changed, the button tapped, and the ids of the drafts that
// remain. Changed type 15 with "Save" gives one popup and keeps draft 900; unchanged, it goes
// without a question and leaves none.
it.each([
  ['15', false, undefined, []],
  ['15', true, 'Save', ['900']],
  ['15', true, 'Discard', []],
  ['32', true, 'Discard', []],
])(
  'leaves a document of type %s, changed: %s, by "%s"',
  async (typeId, isChanged, answer, left) => {
    if (answer) editor.dialogs.answers[typeId === '32' ? DISCARD : SAVE] = [answer];
    await editor.openPosted(typeId);
    if (isChanged) await change();
    await editor.tap('Back');
    expect(editor.popups).toHaveLength(isChanged ? 1 : 0);
    expect(await editor.drafts()).toEqual(left);
    expect(editor.wentTo).toHaveLength(1);
  },
);

it('stays with a transfer whose changes are not to be discarded', async () => {
  // "Cancel" carries no handler, so the answer stays at `stay`: no navigation, and the draft keeps
  // the new date.
  editor.dialogs.answers[DISCARD] = ['Cancel'];
  await editor.openPosted('32');
  await change();
  await editor.tap('Back');
  expect(editor.wentTo).toEqual([]);
  expect((await editor.stored()).header.transactionDate).toBe('2024-03-06');
});

it('asks before it discards a resumed draft, though nothing was changed this time', async () => {
  await editor.openNew();
  await editor.leave();
  await editor.resume();
  editor.dialogs.answers[SAVE] = ['Save'];
  await editor.tap('Back');
  // One popup shows that a resumed draft counts as changed from the start; otherwise Back would
  // delete it unasked.
  expect(editor.popups).toEqual([SAVE]);
  expect(await editor.drafts()).toHaveLength(1);
});

it('leaves no draft of a document that was only looked at, whichever way it is left', async () => {
  await editor.openPosted();
  await editor.leave();
  expect(await editor.drafts()).toEqual([]);

  await editor.openPosted();
  await change();
  await editor.leave();
  expect((await editor.stored()).header.transactionDate).toBe('2024-03-06');
});

it('keeps what was typed into a new transfer at a change of outlet, and nothing of an untouched one', async () => {
  await editor.openNew('32');
  await change();
  await editor.changeOutlet('3');
  await editor.changeOutlet('4');
  await editor.leave();
  expect((await editor.stored()).header).toMatchObject({
    outletId: '2',
    transactionDate: '2024-03-06',
  });
});

it('says that changes could not be stored, and stores them with the next one', async () => {
  await editor.openPosted();
  // Only the first write fails. The second must bring the earlier date along with the reference,
  // or the date would be missing from the draft.
  vi.spyOn(editor.store, 'changeTransactionHeader').mockRejectedValueOnce(new Error('disk full'));
  await change();
  expect(editor.text).toContain('Not saved on this device');
  await editor.type('Partner Ref', 'F2');
  expect(editor.text).not.toContain('Not saved on this device');
  expect((await editor.stored()).header).toMatchObject({
    yourRef: 'F2',
    transactionDate: '2024-03-06',
  });
});

it('does not go back while the draft to be discarded is still there', async () => {
  await editor.openPosted();
  // An unchanged document is discarded without a question, so the one popup here is the report of
  // the failed deletion.
  vi.spyOn(editor.store, 'removeTransaction').mockRejectedValueOnce(new Error('disk full'));
  await editor.tap('Back');
  expect(editor.popups).toEqual(['Error']);
  expect(editor.wentTo).toEqual([]);
});
