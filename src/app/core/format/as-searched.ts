/** The apostrophes that phones type, and letters that are no plain one with a mark. */
const ALIKE: Record<string, string> = {
  '‘': "'",
  '’': "'",
  ß: 'ss',
  æ: 'ae',
  œ: 'oe',
  ø: 'o',
  ł: 'l',
  đ: 'd',
  ı: 'i',
};

/**
 * A text as searches compare it, the one typed and the one looked through: "zoe" finds "Zoë", and "o'neill" "O’Neill".
 * One blank stands for several, and the one that keyboards add behind a word for none. Line breaks stay.
 */
export function asSearched(text: string): string {
  const lower = text.trim().toLowerCase();
  if (!/[^\n -~]| {2}/.test(lower)) return lower; // most texts, and lists can hold thousands
  return lower
    .normalize('NFKD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[^\n -~]/g, (character) => ALIKE[character] ?? character)
    .replace(/[^\S\n]+/g, ' ');
}
