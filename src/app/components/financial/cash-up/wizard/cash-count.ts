import { computed, type Signal, signal } from '@angular/core';
import type { PosSiteItem } from '../../../../../common/cash/cash-records';
import type { CashCountItem } from '../../../../../common/cash/cash-sheet-records';
import { sumOfAmounts } from './entered-values';

/** What was counted in a till: null for a field that was emptied, NaN for what is no amount. */
interface TillCount {
  notes: number | null;
  coins: number | null;
}

/** The notes and coins in each till. Card terminals hold none. */
export class CashCount {
  private readonly counts = signal<ReadonlyMap<string, TillCount>>(new Map());

  readonly tills = computed(() =>
    (this.posSiteItems() ?? [])
      .filter(({ isCreditCard }) => !isCreditCard)
      .map((terminal) => {
        const count = this.counts().get(terminal.id);
        return { terminal, count, total: count && sumOfAmounts([count.notes, count.coins]) };
      }),
  );

  readonly notes = computed(() => sumOfAmounts(this.tills().map(({ count }) => count?.notes)));
  readonly coins = computed(() => sumOfAmounts(this.tills().map(({ count }) => count?.coins)));
  readonly total = computed(() => sumOfAmounts(this.tills().map(({ total }) => total)));

  constructor(private readonly posSiteItems: Signal<readonly PosSiteItem[] | null>) {}

  /** With the first amount of a till, its other field becomes 0. */
  enter({ id }: PosSiteItem, field: keyof TillCount, amount: number | null): void {
    this.counts.update((counts) => {
      const { notes = 0, coins = 0 } = counts.get(id) ?? {};
      return new Map([...counts, [id, { notes, coins, [field]: amount }]]);
    });
  }

  hasEntries(): boolean {
    const amounts = [...this.counts().values()].flatMap(({ notes, coins }) => [notes, coins]);
    return amounts.some((amount) => amount !== null && amount !== 0);
  }

  /** One for each till that was touched; null while something in a field is no amount. */
  items(): CashCountItem[] | null {
    const items = this.tills().flatMap(({ terminal, count, total }) =>
      count ? [{ terminal, ...count, total: total! }] : [],
    );
    const isMistyped = items.some(({ notes, coins }) => [notes, coins].some(Number.isNaN));
    return isMistyped ? null : items;
  }
}
