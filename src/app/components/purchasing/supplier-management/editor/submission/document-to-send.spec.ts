/*
 * Checks what documentToSend makes of a document in the editor: which lines go out, which fields
 * stay on the device, and which header fields are worked out anew from the lines.
 */
import { sampleLine } from '../../../../../../testing/order-editor';
import { type DocumentHeader, type DocumentLine, NO_REASON } from '../document-records';
import { documentToSend } from './document-to-send';

/**
 * The partner totals stand as typed, and hasNewLines is true on purpose: the result must come from
 * the lines, not from this flag.
 */
const header: DocumentHeader = {
  localId: '71551234',
  id: null,
  typeId: '15',
  outletId: '2',
  partnerCompanyId: '7155',
  partnerName: 'Fish Market',
  transactionDate: '2024-03-05',
  dueDate: '2024-03-06',
  sent: false,
  netTotal: 12,
  taxTotal: 2,
  partnerNetTransactionTotal: '12,5',
  partnerTaxTransactionTotal: '',
  refundReason: NO_REASON,
  hasNewLines: true,
  hasDeletedLines: false,
};
const line = (name: string, more: Partial<DocumentLine>): DocumentLine => ({
  ...sampleLine(name),
  localId: `local ${name}`,
  tempCompliant: 'true',
  ...more,
});

it('leaves here what only the device knows, and products of which nothing is booked', () => {
  const taken = { tempLimit_ID: '3', temperature: 0, localId: '5', transactionLineId: 'local Cod' };
  // Eel is the only new line but has quantity 0, so it drops out and hasNewLines becomes false.
  // The tax stays without any quantity.
  const lines = [
    line('Cod', { quantityIn: 2, haccpTemperatureCheck: { ...taken, id: '' } }),
    line('Eel', { quantityIn: 0, newLine: true }),
    line('Tax', { transactionLineTypeId: '9', taxAmount: 2 }),
  ];
  const removed = line('Hake', { id: '903' });
  const sent = documentToSend({ header, lines, removedLines: [removed] });

  // Searching the whole JSON text also covers the nested temperature check.
  expect(JSON.stringify(sent)).not.toMatch(/localId|tempCompliant|transactionLineId/);
  expect(sent.transactionHeader).toMatchObject({
    dueDate: '2024-03-06',
    partnerNetTransactionTotal: 12.5,
    partnerTaxTransactionTotal: null,
    refundReason: null,
    hasNewLines: false,
    hasDeletedLines: true,
  });
  expect(sent.transactionLines.map((its) => its.productId)).toEqual(['p-Cod', 'p-Tax']);
  // The empty id is left out, while a temperature of 0 is a real measurement and stays.
  expect(sent.transactionLines[0].haccpTemperatureCheck).toEqual({
    tempLimit_ID: '3',
    temperature: 0,
  });
  expect(sent.deletedTransactionLines).toMatchObject([{ id: '903' }]);

  const damaged = { id: '5602', reason: 'Damaged' };
  // Booked and new, so this time the flag turns true.
  const fresh = { ...lines[0], newLine: true };
  const returned = documentToSend({
    header: { ...header, refundReason: damaged },
    lines: [fresh],
    removedLines: [],
  });
  expect(returned.transactionHeader).toMatchObject({
    refundReason: damaged,
    hasNewLines: true,
    hasDeletedLines: false,
  });
});
