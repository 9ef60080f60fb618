/** Its byte in the character set that labels name. */
const EURO = '\x80';

/** What phones put in place of plain characters, and letters that are no others with a mark. */
const PLAIN: Record<string, string> = {
  '‘': "'",
  '’': "'",
  '“': '"',
  '”': '"',
  '–': '-',
  '—': '-',
  œ: 'oe',
  Œ: 'OE',
  ł: 'l',
  Ł: 'L',
  '€': EURO,
};

/** Marks that nobody sees, such as those around Arabic dates, and accents on letters that have no such form. */
const UNSEEN = /[\p{Cf}\p{M}]/gu;

/** Printers get one byte for each character: "ž" becomes "z", and what has no such letter "?". */
export function inSingleBytes(text: string): string {
  const visible = text.normalize('NFC').replace(UNSEEN, '');
  // eslint-disable-next-line no-control-regex -- the range of a byte
  return visible.replace(/[^\x00-\xff]/gu, (character) => {
    const [letter] = character.normalize('NFD');
    return PLAIN[character] ?? (/[a-z]/i.test(letter) ? letter : '?');
  });
}

/**
 * A text for the data of a field that begins with "^FH^FD": each character prints as it is, also those that begin a
 * command elsewhere. `indicator` is the character that the field names behind "^FH".
 */
export function fieldData(text: string, indicator = '_'): string {
  return [...inSingleBytes(text)]
    .map((character) =>
      character === '^' || character === '~' || character === indicator
        ? indicator + character.charCodeAt(0).toString(16).toUpperCase()
        : character,
    )
    .join('');
}

/** Printers read other letters in the bytes above 7F unless the label names their character set. */
export function withCharacterSet(command: string): string {
  // A set that the template chose may have another letter in the euro's place.
  if (/\^CI/i.test(command)) return command.replaceAll(EURO, '?');
  return /[\x80-\xff]/.test(command) ? command.replace(/\^XA/i, '$&^CI27') : command;
}
