import { InOrder } from './in-order';
import type { ProtectedStore, SettingsStore } from './ports';

/** Where the values outlive the app. */
export interface BackingStore {
  set(key: string, value: string): Promise<unknown>;
  remove(key: string): Promise<unknown>;
}

/**
 * Text values in memory. Each change goes on to the backing store one at a time and in the order of the
 * calls, so that the last one made is the one that stays.
 */
export class WriteThroughStore implements SettingsStore, ProtectedStore {
  private readonly writes = new InOrder();

  constructor(
    private readonly backing: BackingStore,
    private readonly values = new Map<string, string>(),
  ) {}

  get(key: string): string | null {
    return this.values.get(key) ?? null;
  }

  keys(): string[] {
    return [...this.values.keys()];
  }

  set(key: string, value: string): Promise<void> {
    this.values.set(key, value);
    return this.write(key, () => this.backing.set(key, value));
  }

  remove(key: string): Promise<void> {
    this.values.delete(key);
    return this.write(key, () => this.backing.remove(key));
  }

  /** Settles when every change made so far has been written or has failed. */
  written(): Promise<void> {
    return this.writes.idle();
  }

  private write(key: string, change: () => Promise<unknown>): Promise<void> {
    const done = this.writes.run(async () => void (await change()));
    // Most callers don't wait for the write, so a failure is told here too.
    done.catch((error) => console.error(`"${key}" was not stored`, error));
    return done;
  }
}
