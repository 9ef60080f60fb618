/** A quantity or price as people type it, nothing being 0; null when it is neither. */
export function amountIn(text: string): number | null {
  const amount = Number(text.trim().replace(',', '.'));
  return amount >= 0 ? amount : null;
}
