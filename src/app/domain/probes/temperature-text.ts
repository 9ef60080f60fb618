import { IsNumeric } from '../../core/format/is-numeric';

/** What counts of a typed text: a minus before anything else, digits, and one decimal point, which may be a comma. */
export function temperatureText(typed: string): string {
  const sign = /^\s*[-\u2212\u2013]/.test(typed) ? '-' : '';
  const [whole, ...decimals] = typed.replace(/[^\d.,]/g, '').split(/[.,]/);
  return sign + whole + (decimals.length ? `.${decimals.join('')}` : '');
}

/** Null for a text without a digit, such as a minus that waits for its number. */
export function degreesIn(text: string): number | null {
  return IsNumeric(text) ? Number(text) : null;
}
