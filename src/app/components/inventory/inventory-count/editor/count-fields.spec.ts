/*
 * Checks which quantity fields a line shows and how stepping forwards and backwards passes through
 * them, using bare lines with only the sizes that matter.
 */
import {
  displayCaseField,
  type Field,
  type FieldKind,
  type ListedLine,
  nextField,
  previousField,
} from './count-fields';

const line = (id: string, sizes: Partial<ListedLine> = {}) => ({ id, ...sizes }) as ListedLine;

// Either number has to be above 1: a size of 1 with 2 cases counted shows the field, a size of 1
// with none does not.
it.each([
  [1, 1, false],
  [1, 2, true],
  [null, null, false],
  ['', '', false],
  [1, 0, false],
  [12, null, true],
])('a case size of %s with %s cases counted shows a case field: %s', (size, quantity, shown) => {
  const sized = { caseCountSize: size, caseCountQuantity: quantity };
  expect(displayCaseField(line('1', sized))).toBe(shown);
});

describe('walking the fields', () => {
  const wine = line('wine', { caseCountSize: 6 });
  const eggs = line('eggs', { caseCountSize: 12, packCountSize: 10 });
  const salt = line('salt');
  const lines = [wine, eggs, salt];
  const order: [ListedLine, FieldKind][] = [
    [wine, 'case'],
    [wine, 'unit'],
    [eggs, 'case'],
    [eggs, 'pack'],
    [eggs, 'unit'],
    [salt, 'unit'],
  ];
  const fields: Field[] = order.map(([of, kind]) => ({ line: of, kind }));

  it('takes the shown fields in their order, and stays at both ends', () => {
    fields.forEach((field, i) => {
      expect(nextField(lines, field)).toEqual(fields[Math.min(i + 1, fields.length - 1)]);
      expect(previousField(lines, field)).toEqual(fields[Math.max(i - 1, 0)]);
    });
  });

  it('passes over the lines that a search hides', () => {
    // From the unit field of wine the walk skips the hidden eggs and reaches salt. If wine itself
    // is hidden, it has no position to step from and the field stays.
    expect(nextField([wine, salt], fields[1])).toEqual(fields[5]);
    expect(nextField([salt], fields[1])).toEqual(fields[1]);
  });
});
