/*
 * Checks the helpers for orders in their earlier form: what is sent, when the due day differs, how
 * quantities are filled in, and when attachments open. The builders cast partial records to the
 * full types, so a helper that starts to read another field will find it undefined here.
 */
import type { StateService } from '@uirouter/core';
import type { Transaction, TransactionLine } from '../../common/transactions/transaction-records';
import {
  dispatchAll,
  gotoAttachments,
  isDueOnAnotherDay,
  orderToSend,
  receiveAll,
} from './earlier-order';

const line = (quantityOrdered: number | null, unitCostPrice: number | null = 1) =>
  ({ quantityOrdered, unitCostPrice }) as TransactionLine;

/**
 * The total of 99 matches none of the lines, so a result that merely copied it would be noticed.
 */
const order = (id: string | null, ...transactionLines: TransactionLine[]) =>
  ({
    transactionHeader: { id, dueDate: '2027-01-01T00:00:00', netTotal: 99 },
    transactionLines,
  }) as Transaction;

describe('an order in its earlier form', () => {
  it('is sent with what was ordered, half a unit too, and with the day it is due', () => {
    const lines = [line(0.1, 3), line(null), line(0), line(0.5, -2), line(2, 0.1), line(1, null)];
    const whole = order('5', ...lines);
    const sent = orderToSend(whole);
    expect(sent.transactionLines).toEqual([lines[0], lines[3], lines[4], lines[5]]);
    // The prices give 3 × 0.1 = 0.3 and 0.1 × 2 = 0.2; the negative and the missing price count as
    // 0, which makes 0.5.
    expect(sent.transactionHeader).toEqual({ id: '5', dueDate: '2027-01-01', netTotal: 0.5 });
    // The order passed in keeps its six lines, since the helper builds a new one.
    expect(whole.transactionLines).toHaveLength(6);
    expect(isDueOnAnotherDay(whole, '2027-01-01')).toBe(false);
    expect(isDueOnAnotherDay(whole, '2027-01-02')).toBe(true);
  });

  it('is received and dispatched as ordered', () => {
    const arrived = receiveAll(order('5', line(2), line(null)));
    expect(arrived.transactionLines.map((one) => one.quantityReceived)).toEqual([2, null]);
    expect(arrived.transactionHeader.delivered).toBeUndefined();
    const gone = dispatchAll(order('5', line(2)));
    expect([gone.transactionLines[0].quantityReceived, gone.transactionHeader.delivered]).toEqual([
      2,
      true,
    ]);
  });

  it('has attachments once the service has it', () => {
    const go = vi.fn(() => Promise.resolve());
    gotoAttachments(order(null), { go } as unknown as StateService);
    gotoAttachments(order('5'), { go } as unknown as StateService);
    const link = { objectType: 'TRANSACTION', objectId: '5' };
    // The order without an id causes no navigation, so the single call belongs to the second.
    expect(go.mock.calls).toEqual([['tab.objectattachments', link]]);
  });
});
