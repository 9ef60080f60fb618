import { sampleLine } from '../../../../../testing/order-editor';
import { splitCase, typedQuantity } from './order-figures';
import { orderLine } from './order-records';

const line = (more: object) => orderLine({ ...sampleLine('Flour'), localId: '1', ...more });

describe('a split case', () => {
  const bags = {
    ...{ transactionUnitDescription: '6 x 4 x 500g', stockUnitsPerTransactionUnit: 24 },
    ...{ caseSize: 6, packSize: 4, uomString: '500g', unitCostPrice: 48, quantityOrdered: 3 },
  };

  it.each([
    ['kg by the kg', {}, 'kg', 1, 5],
    ['packs of several', bags, '4 x 500g', 4, 8],
    ['a case that does not tell its size', { stockUnitsPerTransactionUnit: 0 }, 'kg', 1, 5],
  ])('orders %s, and the case again at the same cost', (_, more, unit, size, cost) => {
    const whole = line(more);
    const split = { ...whole, ...splitCase(whole, true) };
    expect(split).toMatchObject({
      salesMode: true,
      transactionUnitDescription: unit,
      stockUnitsPerTransactionUnit: size,
      unitCostPrice: cost,
      netAmount: cost * whole.quantityOrdered,
    });
    expect(splitCase(split, false)).toMatchObject({
      salesMode: false,
      transactionUnitDescription: whole.transactionUnitDescription,
      unitCostPrice: whole.unitCostPrice,
    });
  });

  it('keeps a unit that is named in words', () => {
    expect(splitCase(line({ transactionUnitDescription: 'Box' }), true)).toEqual({
      salesMode: true,
    });
  });
});

it.each([
  ['', '05', '05'],
  ['', '.5', '0.5'],
  ['1', '2..5', '12.5'],
  ['12', 'x', ''],
  ['12.5', 'x3', '3'],
])('after "%s" the keys %s give "%s"', (text, keys, expected) => {
  const pressed = [...keys].map((key) => (key === 'x' ? 'erase' : key));
  expect(pressed.reduce(typedQuantity, text)).toBe(expected);
});
