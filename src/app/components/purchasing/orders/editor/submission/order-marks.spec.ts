/*
 * Checks how a post whose answer was lost is recognised in what the service has, and how the next
 * post is cut down to what is still missing. Each test builds orders with `order`, takes a mark
 * from the one sent and compares it with a stored one.
 */
import type {
  Transaction,
  TransactionLine,
} from '../../../../../../common/transactions/transaction-records';
import { asUpdateOf, bookedTooMuch, isBooked, isNewOrder, markOf } from './order-marks';

type Quantities = Partial<TransactionLine> & { productId: string };

/**
 * The line's own values are spread last, so they override the defaults: 5 ordered, none delivered,
 * no receipt.
 */
const order = (id: string | null, ...lines: Quantities[]): Transaction => ({
  transactionHeader: { id, partnerCompanyId: '30', dueDate: '2027-01-04' } as never,
  transactionLines: lines.map(
    (line) =>
      ({
        id: null,
        quantityOrdered: 5,
        quantityDelivered: 0,
        quantityReceived: null,
        ...line,
      }) as TransactionLine,
  ),
});

describe('a post without an answer', () => {
  it('has made the order of that day with the same quantities', () => {
    const sent = order(null, { productId: 'cod' }, { productId: 'eel', quantityOrdered: 1.004 });
    const mark = markOf(sent, []);
    // The stored lines come in another order than the sent ones, and 1 eel has to match the 1.004
    // sent, while 2 must not.
    const stored = (eels: number) =>
      order(
        '900',
        { id: '1', productId: 'eel', quantityOrdered: eels },
        { id: '2', productId: 'cod' },
      );
    expect(isNewOrder(stored(1), mark)).toBe(true);
    expect(isNewOrder(stored(2), mark)).toBe(false);
  });

  const cod = {
    id: '1',
    productId: 'cod',
    lineItemDescription: 'Cod',
    quantityDelivered: 0.1,
  };
  // The receipt row needs exact sums: 0.1 + 0.2 in floating point is slightly over 0.3, and a
  // stored 0.3 would then seem too little. The last row has neither a new line nor a receipt, so
  // there is nothing to prove and the answer is false.
  it.each<[string, Quantities[], Quantities[], boolean]>([
    ['a receipt', [{ ...cod, quantityReceived: 0.2 }], [{ ...cod, quantityDelivered: 0.3 }], true],
    ['no receipt', [{ ...cod, quantityReceived: 0.2 }], [cod], false],
    ['a new line', [cod, { productId: 'eel' }], [cod, { id: '2', productId: 'eel' }], true],
    ['no new line', [cod, { productId: 'eel' }], [cod], false],
    ['what may be sent twice', [cod], [cod], false],
  ])('has booked %s', (_what, sent, stored, booked) => {
    const posted = order('90', ...sent);
    expect(isBooked(order('90', ...stored), posted, markOf(posted, []))).toBe(booked);
  });

  it('is followed by what has changed since', () => {
    const first = order(null, { productId: 'cod' }, { productId: 'eel' }, { productId: 'cod' });
    const stored = order(
      '900',
      { id: '1', productId: 'cod' },
      { id: '2', productId: 'eel' },
      { id: '3', productId: 'cod' },
    );
    // Since the first post the eel has been taken out and the first cod raised to 8.
    const now = order(null, { productId: 'cod', quantityOrdered: 8 }, { productId: 'cod' });
    const update = asUpdateOf(stored, now, markOf(first, []));
    expect(update.transactionHeader).toMatchObject({ id: '900', hasDeletedLines: true });
    // The two cod lines claim ids 1 and 3 in turn, so the raised quantity lands on the first one.
    expect(update.transactionLines.map(({ id, quantityOrdered }) => [id, quantityOrdered])).toEqual(
      [
        ['1', 8],
        ['3', 5],
      ],
    );
    // The eel is left unclaimed and was among the lines the first post added, so it is deleted.
    expect(update.deletedTransactionLines!.map(({ id }) => id)).toEqual(['2']);
  });

  // Stored deliveries rose from 0.1 to 2.1, so 2 are booked. Receiving 3 leaves 1; receiving 1
  // gives -1, which is sent as 0 and reported. Null stays null but counts as 0 in the comparison,
  // so it is reported too.
  it.each([
    [2, 0, []],
    [3, 1, []],
    [1, 0, ['Cod']],
    [null, null, ['Cod']],
  ])('that booked 2 leaves of %s received: %s', (quantityReceived, left, tooMuch) => {
    const posted = order('90', { ...cod, quantityReceived });
    const stored = order('90', { ...cod, quantityDelivered: 2.1 }, { id: '9', productId: 'eel' });
    // The mark comes from the earlier receipt of 2, not from `posted`; it adds no products, as its
    // only line has an id.
    const mark = markOf(order('90', { ...cod, quantityReceived: 2 }), []);
    const update = asUpdateOf(stored, posted, mark);
    expect(update.transactionLines[0].quantityReceived).toBe(left);
    expect(bookedTooMuch(stored, posted, mark)).toEqual(tooMuch);
    // Somebody else has ordered the eel.
    expect(update).not.toHaveProperty('deletedTransactionLines');
  });
});
