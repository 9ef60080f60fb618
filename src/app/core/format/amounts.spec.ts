/*
 * Pins which typed texts count as quantities or money, and that each refused quantity comes with
 * its reason.
 */
import { amountFault, amountIn, moneyIn } from './amounts';

it.each([
  ['', 0, ''],
  [' 2,5', 2.5, ''],
  ['1.250', 1.25, ''],
  ['0,125', 0.125, ''],
  [',125', 0.125, ''],
  // Some keypads have no point.
  ['1,1250', 1.125, ''],
  ['1,500', null, 'Is it 1500 or 1.500?'],
  ['12,000', null, 'Is it 12000 or 12.000?'],
  ['01,006', null, 'Is it 01006 or 01.006?'],
  ['1,500.0', null, 'Not a number'],
  ['1e3', null, 'Not a number'],
  ['two', null, 'Not a number'],
  ['-1', null, 'Must not be below 0'],
])('takes "%s" for the quantity %s', (text, quantity, fault) => {
  expect([amountIn(text), amountFault(text)]).toEqual([quantity, fault]);
});

it('knows small amounts of money from thousands', () => {
  // A leading zero rules out thousands, so the first is clear; the second could be 1500 or 1.5.
  expect(['-0,125', '-1,500'].map(moneyIn)).toEqual([-0.125, NaN]);
});
