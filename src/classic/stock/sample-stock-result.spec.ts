/*
 * Checks that the sample's totals follow from one another, and the wording for a chosen country.
 */
import { countrySelected, pool } from './sample-stock-result';

it('has a sample whose figures agree with each other', () => {
  const figures = pool[0]['stock-data'];
  const of = (name: keyof typeof figures) => Number(figures[name]);
  const used = of('epos-sales-total') + of('stock-waste-total') + of('epos-waste-total');
  const moved = of('delivered-total') - of('returns-total') - of('transfers-total');
  // 12 + 21 - 20.5 gives 12.5; halves are exact in binary, so toBe needs no tolerance.
  expect(of('opening-total') + moved - used).toBe(of('calc-cl-total'));
  expect(of('act-cl-total') - of('calc-cl-total')).toBe(of('variance-total'));
  expect(of('opening-total') + moved - of('act-cl-total')).toBe(of('stock-usage-total'));
  expect(countrySelected({ title: 'Malta' }).text).toBe('You have selected Malta');
});
