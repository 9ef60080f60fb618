/** An amount as people type it, nothing being 0; null when it is none. */
export function amountIn(text: string): number | null {
  const amount = Number(text.trim().replace(',', '.'));
  return amount >= 0 ? amount : null;
}

/** Without what fractions leave behind: 3 × 0.1 is 0.3. */
export function exact(amount: number): number {
  return Number(amount.toFixed(9));
}

/** 0.1 and 0.2 make 0.3. What is missing adds nothing. */
export function totalOf(amounts: readonly (number | null | undefined)[]): number {
  return exact(amounts.reduce<number>((total, amount) => total + (amount ?? 0), 0));
}
