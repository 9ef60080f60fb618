import { signal } from '@angular/core';
import { inOrderOf } from '../../../core/format/in-order-of';

/** By which column a list is ordered. Every tap on a heading turns the order. */
export class ListOrder<T extends object> {
  readonly key;
  readonly isDescending = signal(true);

  constructor(
    first: keyof T,
    /** Decides among rows that are alike by the column. */
    private readonly next: Partial<Record<keyof T, keyof T>> = {},
  ) {
    this.key = signal(first);
  }

  choose(key: keyof T): void {
    this.key.set(key);
    this.isDescending.update((isDescending) => !isDescending);
  }

  sorted(rows: readonly T[]): T[] {
    const key = this.key();
    const next = this.next[key] ?? key;
    const sign = this.isDescending() ? -1 : 1;
    return rows.toSorted((a, b) => sign * (compare(a[key], b[key]) || compare(a[next], b[next])));
  }
}

const byText = inOrderOf((value: unknown) => String(value ?? ''));

/** What is missing comes before everything else. */
function compare(a: unknown, b: unknown): number {
  if (typeof a === 'number' && typeof b === 'number') return a - b;
  return byText(a, b);
}
