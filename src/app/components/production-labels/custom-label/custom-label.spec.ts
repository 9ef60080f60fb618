/*
 * Checks the printer commands that prepareLabel builds from a label, a printer, a name and a
 * locale. One case compares a whole command; the others change a few values of a plain label and
 * look for the parts that must follow from them.
 */
import { type CustomLabel, prepareLabel } from './custom-label';

const plain: CustomLabel = {
  date: '2026-12-19T15:05',
  largerDateTime: 'date',
  includeDateTime: true,
  includePersonName: null,
  content: '',
  'text-align': 'left',
  'font-size': '14px',
};
/**
 * Stock "1" is not among the wide ones, so text fields are 180 dots wide.
 */
const printer = { leftOffset: 130, topOffSet: 50, labelStock: { id: '1' } };
/**
 * The name holds a "~", which must be escaped, and letters above 7F, which fit into one byte and
 * stay.
 */
const setting = { printer, personName: 'Zoë ~ Åberg', locale: 'en_gb' };

it('prints the date and the time of day line by line', () => {
  expect(prepareLabel(plain, setting)).toBe(
    '^XA\n^LS0\n^LT0\n^LH130,50\n^PR12\n^MD30\n' +
      '^FO0,0\n^A0,24,24\n^FD19/12/2026\n^FS\n^FO0,30\n^A0,20,20\n^FD03:05 PM\n^FS\n^XZ',
  );
});

const name = { includePersonName: true };
const text = { content: 'Soup' };
// The parts must appear in the order listed. Tops follow from what stands above: with date and
// time the name is at 2 * 30 = 60 and the text at 90; without the time they move to 30 and 60,
// without a date to 0 and 30.
it.each<[string, Partial<CustomLabel>, string[]]>([
  ['the time larger', { largerDateTime: 'time' }, ['^A0,20,20', '^A0,24,24']],
  [
    'a name and a text below the date',
    { includeDateTime: false, ...name, ...text },
    ['^FO0,30\n^A0,20,20\n^FH^FDZoë _7E Åberg', '^A0,20,20\n^FO0,60\n^FH^FDSoup'],
  ],
  ['all parts', { ...name, ...text }, ['^FO0,60', '^FO0,90']],
  ['no date, and so no time', { date: '', ...name, ...text }, ['^MD30\n^FO0,0\n', '^FO0,30']],
  ['a text alone', { date: '', ...text }, ['^MD30\n^FB180,100,3,L,0\n^A0,20,20\n^FO0,0\n']],
  ['a text as it was typed', { content: 'Şef’s ^XA\n5_0 ž' }, ["^FH^FDSef's _5EXA\\&5_5F0 z\n^FS"]],
  [
    'a larger text to the right',
    { ...text, 'text-align': 'right', 'font-size': '18px' },
    ['^FB180,100,3,R,0\n^A0,30,30'],
  ],
])('prints %s', (_, values, parts) => {
  const command = prepareLabel({ ...plain, ...values }, setting) ?? '';
  let from = 0;
  for (const part of parts) {
    expect(command.indexOf(part, from), `${part} in ${command}`).toBeGreaterThanOrEqual(from);
    // Searching on behind the start of the last match is what proves the order.
    from = command.indexOf(part, from) + 1;
  }
});

it('names the character set of letters that ASCII lacks, and only then', () => {
  const command = (content: string) => prepareLabel({ ...plain, content }, setting);
  expect(command('Crème brûlée £4.50')).toMatch(/^\^XA\^CI27\n\^LS0\n[^]*\^FDCrème brûlée £4.50\n/);
  expect(command('Soup')).toMatch(/^\^XA\n/);
});

it('uses the width of the labels, and only the offsets that the printer has', () => {
  const label = { ...plain, ...text, 'text-align': 'center', 'font-size': '24px' } as const;
  // This printer has no offsets, so both places behind "^LH" stay empty, and stock "2" widens the
  // text to 360 dots.
  const command = prepareLabel(label, { ...setting, printer: { labelStock: { id: '2' } } });
  expect(command).toContain('\n^LH,\n');
  expect(command).toContain('\n^FB360,100,3,C,0\n^A0,40,40\n');
});

it('tells the afternoon from the morning where printers lack the letters for it', () => {
  // The locale's own word for the afternoon doesn't survive inSingleBytes, so timeOfDay falls back
  // to "PM".
  expect(prepareLabel(plain, { ...setting, locale: 'ja_jp' })).toContain('^FD03:05 PM');
});

it('prints no label without anything on it', () => {
  expect(prepareLabel({ ...plain, date: '' }, setting)).toBeNull();
  // A single blank is a text too, as just an empty string counts as nothing.
  expect(prepareLabel({ ...plain, date: '', content: ' ' }, setting)).toContain('^FD ');
});
