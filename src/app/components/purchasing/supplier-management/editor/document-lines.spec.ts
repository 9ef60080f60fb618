/*
 * Tests the lines of a document from the services behind the editor: changing, adding and removing
 * products, proposing a tax, and the list that shows them. A fake server supplies sizes and units,
 * the tests work on `DocumentLineEdit`, `DocumentLines` and their neighbours directly, and the
 * results are read back from the stored draft. `ready` is awaited where totals or the view must
 * catch up first.
 */
import {
  DocumentEditorTest,
  documentLine,
  sampleDocument,
} from '../../../../../testing/document-editor';
import { status } from '../../../../../testing/fake-server';
import { DocumentLineEdit } from './document-line-edit';
import { DocumentLines } from './document-lines';
import { DocumentProducts } from './document-products';
import { DocumentTax } from './document-tax';

const SIZES = 'GET TransactionServiceManager/transaction/line/casepackunits';
const UNITS = 'GET TransactionServiceManager/transaction/line/productunits';
const kg = { stockUnitId: 'kg', stockUnitDescription: 'kg' };

let editor: DocumentEditorTest;

beforeEach(() => {
  editor = new DocumentEditorTest({ platform: 'android', hasDevice: true });
  // The two sizes differ in cost, 30 and 5.5, so the net amounts below tell which one was used.
  editor.server
    .on(SIZES, [
      { caseSize: 6, packSize: 1, ...kg, defaultCost: 30 },
      { caseSize: 1, packSize: 1, ...kg, defaultCost: 5.5 },
    ])
    .on(UNITS, [
      { id: 'kg', description: 'kg' },
      { id: 'box', description: 'Box' },
    ]);
});

/**
 * Opens the line with this description. The fields are filled only when `edit` has ended, so tests
 * must await this before setting them.
 */
const lineEdit = async (name: string) => {
  const lines = editor.service(DocumentLines);
  const edit = editor.service(DocumentLineEdit);
  await edit.edit(lines.rows().find(({ line }) => line().lineItemDescription === name)!);
  return edit;
};

it('keeps what a line editor saves, and nothing of a cancelled one', async () => {
  await editor.openPosted('24');
  const edit = await lineEdit('Cod');
  edit.quantity.set('7');
  // Closing drops the 7 typed: the draft still has 2 × 30 = 60.
  edit.close();
  expect((await editor.stored()).lines[0]).toMatchObject({ quantityOut: 2, netAmount: 60 });

  await edit.edit(editor.service(DocumentLines).rows()[0]);
  edit.chooseSize('1x1xkg');
  // The comma is read as a decimal sign: 0.2 × 5.5 = 1.1.
  edit.quantity.set('0,2');
  expect(edit.total()).toBe(1.1);
  await edit.save();
  await editor.ready();
  const { header, lines } = await editor.stored();
  // A document of type 24 counts `quantityOut`, so `quantityIn` must keep its 2.
  expect(lines[0]).toMatchObject({
    quantityOut: 0.2,
    quantityIn: 2,
    unitCostPrice: 5.5,
    stockUnitsPerTransactionUnit: 1,
    transactionUnitDescription: '1x1xkg',
    netAmount: 1.1,
    dirtyLine: true,
  });
  // Cod is the only product that counts towards the net total, which follows it to 1.1, while the
  // tax of 12 stays.
  expect(header).toMatchObject({ netTotal: 1.1, taxTotal: 12, hasDirtyLines: true });
});

it('gives a line the cost of its new size, also for people who see no prices', async () => {
  // An empty configuration grants no sight of prices. The cost still follows the size: 2 × 5.5 =
  // 11.
  editor.server.on('GET TransactionServiceManager/configuration/2/77', {});
  await editor.openPosted();
  const edit = await lineEdit('Cod');
  edit.chooseSize('1x1xkg');
  await edit.save();
  expect((await editor.stored()).lines[0]).toMatchObject({ unitCostPrice: 5.5, netAmount: 11 });
});

it('asks about a custom size, and opens with it the next time', async () => {
  editor.server
    .on('GET inventory/products/p-Cod', { costCalculationMethod: 1600005 })
    .on('GET InventoryWebService/product/costs/p-Cod', { withinTolerance: false });
  await editor.openPosted();
  const edit = await lineEdit('Cod');
  edit.chooseSize('Custom');
  edit.custom.set({ caseSize: '12', packSize: '1', unit: { id: 'box', description: 'Box' } });
  await edit.confirm();
  expect(editor.dialogs.shown.at(-1)).toMatchObject({ title: 'Confirm Custom Product' });
  const confirm = editor.dialogs.shown.at(-1)!.buttons!.at(-1)!;
  expect(confirm.tapped!()).toBe(false); // the new standard cost is not accepted yet
  // Stores the custom size without the popup's consent, so that there is something to recognise at
  // the next opening.
  await edit.save();

  await lineEdit('Cod');
  // The service does not offer this size, so the editor has to take it apart again from the text
  // of the line.
  expect([edit.size(), edit.custom().caseSize, edit.custom().unit?.id]).toEqual([
    'Custom',
    '12',
    'box',
  ]);
});

it('opens a line without an answer about sizes, and the line keeps its own', async () => {
  // With both requests failing no size is selected. The line's own "6x1xkg" and its cost of 30 are
  // used: 3 × 30 = 90.
  editor.server.on(SIZES, () => status(500)).on(UNITS, () => status(500));
  await editor.openPosted();
  const edit = await lineEdit('Cod');
  edit.quantity.set('3');
  await edit.save();
  expect((await editor.stored()).lines[0]).toMatchObject({
    quantityIn: 3,
    transactionUnitDescription: '6x1xkg',
    netAmount: 90,
  });
});

// "1,500" is refused although "0,2" passes above. After a refusal the line stays open for
// correction.
it.each(['', '0', '-1', 'two', '1,500'])('refuses the quantity "%s"', async (quantity) => {
  await editor.openPosted();
  const edit = await lineEdit('Cod');
  edit.quantity.set(quantity);
  await edit.save();
  expect(editor.popups).toEqual(['Invalid Fields']);
  expect(edit.currentLine()).not.toBeNull();
});

it('adds a product once, stored when its line is saved', async () => {
  editor.server.on(
    'GET TransactionServiceManager/transaction/line/new',
    documentLine('Hake', { id: null }),
  );
  await editor.openPosted();
  const products = editor.service(DocumentProducts);
  const edit = editor.service(DocumentLineEdit);
  const add = async () => {
    products.isOpen.set(true);
    await products.getNewLine({ id: 'p-Hake', description: 'Hake' });
  };
  await add();
  edit.close();
  // Cod and the tax line are all there is: a product whose dialog was closed has left no trace in
  // the draft.
  expect((await editor.stored()).lines).toHaveLength(2);

  await add();
  edit.chooseSize('6x1xkg');
  edit.quantity.set('1');
  // Both calls start before the first has stored anything; only the saving flag keeps the second
  // from adding Hake again.
  await Promise.all([edit.save(), edit.save()]);
  await add();
  // Adding Hake once more opens the line that exists, with its quantity of 1, in place of a new
  // one.
  expect(edit.quantity()).toBe('1');
  expect((await editor.stored()).lines.map((line) => [line.productId, !!line.newLine])).toEqual([
    ['p-Cod', false],
    ['', false],
    ['p-Hake', true],
  ]);
});

it('takes out the line that was meant, and remembers it for the service', async () => {
  // Same product and same figures, so only the id can tell which of the two was removed.
  const twins = ['901', '902'].map((id) =>
    documentLine('Cod', { id, netAmount: 30, quantityIn: 1 }),
  );
  editor.document = sampleDocument({ id: '900', netTotal: 60 }, twins);
  await editor.openPosted();
  const lines = editor.service(DocumentLines);
  const [, second] = lines.rows();
  // The second call must neither take the other twin nor note the removal twice.
  await Promise.all([lines.remove(second), lines.remove(second)]); // a double tap
  await editor.ready();
  expect(lines.rows().map(({ id }) => id)).toEqual(['901']);
  expect(lines.removedLines().map(({ id }) => id)).toEqual(['902']);
  const { header, removedLines } = await editor.stored();
  expect(removedLines.map(({ id }) => id)).toEqual(['902']);
  // One of two lines of 30 is gone, so 60 becomes 30.
  expect(header).toMatchObject({ netTotal: 30, hasDeletedLines: true });
});

it('proposes one tax, for the net total of the moment', async () => {
  editor.server.on(
    'GET TransactionServiceManager/transaction/taxline/new',
    documentLine('Tax', { id: null, transactionLineTypeId: '9', taxAmount: 15 }),
  );
  await editor.openNew();
  await editor.typeQuantity('Cod', '2.5');
  const tax = editor.service(DocumentTax);
  await tax.showAddTaxModal();
  // The proposal is asked for with the total just typed, 2.5 × 30 = 75, not with the one the
  // document was opened with.
  expect(editor.server.requests.at(-1)?.query['transactionNetAmount']).toBe('75');
  tax.amount.set(14.9);
  await tax.save();
  await tax.showAddTaxModal();
  // The service would propose 15 again; 14.9 shows that the second opening takes the tax line
  // already saved.
  expect(tax.amount()).toBe(14.9);
  expect((await editor.stored()).header).toMatchObject({ netTotal: 75, taxTotal: 14.9 });
});

it('reminds people of the tax when its line was taken out', async () => {
  await editor.openPosted('11');
  await editor.tap('View Details');
  const lines = editor.service(DocumentLines);
  await lines.remove(lines.taxes()[0]);
  await editor.ready();
  expect(editor.text).toContain('Please check your tax.');
});

it('shows the quantity of the line editor in place of one that was mistyped in the list', async () => {
  await editor.openNew();
  // The second point makes this no number, so the text stays in the row's `typed` signal. Unless
  // saving clears that signal, the list would go on showing "5.5." over the stored 7.
  await editor.typeQuantity('Cod', '5.5.');
  const edit = await lineEdit('Cod');
  edit.quantity.set('7');
  await edit.save();
  await editor.ready();
  expect(editor.field('Qty')?.value).toBe('7');
  expect(editor.products[0]).toBe('Cod Quantity: 7');
});

it('shows five products, or all of them with those added since', async () => {
  const names = ['a', 'b', 'c', 'd', 'e', 'f'];
  // Six products are one more than the short list shows.
  editor.newDocument = sampleDocument(
    {},
    names.map((name) => documentLine(name)),
  );
  await editor.openNew();
  expect(editor.products).toHaveLength(5);
  await editor.tap('Show more');
  expect(editor.products).toHaveLength(6);
  await editor.service(DocumentLines).add({ ...documentLine('g'), localId: 'g' });
  await editor.ready();
  // The added product appears at once while the list is expanded; collapsing goes back to five,
  // however many there are.
  expect(editor.products).toHaveLength(7);
  await editor.tap('Show less');
  expect(editor.products).toHaveLength(5);
});
