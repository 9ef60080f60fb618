import { IsNumeric } from '../../../../core/format/is-numeric';

const NO_NUMBER = 'Enter valid number';

/** The text of a quantity field, and what is wrong with what was typed. */
export interface Typed {
  text: string;
  error: string;
}

export function withDigit(text: string, digit: string): Typed {
  return IsNumeric(text + digit) ? { text: text + digit, error: '' } : refused;
}

export function withPoint(text: string): Typed {
  if (!IsNumeric(text)) return refused;
  return { text: text.includes('.') ? text : `${text}.`, error: '' };
}

const refused: Typed = { text: '', error: NO_NUMBER };
