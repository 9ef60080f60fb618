import { allItems, type SoldCheck, type SoldItem } from '../../sample/sales/checks';

/** What a group of sold items comes to, in pence. */
export interface ItemSums {
  /** Without what was taken off a check, or dropped. */
  quantity: number;
  net: number;
  tax: number;
  cost: number;
}

export function sumsOf(items: readonly SoldItem[]): ItemSums {
  const sum = (value: (item: SoldItem) => number) =>
    items.reduce((total, item) => total + value(item), 0);
  return {
    quantity: sum(({ quantity, adjustment }) =>
      adjustment && ['VOID', 'WASTE'].includes(adjustment.type) ? 0 : quantity,
    ),
    net: sum(({ net }) => net),
    tax: sum(({ tax }) => tax),
    // What was taken off the price, or dropped, has cost as much.
    cost: sum(({ item, quantity, adjustment }) =>
      adjustment?.type === 'VOID' ? 0 : Math.round(item.price * quantity * item.costRatio),
    ),
  };
}

export function itemsOf(checks: readonly SoldCheck[]): SoldItem[] {
  return checks.flatMap(({ items }) => allItems(items));
}

/** The groups in the order in which their first entries come. */
export function grouped<T, K>(entries: readonly T[], key: (entry: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>();
  for (const entry of entries) groups.set(key(entry), [...(groups.get(key(entry)) ?? []), entry]);
  return groups;
}

/** `part` of `whole` in per cent. */
export function percentOf(part: number, whole: number): number {
  return whole === 0 ? 0 : Math.round((part / whole) * 10_000) / 100;
}
