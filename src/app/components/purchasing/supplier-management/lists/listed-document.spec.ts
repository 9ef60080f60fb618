import {
  badgesOf,
  commandsFor,
  dayOf,
  type DocumentCommand,
  type ListedDocument,
  newestFirst,
} from './listed-document';
import { listedDocument, newDocument, processedTransfer } from './editor-parameters';

const document = (typeId: string, more: Partial<ListedDocument> = {}): ListedDocument => ({
  id: '9',
  typeId,
  partnerCompanyId: '71',
  partnerName: 'Fish',
  transactionDate: '2024-03-05',
  dueDate: null,
  netTotal: 0,
  taxTotal: 0,
  ...more,
});
const draft = { localId: '9' };

it.each<[string, ListedDocument, string, string, string]>([
  ['a delivery', document('15'), 'Edit', 'Edit Delete', 'Edit Approve Delete'],
  ['an invoice', document('11'), 'Edit', 'Edit Delete', 'Edit Delete'],
  ['a return', document('24'), 'Edit', 'Edit Approve Delete', 'Edit Approve Delete'],
  ['a transfer', document('32'), 'Edit', 'Edit Approve Delete', 'Edit Approve Delete'],
  ['an open credit note', document('18', { sent: false }), 'Edit', ...twice('Edit Send Delete')],
  ['a sent credit note', document('18', { sent: true }), 'Edit', ...twice('Edit')],
  ['one that may be sent', document('18'), 'Edit', ...twice('Edit')],
  ['a draft', document('15', draft), 'Edit', ...twice('Edit Delete')],
  ["a credit note's draft", document('18', draft), 'Edit Delete', ...twice('Edit Delete')],
])('offers for %s what the person may do', (_, its, toReaders, toEditors, toApprovers) => {
  const offered = (canEditTransactions: boolean, canInvoice: boolean): DocumentCommand[] =>
    commandsFor(its, false, { canEditTransactions, canInvoice });
  expect(offered(false, true).join(' ')).toBe(toReaders);
  expect(offered(true, false).join(' ')).toBe(toEditors);
  expect(offered(true, true).join(' ')).toBe(toApprovers);
  expect(commandsFor(its, true, { canEditTransactions: true, canInvoice: true })).toEqual(['View']);
});

it.each<[ListedDocument, boolean, string[], string | null]>([
  [document('18', { sent: false }), false, ['NOT SENT'], 'Due: N/A'],
  [document('18', { sent: true, ...draft }), false, ['SENT'], 'Due: N/A'],
  [document('11', { transactionStatus: 'OVERDUE' }), false, ['OVERDUE', 'OVERDUE'], '2024-03-05'],
  [document('11', { transactionStatus: 'DUE', ...draft }), false, ['DUE'], 'Due: N/A'],
  [document('15', { transactionStatus: 'DUE', ...draft }), false, [], 'Due: N/A'],
  [
    document('15', { transactionStatus: 'NONE', dueDate: '2024-03-06' }),
    false,
    [],
    'Due: 2024-03-06',
  ],
  [document('31'), true, ['transfer in'], 'Date: 2024-03-05'],
  [document('32', { transactionDate: null }), true, ['transfer out'], ''],
])('tells the state and the day of %o', (its, isProcessed, badges, day) => {
  expect(badgesOf(its, isProcessed).map(({ text }) => text)).toEqual(badges);
  const shown = dayOf(its);
  expect(shown.day ? shown.label + shown.day : shown.otherwise).toBe(day);
});

it('lists the newest day first, and of one day what the service numbered last', () => {
  const days = {
    '9': '2024-03-05',
    '10': '2024-03-05',
    '11': '2024-02-05',
    '8': null,
    '7': '2024-03-06',
  };
  const documents = Object.entries(days).map(([id, transactionDate]) =>
    document('15', { id, transactionDate }),
  );
  expect(newestFirst(documents).map(({ id }) => id)).toEqual(['7', '10', '9', '11', '8']);
});

it('tells the editor which document it is to open, and how', () => {
  const partners = [{ id: '71', masterCompanyId: '7' }];
  const posted = { originatingTransactionId: '5', sent: true };
  const supplierDocument = { actionType: 'returns', actionId: '24', supplierId: '71' };
  const transfer = { actionType: 'transfer', actionId: '32', supplierId: '3' };
  const transferOut = document('32', { partnerCompanyId: '3' });

  expect(newDocument('24', '71', partners)).toEqual({
    ...supplierDocument,
    masterCompanyId: '7',
    isNewTransaction: true,
    isInprogress: false,
  });
  expect(newDocument('32', '3', partners)).toMatchObject({ ...transfer, isNewTransaction: true });

  expect(listedDocument(document('24', posted), partners)).toEqual({
    ...supplierDocument,
    masterCompanyId: '7',
    itemId: '9',
    isNewTransaction: false,
    isInprogress: false,
    originatingTransactionId: '5',
    isSent: true,
  });
  expect(listedDocument(transferOut, partners)).toMatchObject({ ...transfer, isInprogress: false });
  expect(listedDocument(transferOut, partners, true)).toMatchObject({
    itemId: '9',
    isInprogress: true,
  });
  expect(listedDocument(document('24', { id: null, localId: '0071' }), [])).toEqual({
    ...supplierDocument,
    itemId: '0071',
    isNewTransaction: false,
    isInprogress: true,
    originatingTransactionId: null,
    isSent: undefined,
  });
  expect(processedTransfer(transferOut)).toEqual({
    ...transfer,
    itemId: '9',
    isNewTransaction: false,
    isInprogress: false,
    processedTransaction: true,
  });
});

function twice(commands: string): [string, string] {
  return [commands, commands];
}
