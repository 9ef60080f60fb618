const EXPRESSION = /^-?\d+(\.\d*)?([+*/-]\d+(\.\d*)?)*$/;
const NUMBER = /([+*/-]?)(\d+(?:\.\d*)?)/g;

/** An expression after a digit, an operator or "."; a key that makes no sense there changes nothing. */
export function withKey(expression: string, key: string): string {
  if (/\d/.test(key)) return expression + key;
  const behindDigit = /\d$/.test(expression);
  const numberHasPoint = /\.\d*$/.test(expression);
  return behindDigit && !(key === '.' && numberHasPoint) ? expression + key : expression;
}

/** As it stands when nobody goes on with it: an operator at its end has nothing to work on. */
export function ended(expression: string): string {
  return expression.replace(/[+*/-]$/, '');
}

/**
 * What an expression of + - * / comes to; empty when it is unfinished or divides by zero. Products come before sums.
 * It reckons with fractions, so that 0.1 + 0.2 is 0.3.
 */
export function resultOf(expression: string): string {
  if (!EXPRESSION.test(expression)) return '';
  let sum = new Fraction(0n, 1n);
  let term = sum;
  for (const [, operator, digits] of expression.matchAll(NUMBER)) {
    const number = Fraction.read(digits);
    if (operator === '*') term = term.times(number);
    else if (operator === '/') term = term.times(number.inverse());
    else {
      sum = sum.plus(term);
      term = operator === '-' ? number.times(new Fraction(-1n, 1n)) : number;
    }
  }
  return sum.plus(term).toText();
}

class Fraction {
  private readonly top: bigint;
  private readonly bottom: bigint;

  /** Over zero it has no value, and neither has anything made with it. */
  constructor(top: bigint, bottom: bigint) {
    const divisor = commonDivisor(top, bottom) || 1n;
    this.top = top / divisor;
    this.bottom = bottom / divisor;
  }

  static read(digits: string): Fraction {
    const [whole, decimals = ''] = digits.split('.');
    return new Fraction(BigInt(whole + decimals), 10n ** BigInt(decimals.length));
  }

  plus(other: Fraction): Fraction {
    return new Fraction(
      this.top * other.bottom + other.top * this.bottom,
      this.bottom * other.bottom,
    );
  }

  times(other: Fraction): Fraction {
    return new Fraction(this.top * other.top, this.bottom * other.bottom);
  }

  inverse(): Fraction {
    return new Fraction(this.bottom, this.top);
  }

  toText(): string {
    const value = Number(this.top) / Number(this.bottom);
    if (!Number.isFinite(value)) return '';
    const text = String(value);
    // The keys could not go on from "1e-7".
    return text.includes('e-') ? value.toFixed(20).replace(/0+$/, '') : text;
  }
}

function commonDivisor(a: bigint, b: bigint): bigint {
  return b === 0n ? (a < 0n ? -a : a) : commonDivisor(b, a % b);
}
