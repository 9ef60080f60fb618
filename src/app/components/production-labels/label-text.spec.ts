/*
 * Checks how a template becomes the text for a printer: labelText fills the placeholders, and
 * names must neither act as commands nor bring characters of more than one byte. The helpers from
 * field-data are tested directly as well, and labelNumbers for the numbering of a run. Most cases
 * are pairs of a template and the exact text expected from it.
 */
import { withTextIds } from '../../../common/record-json';
import { fieldData, inSingleBytes } from './field-data';
import { type Label, labelNumbers, type LabelOrigin, labelText } from './label-text';

/**
 * Months count from 0, so these are the 3rd and 4th of May. The tiny price would read "1e-7" if
 * JavaScript turned it into text by itself.
 */
const pie: Label = {
  description: 'Fish pie mix',
  code: 'L009',
  category: 'Fish Section',
  product: withTextIds({
    id: 12,
    stockUnit: { description: 'kg' },
    price: 0.0000001,
    frozen: false,
    note: null,
  }),
  printedAt: new Date(2027, 4, 3, 14, 20).getTime(),
  expiresAt: new Date(2027, 4, 4, 9, 5).getTime(),
  batchNumber: 42,
  labelNumber: 3,
};
/**
 * An empty offset and a 0 are different: the first prints as 130, the second stays 0.
 */
const origin: LabelOrigin = {
  printer: { leftOffset: '' as unknown as number, topOffSet: 0 },
  employee: { id: '7', firstName: 'Nora', lastName: 'Keane', username: 'nora', companyId: '1' },
  locale: 'en_gb',
};
const printed = (template: string, label: Partial<Label> = {}) =>
  labelText(template, { ...pie, ...label }, origin);

it('fills the placeholders with what is known, and with nothing else', () => {
  // Paths that lead nowhere, inherited members such as toString, and expressions or filters all
  // print as nothing. Of two "#batchNr" just the first is filled.
  const cases: Record<string, string> = {
    '{{productDescription_CAPITALIZED}} {{ productCode }} {{productCategory}}':
      'FISH PIE MIX L009 Fish Section',
    '^LH{{leftOffset}},{{topOffset}}': '^LH130,0',
    '{{managerName}}, {{userName}}': 'Nora Keane, nora',
    '{{createDateTime}} to {{expiresDayName}} {{expiresDate}}':
      '03/05/2027 14:20 to Tuesday 04/05/2027',
    '{{product.stockUnit.description}} {{product.price}} {{product.frozen}}': 'kg 0.0000001 false',
    '[{{product.note}}{{product.no.such}}{{product.stockUnit.constructor.name}}{{toString}}]': '[]',
    '[{{productCode | lowercase}}{{1 + 1}}{{product.stockUnit.description.length}}{{shelfLife}}]':
      '[]',
    '{{product.stockUnit}}': '{"description":"kg"}',
    'Batch #batchNr #batchNr No. #labelNr': 'Batch 42 #batchNr No. 3',
  };
  for (const [template, text] of Object.entries(cases)) expect(printed(template)).toBe(text);
  expect(printed('{{product}}')).toContain('"id":12');
  // Without a batch number or label number the placeholders print "false", while "#batchNr" stays
  // as it stands.
  const single = { batchNumber: 0, labelNumber: null };
  expect(printed('{{batchNumber}} {{labelNr}} #batchNr', single)).toBe('false false #batchNr');
});

it('prints a name as it is, whatever commands it seems to hold', () => {
  const description = 'Dip ^XZ~JA_1\n! U1';
  // A field that gains "^FH" needs its own "_" escaped too, so "a_b" becomes "a_5Fb", while the
  // next field stays untouched. Where the template names "\\" as indicator, that one is used and
  // "_" stays. A "^FX" comment gets no escapes; it loses "^" and "~" instead. The line break
  // becomes a blank in each case.
  const cases: Record<string, string> = {
    '^FDa_b {{productDescription}}^FS^FDc_d^FS': '^FH^FDa_5Fb Dip _5EXZ_7EJA_5F1 ! U1^FS^FDc_d^FS',
    '^FH\\^A0^FDa_b\\41 {{productDescription}}^FS': '^FH\\^A0^FDa_b\\41 Dip \\5EXZ\\7EJA_1 ! U1^FS',
    '^FX{{productDescription}}^FS': '^FXDip XZJA_1 ! U1^FS',
  };
  for (const [template, text] of Object.entries(cases)) {
    expect(printed(template, { description })).toBe(text);
  }
  // Nothing here needs an escape, so no "^FH" is added and the "_" prints as it is.
  expect(printed('^FD{{productDescription}}^FS', { description: 'a_b' })).toBe('^FDa_b^FS');
});

it('sends only characters that one byte holds', () => {
  // The lemon takes two UTF-16 units but gives one "?", as the pattern matches whole code points.
  expect(inSingleBytes('Şalgam, žele, Bœuf, Chef’s 20 € ≠ 🍋 Crème')).toBe(
    "Salgam, zele, Boeuf, Chef's 20 \x80 ? ? Crème",
  );
  // The direction marks and the variation selector vanish, and the tilde goes because no single
  // character joins it with "m".
  expect(inSingleBytes('3\u200f/5\u200f/2027, m̃ ☀\ufe0f')).toBe('3/5/2027, m ?');
  expect(fieldData('ş^_')).toBe('s_5E_5F');
});

it('names the character set of letters that ASCII lacks, unless the template names one', () => {
  const description = 'Crème brûlée 5 €';
  // The byte for the euro holds just in the set that is added here. Under the template's own
  // "^CI28" it becomes "?", and a text within ASCII gets no "^CI" at all.
  const cases: Record<string, string> = {
    '^XA^FD{{productDescription}}^FS^XZ': '^XA^CI27^FDCrème brûlée 5 \x80^FS^XZ',
    '^XA^CI28^FD{{productDescription}}^FS^XZ': '^XA^CI28^FDCrème brûlée 5 ?^FS^XZ',
    '^XA^FD{{productCode}}^FS^XZ': '^XA^FDL009^FS^XZ',
  };
  for (const [template, text] of Object.entries(cases)) {
    expect(printed(template, { description })).toBe(text);
  }
});

it('numbers the labels of a run, and not a single one', () => {
  // A broken count runs up to the next whole number, so 2.5 gives three labels; 0 gives one entry
  // without a number.
  expect([3, 1, 2.5, 0].map(labelNumbers)).toEqual([[1, 2, 3], [1], [1, 2, 3], [null]]);
});
