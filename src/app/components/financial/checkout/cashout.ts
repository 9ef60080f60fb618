import { computed, inject, Injectable, signal } from '@angular/core';
import {
  type CashoutRequest,
  type CheckoutDay,
  type CheckoutSession,
  sessionToClose,
} from '../../../../common/cash/checkout-records';
import { CashoutService } from '../../../../common/cash/cashout.service';
import { idAs } from '../../../../common/record-json';
import type { DayPart } from '../../../../common/sales/sales-day-records';
import { exact } from '../../../core/format/amounts';
import { SendOnce } from '../../../core/server/send-once';
import { ChosenDay } from './chosen-day';
import { dayCash, type Deposit, isPayable, overOrShort } from './day-cash';

/** The cash-out that is being made: whose cash is handed over, and where it goes when the day is closed. */
@Injectable()
export class Cashout {
  private readonly client = inject(CashoutService);
  private readonly sendOnce = inject(SendOnce);
  private readonly chosen = inject(ChosenDay);

  readonly day = signal<CheckoutDay | null>(null);
  private readonly selectedIds = signal<readonly string[]>([]);
  readonly closeDayChecked = signal(false);
  /** What is wrong with the figures, as somebody reports it. */
  readonly report = signal('');
  readonly deposit = signal<Deposit>({ toSafe: 0, toBank: 0, number: '' });
  /** What is in the safe before; as expected, unless it is counted. */
  readonly safeCash = signal<number | null>(null);

  readonly openSessions = computed(() => this.day()?.openSessions ?? []);
  readonly allSessions = computed(() => [
    ...this.openSessions(),
    ...(this.day()?.existingSessions ?? []),
  ]);
  /** In the order of the service, whatever the screen shows. */
  readonly selectedEntries = computed(() =>
    this.openSessions().filter((its) => this.isSelected(its)),
  );
  readonly areAllSelected = computed(
    () => this.selectedEntries().length === this.openSessions().length,
  );

  readonly cash = computed(() => dayCash(this.allSessions()));
  readonly safeVariance = computed(() => {
    const surplus = (this.safeCash() || 0) - (this.day()?.safeCurrentExpectedBalance ?? 0);
    return exact(surplus + overOrShort(this.deposit(), this.cash()));
  });
  readonly safeBalance = computed(() =>
    exact((this.safeCash() || 0) + (this.deposit().toSafe || 0) - this.cash().paidFromSafe),
  );
  readonly isSafeMissing = computed(() => !!this.day()?.doSafeCount && this.safeCash() === null);
  readonly hasFaults = computed(() => {
    const { toSafe, toBank } = this.deposit();
    // What nobody has counted nobody can correct.
    const counted = this.day()?.doSafeCount ? this.safeCash() : 0;
    return this.isSafeMissing() || ![toSafe, toBank, counted].every(isPayable);
  });

  async load(): Promise<void> {
    const day = await this.client.getDay(this.chosen.companyId, this.chosen.businessDate()!);
    if (!day) throw new Error('There is no such day');
    this.day.set(day);
    this.safeCash.set(day.safeCurrentExpectedBalance ?? null);
  }

  isSelected({ id }: CheckoutSession): boolean {
    return this.selectedIds().includes(id);
  }

  select({ id }: CheckoutSession, isSelected: boolean): void {
    const others = this.selectedIds().filter((other) => other !== id);
    this.selectedIds.set(isSelected ? [...others, id] : others);
  }

  /** Something was typed. */
  hasEntries(): boolean {
    const { toSafe, toBank } = this.deposit();
    const isSafeCounted = this.safeCash() !== (this.day()?.safeCurrentExpectedBalance ?? null);
    return !!(toSafe || toBank || this.report() || isSafeCounted);
  }

  /** A day is closed with everybody; who wants it open begins anew. */
  checkCloseDay(isChecked: boolean): void {
    this.closeDayChecked.set(isChecked);
    this.selectedIds.set(isChecked ? this.openSessions().map(({ id }) => id) : []);
  }

  moveTo(dayPart: DayPart, { id }: CheckoutSession): void {
    const moved = idAs('dayPartId', dayPart);
    this.day.update((day) => ({
      ...day!,
      openSessions: day!.openSessions.map((its) => (its.id === id ? { ...its, ...moved } : its)),
    }));
  }

  /** Rejects when the service did not take it, or did not say so. */
  async save(): Promise<void> {
    const { companyId } = this.chosen;
    const { businessDate } = this.day()!;
    await this.sendOnce.send(`cash-out ${companyId} ${businessDate}`, {
      mark: {},
      find: async () => ((await this.isBooked(businessDate)) ? { id: businessDate } : null),
      post: async (stored) => {
        const request = this.createCashoutRequest();
        if (!stored) await this.client.saveCashout(companyId, businessDate, request);
        return { isSaved: true };
      },
    });
  }

  private async isBooked(date: string): Promise<boolean> {
    const { companyId } = this.chosen;
    if (this.closeDayChecked()) return this.client.isLocked(companyId, date);
    const booked = (await this.client.getDay(companyId, date))?.existingSessions ?? [];
    return this.selectedEntries().every((session) => booked.some(({ id }) => id === session.id));
  }

  private createCashoutRequest(): CashoutRequest {
    const { toSafe, toBank, number } = this.deposit();
    const closeDay = this.closeDayChecked();
    return {
      flagged: !!this.report(),
      safePayout: closeDay ? this.cash().paidFromSafe : 0,
      safeDepositCash: toSafe,
      bankDepositCash: toBank,
      safeCashCount: this.safeCash(),
      bankDepositNumber: number,
      closeDay,
      sessionsToClose: this.selectedEntries().map(sessionToClose),
      note: this.report(),
    };
  }
}
