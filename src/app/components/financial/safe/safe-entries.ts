import { signal } from '@angular/core';
import type { CashUser } from '../../../../common/cash/cash-session-records';
import type { DrawerFloat, SafeConfig } from '../../../../common/cash/safe-records';
import { totalOf } from '../../../core/format/amounts';
import { hasTyped, type MoneyCount, moneyTotal } from '../counted-money';
import type { SafeOutcome } from './booking/safe-posts';

export interface FloatCheck {
  isInSafe: boolean;
  /** NaN for what is no amount. */
  balance: number | null;
}

/** What people enter for one action of a safe, and for its confirmations. It stays until the service has it. */
class ActionEntry {
  /** By the float's id; those that nobody has touched are missing. */
  readonly floats = signal<Readonly<Record<string, FloatCheck>>>({});
  /** The prepared deposits that were found in the safe. */
  readonly lodgementsInSafe = signal<readonly string[]>([]);
  witness: CashUser | null = null;
  /** Under way or booked: the summary that is shown once more doesn't send it again. */
  posting: Promise<SafeOutcome> | null = null;

  floatCheck({ id, lastBalance }: DrawerFloat): FloatCheck {
    return this.floats()[id] ?? { isInSafe: false, balance: lastBalance ?? null };
  }

  checkFloat(float: DrawerFloat, check: Partial<FloatCheck>): void {
    const changed = { ...this.floatCheck(float), ...check };
    this.floats.update((floats) => ({ ...floats, [float.id]: changed }));
  }
}

export class CountEntry extends ActionEntry {
  readonly money = signal<MoneyCount>({});
  /** What is as good as cash; NaN for what is no amount. */
  readonly equivalentCounted = signal<number | null>(null);
  /** By how much the count differed from what the safe should hold, when it was checked. */
  variance?: number | null;
  /** Why the count differs by much from what the safe should hold. */
  varianceNote = '';

  /** What is mistyped adds nothing. */
  total({ currency }: SafeConfig): number {
    const money = moneyTotal(currency?.denominations ?? [], this.money());
    return totalOf([money, this.equivalentCounted() || 0]);
  }
}

export class MovedMoneyEntry extends ActionEntry {
  readonly money = signal<MoneyCount>({});
  /** The id of the source, or of the payout's type. */
  readonly reasonId = signal<string | null>(null);
}

export class DepositEntry extends ActionEntry {
  /** NaN for what is no amount. */
  readonly amount = signal<number | null>(null);
  readonly depositNumber = signal('');
  readonly bagNumber = signal('');
  readonly note = signal('');
}

export class BankingEntry extends ActionEntry {
  /** The prepared deposits that go to the bank, whichever else were found in the safe. */
  readonly removed = signal<readonly string[]>([]);
}

/** Each action has entries of its own. */
export class SafeEntries {
  readonly SAFE_COUNT = new CountEntry();
  readonly RECEIVE_CHANGE = new MovedMoneyEntry();
  readonly SAFE_PAYOUT = new MovedMoneyEntry();
  readonly SAFE_LODGEMENT = new DepositEntry();
  readonly SAFE_LODGEMENT_REMOVAL = new BankingEntry();
}

export type BookedAction = keyof SafeEntries;

/** Leaving the safe now would lose something. */
export function hasEntries(entries: SafeEntries): boolean {
  const { SAFE_COUNT, RECEIVE_CHANGE, SAFE_PAYOUT, SAFE_LODGEMENT } = entries;
  const { amount, depositNumber, bagNumber, note } = SAFE_LODGEMENT;
  const counts = [SAFE_COUNT, RECEIVE_CHANGE, SAFE_PAYOUT];
  const amounts = [SAFE_COUNT.equivalentCounted(), amount()];
  return (
    counts.some(({ money }) => hasTyped(money())) ||
    amounts.some((typed) => typed !== null) ||
    [depositNumber(), bagNumber(), note()].some((text) => text.trim())
  );
}
