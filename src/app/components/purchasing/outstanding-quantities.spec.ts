import {
  outstandingQuantity,
  exactOutstandingQuantity,
  residualLines,
  writtenOffAfterClosing,
} from './outstanding-quantities';

const line = (quantityOrdered: number, quantityDelivered = 0, quantityWrittenOff = 0) => ({
  quantityOrdered,
  quantityDelivered,
  quantityWrittenOff,
});

describe('what is outstanding of a line', () => {
  it.each([
    [line(10, 4, 1), 5, 5],
    [line(5, 6), 0, 0],
    [line(1.333), 1.333, 1.33],
    [line(0.3, 0.1), 0.2, 0.2],
  ])('%o: %d, and %d in a receipt', (ordered, whole, inReceipt) => {
    expect(exactOutstandingQuantity(ordered)).toBe(whole);
    expect(outstandingQuantity(ordered)).toBe(inReceipt);
  });

  it.each([
    [line(10), 6, [4]],
    [line(2.5), 2.4, [0.1]],
    [line(10), null, [10]],
    [line(10), undefined, []],
    [line(10, 4), 6, []],
    [line(0), null, []],
  ])('after a receipt of %o, %s has come: %o', (ordered, arrived, left) => {
    const residual = residualLines([ordered], outstandingQuantity, () => arrived);
    expect(residual.map(({ outstandingAfterReceipt }) => outstandingAfterReceipt)).toEqual(left);
  });

  it('is written off together with what was before', () => {
    const [residual] = residualLines([line(10, 0, 0.2)], exactOutstandingQuantity, () => 9.7);
    expect(writtenOffAfterClosing(residual)).toBe(0.3);
  });
});
