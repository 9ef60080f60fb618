import { DestroyRef, inject, signal } from '@angular/core';
import { LatestRun } from './latest-run';

/**
 * A record that belongs to an outlet, a day or a person. Asked for another owner's, it is gone at once; only the newest
 * answer counts, and none after the screen has ended. Create it where `inject` works.
 */
export class LoadedRecord<T> {
  private readonly loads = new LatestRun();
  private owner: string | null = null;

  /** Null until it is known. When the owner's is read again, the old one stays until the answer. */
  readonly record = signal<T | null>(null);
  readonly loading = signal(false);
  readonly failed = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loads.cancel());
  }

  /** False when it could not be loaded and is still wanted. An empty answer is none. */
  async load(owner: string, request: () => Promise<T | null>): Promise<boolean> {
    if (owner !== this.owner) this.clear();
    this.owner = owner;
    const isLatest = this.loads.start();
    this.loading.set(true);
    const answer = await request().catch(() => null);
    if (!isLatest()) return true;
    this.loading.set(false);
    this.failed.set(answer === null);
    if (answer !== null) this.record.set(answer);
    return answer !== null;
  }

  /** Forgets the record and its owner, and drops what is on its way. */
  clear(): void {
    this.loads.cancel();
    this.owner = null;
    this.record.set(null);
    this.loading.set(false);
    this.failed.set(false);
  }
}
