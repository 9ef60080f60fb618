/** A quantity as people type it, nothing being 0; null when it is none, or could be either of two. */
export function amountIn(text: string): number | null {
  const amount = moneyIn(text) ?? 0;
  return amount >= 0 ? amount : null;
}

/** Why such a text is no quantity; empty when it is one, or nothing. */
export function amountFault(text: string, notOne = 'Not a number'): string {
  return moneyFault(text, notOne) || (amountIn(text) === null ? 'Must not be below 0' : '');
}

const MONEY = /^-?(\d+[.,]?\d*|[.,]\d+)$/;
/** "1,006" is a thousand and six to some, and a bit more than one to others. "0,125" is clear. */
const UNCLEAR = /^-?0*[1-9]\d*,\d{3}$/;
/** Some phones put a longer one in its place. */
const MINUS = /^[-\u2212\u2013]/;

/** An amount of money as people type it: null for nothing, NaN for what is none or could be either of two. */
export function moneyIn(text: string): number | null {
  const typed = withShortMinus(text);
  if (!typed) return null;
  return MONEY.test(typed) && !UNCLEAR.test(typed) ? Number(typed.replace(',', '.')) : NaN;
}

/** As the service takes a typed number: some phones offer a comma alone, which it does not know. */
export function withPoint(text: string): string {
  const typed = text.trim();
  return Number.isNaN(moneyIn(typed)) ? typed : typed.replace(',', '.');
}

/** Why such a text is no amount of money; empty when it is one, or nothing. */
export function moneyFault(text: string, notOne = 'Not an amount'): string {
  if (!Number.isNaN(moneyIn(text))) return '';
  const typed = withShortMinus(text);
  if (!UNCLEAR.test(typed)) return notOne;
  return `Is it ${typed.replace(',', '')} or ${typed.replace(',', '.')}?`;
}

/** For phones, whose keypads for numbers lack a minus. */
export function withOtherSign(text: string): string {
  return MINUS.test(text) ? text.slice(1) : `-${text}`;
}

function withShortMinus(text: string): string {
  return text.trim().replace(MINUS, '-');
}

/** Without what fractions leave behind: 3 × 0.1 is 0.3. */
export function exact(amount: number): number {
  return Number(amount.toFixed(9));
}

/** 0.1 and 0.2 make 0.3. What is missing adds nothing. */
export function totalOf(amounts: readonly (number | null | undefined)[]): number {
  return exact(amounts.reduce<number>((total, amount) => total + (amount ?? 0), 0));
}
