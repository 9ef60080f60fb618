import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import {
  type CashoutRequest,
  type CheckoutDay,
  type CheckoutSession,
  sessionToClose,
} from '../../../../common/cash/checkout-records';
import { CashoutService } from '../../../../common/cash/cashout.service';
import { idAs } from '../../../../common/record-json';
import type { DayPart } from '../../../../common/sales/sales-day-records';
import { inTime } from '../../../core/async/in-time';
import { exact } from '../../../core/format/amounts';
import { SendOnce } from '../../../core/server/send-once';
import { ChosenDay } from './chosen-day';
import { dayCash, type Deposit, isPayable, overOrShort } from './day-cash';

/** Somebody else was first: the day is closed, or one of those who are ticked is checked out. */
export class TakenMeanwhile extends Error {
  constructor(readonly isLocked: boolean) {
    super('Somebody else was first');
  }
}

/** What the service has of the day now; null where it does not say. */
interface DayNow {
  isLocked: boolean | null;
  day: CheckoutDay | null;
}

/** The cash-out that is being made: whose cash is handed over, and where it goes when the day is closed. */
@Injectable()
export class Cashout {
  private readonly client = inject(CashoutService);
  private readonly sendOnce = inject(SendOnce);
  private readonly chosen = inject(ChosenDay);

  readonly day = signal<CheckoutDay | null>(null);
  private readonly selectedIds = signal<readonly string[]>([]);
  /** The day parts that somebody has chosen, by session. */
  private readonly moved = signal<ReadonlyMap<string, DayPart>>(new Map());
  readonly closeDayChecked = signal(false);
  /** What is wrong with the figures, as somebody reports it. */
  readonly report = signal('');
  readonly deposit = signal<Deposit>({ toSafe: 0, toBank: 0, number: '' });
  /** What is in the safe before; as expected, unless it is counted. */
  readonly safeCash = linkedSignal<number | null, number | null>({
    source: () => this.day()?.safeCurrentExpectedBalance ?? null,
    computation: (expected, before) =>
      before && before.value !== before.source ? before.value : expected,
  });

  readonly openSessions = computed(() =>
    (this.day()?.openSessions ?? []).map((session) => {
      const dayPart = this.moved().get(session.id);
      return dayPart ? { ...session, ...idAs('dayPartId', dayPart) } : session;
    }),
  );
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
    this.day.set(await this.readDay());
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
    return !!(toSafe || toBank || this.report() || this.isSafeCounted());
  }

  /** A day is closed with everybody; who wants it open begins anew. */
  checkCloseDay(isChecked: boolean): void {
    this.closeDayChecked.set(isChecked);
    this.selectedIds.set(isChecked ? this.openSessions().map(({ id }) => id) : []);
  }

  moveTo(dayPart: DayPart, { id }: CheckoutSession): void {
    this.moved.update((moved) => new Map(moved).set(id, dayPart));
  }

  /**
   * Rejects when the service did not take it, or did not say so; with `TakenMeanwhile` when nothing was booked because
   * somebody else was first. The day is then as it is now, with what was typed.
   */
  async save(): Promise<void> {
    const { companyId } = this.chosen;
    const { businessDate } = this.day()!;
    const cashout = `cash-out ${companyId} ${businessDate}`;
    // After an own post without an answer it is asked below, for as long as it takes.
    if (!this.sendOnce.isUnanswered(cashout)) this.giveWay(await this.askNow());
    await this.sendOnce.send(cashout, {
      mark: { closeDay: this.closeDayChecked() },
      find: async (earlier) => {
        const now = await this.askNow(earlier.closeDay ? 'lock' : 'sessions');
        if (this.isBooked(now, earlier.closeDay)) return { id: businessDate };
        this.giveWay(now);
        return null;
      },
      post: async (stored) => {
        const request = this.createCashoutRequest();
        if (!stored) await this.client.saveCashout(companyId, businessDate, request);
        return { isSaved: true };
      },
    });
  }

  /** Waits for what is needed. The rest can be done without: of a locked day the service may tell no sessions. */
  private async askNow(needed?: 'lock' | 'sessions'): Promise<DayNow> {
    const soon = <T>(answer: Promise<T>) => inTime(answer).catch(() => null);
    const lock = this.client.isLocked(this.chosen.companyId, this.chosen.businessDate()!);
    const sessions = this.readDay();
    const [isLocked, day] = await Promise.all([
      needed === 'lock' ? lock : soon(lock),
      needed === 'sessions' ? sessions : soon(sessions),
    ]);
    return { isLocked, day };
  }

  private async readDay(): Promise<CheckoutDay> {
    const day = await this.client.getDay(this.chosen.companyId, this.chosen.businessDate()!);
    if (!day) throw new Error('There is no such day');
    return day;
  }

  /** The earlier post has arrived. One that left the day open has not closed it. */
  private isBooked({ isLocked, day }: DayNow, hasClosed = true): boolean {
    if (this.closeDayChecked()) return !!isLocked && hasClosed;
    return this.bookedOf(day).length === this.selectedEntries().length;
  }

  private giveWay({ isLocked, day }: DayNow): void {
    if (isLocked || this.bookedOf(day).length) {
      if (day) this.day.set(day);
      throw new TakenMeanwhile(!!isLocked);
    }
    // Somebody may have moved cash of the safe.
    const known = this.day()!;
    const safeCurrentExpectedBalance =
      day?.safeCurrentExpectedBalance ?? known.safeCurrentExpectedBalance;
    this.day.set({ ...known, safeCurrentExpectedBalance });
  }

  /** Those ticked who have been checked out since the day was read. Who works on after a checkout is in both lists. */
  private bookedOf(day: CheckoutDay | null): CheckoutSession[] {
    const idsOf = (sessions?: readonly CheckoutSession[]) => new Set(sessions?.map(({ id }) => id));
    const before = idsOf(this.day()?.existingSessions);
    const [open, booked] = [idsOf(day?.openSessions), idsOf(day?.existingSessions)];
    return this.selectedEntries().filter(
      ({ id }) => booked.has(id) && !(before.has(id) && open.has(id)),
    );
  }

  private isSafeCounted(): boolean {
    return this.safeCash() !== (this.day()?.safeCurrentExpectedBalance ?? null);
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
