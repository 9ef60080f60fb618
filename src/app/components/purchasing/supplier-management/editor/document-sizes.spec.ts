/*
 * Follows a size from typed fields to the text on a line and back. customSize reads a text such as
 * "12x1xKg" against a list of units, while productSize and lineSize turn typed numbers into what a
 * line keeps.
 */
import { customSize, lineSize, productSize, sizeText } from './document-sizes';

const units = [
  { id: 'kg', description: 'Kg' },
  { id: 'box', description: 'Box' },
  { id: 'mix', description: 'Mixed tray' },
];

// Three numbers give empty fields, because the pattern refuses a unit that begins with another
// number and an "x".
it.each([
  ['12x1xKG', '12 1 kg'],
  ['10xKg', '1 10 kg'],
  ['2.5x1x Kg', '2.5 1 kg'],
  ['12x1xBox', '12 1 box'],
  ['6x4xMixed tray', '6 4 mix'],
  ['12x1xJar', '12 1 -'],
  ['2x3x4xKg', '  -'],
])('reads the size "%s" back', (text, expected) => {
  const { caseSize, packSize, unit } = customSize(text, units)!;
  expect(`${caseSize} ${packSize} ${unit?.id ?? '-'}`).toBe(expected);
});

// A size needs both a digit and an "x": "Box" lacks the digit, "6 cans" the "x".
it.each(['', 'Can', 'Box', '6 cans'])('takes "%s" for no custom size', (text) => {
  expect(customSize(text, units)).toBeNull();
});

it.each([
  ['12', '1', '12x1xKg = 12'],
  ['2,5', '0.1', '2.5x0.1xKg = 0.25'],
  ['', '10', null],
  ['12', '0', null],
  ['12', 'ten', null],
])('makes a size of cases of %s and packs of %s', (caseSize, packSize, expected) => {
  const size = lineSize(productSize({ caseSize, packSize, unit: units[0] }));
  const told = size && `${size.transactionUnitDescription} = ${size.stockUnitsPerTransactionUnit}`;
  expect(told).toBe(expected);
});

it('lists a size without cases by its packs', () => {
  const size = { packSize: 10, stockUnitDescription: 'Kg', stockUnitId: 'kg' };
  expect(sizeText({ ...size, caseSize: null })).toBe('10xKg');
  expect(sizeText({ ...size, caseSize: 12 })).toBe('12x10xKg');
});
