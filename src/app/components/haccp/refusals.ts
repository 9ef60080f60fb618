import { RequestFailure } from '../../../common/http/server-http';
import { isForGood, isRefusal } from '../../core/server/refusal';
import type { EquipCheck, FoodCheck } from '../../domain/haccp/haccp-tables';

export type LocalCheck = FoodCheck | EquipCheck;

/** What the service has refused during one upload. None of it is sent a second time in the same one. */
export class Refusals {
  private readonly refused = new Set<string>();
  private readonly lost = new Map<string, readonly LocalCheck[]>();

  /** Another time, or somebody else, may fare better with some of it. */
  get mayPass(): boolean {
    return this.refused.size > this.lost.size;
  }

  /** The checks that no other try would bring to the service. */
  get forGood(): LocalCheck[] {
    return [...this.lost.values()].flat();
  }

  /** Null for what is refused, and with it the checks. Rejects where the next one would fare no better. */
  async pass<T>(
    key: string,
    checks: readonly LocalCheck[],
    send: () => Promise<T>,
  ): Promise<T | null> {
    if (this.refused.has(key)) return null;
    try {
      return await send();
    } catch (failure) {
      const isSignedOut = failure instanceof RequestFailure && failure.status === 401;
      if (isSignedOut || !isRefusal(failure)) throw failure;
      this.refused.add(key);
      if (isForGood(failure)) this.lose(key, checks);
      return null;
    }
  }

  lose(key: string, checks: readonly LocalCheck[]): void {
    this.refused.add(key);
    this.lost.set(key, checks);
  }
}
