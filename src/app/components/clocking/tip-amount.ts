/** An amount as people type it, with a point or a comma; null when it is no number. */
export function tipAmountIn(text: string): number | null {
  const typed = text.trim().replace(',', '.');
  const amount = Number(typed);
  return typed && Number.isFinite(amount) ? amount : null;
}
