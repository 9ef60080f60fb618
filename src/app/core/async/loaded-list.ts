import { DestroyRef, inject, signal } from '@angular/core';
import { LatestRun } from './latest-run';

/**
 * A list that belongs to an outlet, a week or a person. Asked for another owner's, it is empty at once; only the newest
 * answer counts, and none after the screen has ended. Create it where `inject` works.
 *
 *     protected readonly orders = new LoadedList<Order>();
 *
 *     if (!(await this.orders.load(outletId, () => this.client.orders(outletId)))) this.sayNotLoaded();
 */
export class LoadedList<T> {
  private readonly loads = new LatestRun();
  private owner: string | null = null;

  /** Null until they are known. When the owner's list is read again, the old entries stay until the answer. */
  readonly entries = signal<readonly T[] | null>(null);
  readonly loading = signal(false);
  readonly failed = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loads.cancel());
  }

  /** False when the list could not be loaded and is still wanted. */
  async load(owner: string, request: () => Promise<readonly T[]>): Promise<boolean> {
    if (owner !== this.owner) this.clear();
    this.owner = owner;
    const isLatest = this.loads.start();
    this.loading.set(true);
    const answer = await request().catch(() => null);
    if (!isLatest()) return true;
    this.loading.set(false);
    this.failed.set(!answer);
    if (answer) this.entries.set(answer);
    return !!answer;
  }

  /** Forgets the list and its owner, and drops what is on its way. */
  clear(): void {
    this.loads.cancel();
    this.owner = null;
    this.entries.set(null);
    this.loading.set(false);
    this.failed.set(false);
  }
}
