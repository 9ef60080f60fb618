import { amountIn, exact, totalOf } from '../../core/format/amounts';

/** A note or coin that is counted in pieces, and in rolls where they have a worth. */
export interface CountedDenomination {
  id: string;
  display: string;
  /** Worth of one piece. */
  value: number;
  /** Worth of one roll; there are none without it. */
  bagValue?: number | null;
}

/** What was typed for each denomination, by its id. */
export type MoneyCount = Readonly<Record<string, { bagCount?: string; looseCount?: string }>>;

export interface CountedPieces {
  bagCount: number;
  looseCount: number;
}

/** Null for what is no number, or could be either of two. */
function piecesIn(text: string | null | undefined): number | null {
  return amountIn(text ?? '');
}

/** What is mistyped is 0. */
export function piecesOf({ id }: CountedDenomination, count: MoneyCount): CountedPieces {
  const { bagCount, looseCount } = count[id] ?? {};
  return { bagCount: piecesIn(bagCount) ?? 0, looseCount: piecesIn(looseCount) ?? 0 };
}

export function worthOf(denomination: CountedDenomination, count: MoneyCount): number {
  const { bagCount, looseCount } = piecesOf(denomination, count);
  return exact(bagCount * (denomination.bagValue ?? 0) + looseCount * denomination.value);
}

export function moneyTotal(
  denominations: readonly CountedDenomination[],
  count: MoneyCount,
): number {
  return totalOf(denominations.map((denomination) => worthOf(denomination, count)));
}

export function hasTyped(count: MoneyCount): boolean {
  return Object.values(count).some(({ bagCount, looseCount }) => bagCount || looseCount);
}

/** Something typed is no number, and missing in the total. */
export function hasMistyped(count: MoneyCount): boolean {
  return Object.values(count).some((typed) =>
    Object.values(typed).some((text) => piecesIn(text) === null),
  );
}
