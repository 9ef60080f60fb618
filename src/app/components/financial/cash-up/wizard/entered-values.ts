import { totalOf } from '../../../../core/format/amounts';

/** 0 is a value, and so is what is no number; blank text is none. */
export function hasValue(value: unknown): boolean {
  if (typeof value === 'string') return value.trim() !== '';
  return value !== null && value !== undefined;
}

/** What is no amount, and marked as such, adds nothing. */
export function sumOfAmounts(amounts: readonly (number | null | undefined)[]): number {
  return totalOf(amounts.filter((amount) => !Number.isNaN(amount)));
}
