/*
 * Reckons what staff have to hand over from the checks of a sales book, and keeps the posted
 * cash-outs in memory. Sessions are not stored on their own: they are built from the visible
 * checks at each call and copied into a cash-out, whose amounts then stay as they were. Closing a
 * day adds up the sessions of its cash-outs, books the safe and bank transactions and moves the
 * balance of the shared safe. Polls and matches change what later calls return, not what was
 * posted.
 */
import dayjs, { type Dayjs } from 'dayjs';
import type {
  CashoutRequest,
  CheckoutSession,
  SavedCashout,
} from '../../../src/common/cash/checkout-records';
import { HARBOUR, PRAIRIE, type OutletRecord } from '../corporates';
import { timeOn } from '../hrm/weeks';
import type { Person } from '../people';
import { netOf, taxOf, type SoldCheck, type TakenPayment } from '../sales/checks';
import { dayPartAt } from '../sales/day-parts';
import { tillMovements } from '../sales/movements';
import type { SalesBook } from '../sales/sales-book';
import { sampleCashSheets } from './cash-sheets';
import { sampleDrawerSessions, type DrawerSession } from './drawer-sessions';
import type { Safes, StoredSafe } from './safes';

/** With the id under which the tills know the person. */
export type TillSession = CheckoutSession & { eposId: string };

export interface StoredCashout extends SavedCashout {
  companyId: string;
  businessDate: string;
  sessions: TillSession[];
}

/** What a cash-out says, once its amounts are known to be amounts. */
export type SentCashout = Omit<CashoutRequest, 'sessionsToClose'> & {
  sessions: { id: string; dayPartId: string | null }[];
};

/** The minutes of a day's sales that only a poll brings. */
const UNREAD = 60;

/**
 * The cash of the outlets. What people should hand over is reckoned from the checks that their tills sent; everything
 * that is posted stays, a second time too.
 */
export class CashBook {
  readonly sheets;
  readonly drawerSessions: DrawerSession[];
  readonly cashouts: StoredCashout[] = [];
  /** The tasks that read payments, by id. */
  readonly polls = new Set<string>();
  /** The outlets' days whose payments were read to the end. */
  private readonly polled = new Set<string>();
  /** Whose the ids are that the tills did not name. */
  private readonly eposUsers = new Map<string, string>();
  /**
   * Raised before it is used, so the first id is 86501. The constructor books two cash-outs for
   * each of two days at two outlets, which takes the ids up to 86508.
   */
  private lastId = 86_500;

  constructor(
    private readonly world: {
      sales: SalesBook;
      people: readonly Person[];
      outlets: readonly OutletRecord[];
      /**
       * Written to as well as read: closing or correcting a day changes the balances in this very
       * object.
       */
      safes: Safes;
    },
    businessDate: string,
    now: Dayjs,
  ) {
    this.sheets = sampleCashSheets(world.sales, now);
    this.drawerSessions = sampleDrawerSessions(businessDate, now);
    // Two days ago is locked, and can be corrected; the day before that cannot any more.
    for (const companyId of [HARBOUR.quayside, PRAIRIE.downtown]) {
      this.lockDay(companyId, dayjs(businessDate).subtract(3, 'day'), false);
      this.lockDay(companyId, dayjs(businessDate).subtract(2, 'day'), true);
    }
  }

  poll(companyId: string, date: string): void {
    this.polled.add(`${companyId} ${date}`);
  }

  isPolled(companyId: string, date: string): boolean {
    return this.polled.has(`${companyId} ${date}`);
  }

  /** What is not checked out has to be read again. */
  discard(companyId: string, date: string): void {
    this.polled.delete(`${companyId} ${date}`);
  }

  /** Those that the tills have sent: until a poll the last hour is missing. */
  checks(companyId: string, date: string): SoldCheck[] {
    const all = this.world.sales.checks(companyId, date);
    if (this.isPolled(companyId, date)) return all;
    // Measured from the last check in the list, not from the clock, which relies on closing order.
    // If that one closed at minute 1290, checks up to 1230 are shown and one at 1231 waits for the
    // poll. A day without checks stays an empty list.
    const end = (all.at(-1)?.closed ?? 0) - UNREAD;
    return all.filter(({ closed }) => closed <= end);
  }

  /** Everybody's turns at the tills, one for each part of the day. */
  sessions(companyId: string, date: string): TillSession[] {
    // The Map keeps the order in which its keys first came, and each list the order of the checks,
    // so the first and last elements give the opening and closing times. Checks outside the day
    // parts share a key ending in "null" and form a turn of their own.
    const turns = new Map<string, SoldCheck[]>();
    for (const check of this.checks(companyId, date)) {
      const turn = `${check.server.number} ${dayPartOf(check)}`;
      turns.set(turn, [...(turns.get(turn) ?? []), check]);
    }
    // Part of the ids: the third turn at the outlet with index 1 ends in 0102. If the outlets
    // changed places, sessions reckoned afterwards would no longer match those in cash-outs.
    const place = this.world.outlets.findIndex(({ id }) => id === companyId);
    return [...turns.values()].map((checks, index) => ({
      // The same after each poll.
      id: `${date.replaceAll('-', '')}${two(place)}${two(index)}`,
      eposId: checks[0].server.number,
      person: this.personOf(checks[0].server),
      dayPartId: dayPartOf(checks[0]),
      openTime: timeOn(date, checks[0].closed),
      closeTime: timeOn(date, checks.at(-1)!.closed),
      ...cashOf(checks),
    }));
  }

  openSessions(companyId: string, date: string): TillSession[] {
    // Ids alone are compared: a session in a cash-out stays closed, even when a poll brings more
    // checks for the same turn.
    const done = new Set(this.closedSessions(companyId, date).map(({ id }) => id));
    return this.sessions(companyId, date).filter(({ id }) => !done.has(id));
  }

  /** What was checked out twice is there twice. */
  closedSessions(companyId: string, date: string): TillSession[] {
    return this.cashoutsOf(companyId, date).flatMap(({ sessions }) => sessions);
  }

  cashoutsOf(companyId: string, date: string): StoredCashout[] {
    return this.cashouts.filter((its) => its.companyId === companyId && its.businessDate === date);
  }

  isLocked(companyId: string, date: string): boolean {
    // One closing cash-out is enough. `editable` plays no part, so a day that can still be
    // corrected is locked too.
    return this.cashoutsOf(companyId, date).some(({ closeDay }) => closeDay);
  }

  /** The ids of the day's sessions that stand for nobody. */
  unmatchedIds(companyId: string, date: string): string[] {
    // Sees the visible checks only, so a number used just in the last hour turns up after the
    // poll.
    const nameless = this.checks(companyId, date).filter(({ server }) => server.name === null);
    const ids = new Set(nameless.map(({ server }) => server.number));
    return [...ids].filter((id) => !this.eposUsers.has(id));
  }

  /**
   * A match counts at every outlet and on every day, as the map holds neither; a staff number
   * counts only where a named check of this day carries it.
   */
  hasEposId(person: Person, companyId: string, date: string): boolean {
    const number = String(person.employee['staffNumber']);
    return (
      [...this.eposUsers.values()].includes(person.id) ||
      this.checks(companyId, date).some(({ server }) => server.name && server.number === number)
    );
  }

  /**
   * A second match for the same id replaces the first. Cash-outs already posted keep the name they
   * were given.
   */
  match(eposId: string, personId: string): void {
    this.eposUsers.set(eposId, personId);
  }

  /** The safe into which an outlet's days are closed. */
  safeOf(companyId: string): StoredSafe | undefined {
    // The first in the list wins where an outlet has several, so the order of the safes decides.
    return this.world.safes.safes.find((safe) => safe.companyId === companyId);
  }

  cashOut(companyId: string, date: string, sent: SentCashout, manager: Person): StoredCashout {
    // Fresh sessions stand first and `find` takes the first hit, so a second cash-out gets the
    // present amounts. The stored ones help out when a discarded day no longer shows a late turn.
    // Each id sent has to be among them, as the `!` presumes.
    const known = [...this.sessions(companyId, date), ...this.closedSessions(companyId, date)];
    const sessions = sent.sessions.map(({ id, dayPartId }) => ({
      ...known.find((session) => session.id === id)!,
      dayPartId,
    }));
    const cashout: StoredCashout = {
      id: String(++this.lastId),
      companyId,
      businessDate: date,
      createTime: Date.now(),
      employee: namesOf(manager),
      closeDay: sent.closeDay,
      sessions,
      eodSafeTransaction: null,
      bankDepositSafeTransaction: null,
      bankLodgementNumber: sent.bankDepositNumber || null,
      editable: sent.closeDay,
      flagged: sent.flagged,
      note: sent.note,
    };
    // Stored before the close, because bookEndOfDay() adds up the day's stored cash-outs and has
    // to find these sessions among them.
    this.cashouts.push(cashout);
    if (sent.closeDay) this.closeDay(cashout, sent);
    return cashout;
  }

  /** Corrects what went to the safe and to the bank. */
  correct(cashout: StoredCashout, paidToSafe: number, paidToBank: number): void {
    const { previousCounted, tillTopup } = cashout.eodSafeTransaction!;
    // Read before the booking replaces both transactions. Only the difference goes to the safe,
    // whose balance may have moved since the close: 1350 left before and 1330 now takes 20 off
    // whatever it holds.
    const before = this.leftInSafe(cashout);
    this.bookEndOfDay(cashout, previousCounted!, tillTopup!, paidToSafe, paidToBank);
    this.addToSafe(cashout.companyId, this.leftInSafe(cashout) - before);
  }

  private closeDay(cashout: StoredCashout, sent: SentCashout): void {
    const { safeCashCount, safePayout, safeDepositCash, bankDepositCash } = sent;
    const safe = this.safeOf(cashout.companyId);
    // Without a count the book balance stands in, or 0 where there is no safe, and the surplus is
    // 0. A count of 1245 against a balance of 1250 gives -5.
    const counted = safeCashCount ?? safe?.balance ?? 0;
    const surplus = counted - (safe?.balance ?? counted);
    const paid = [safePayout, safeDepositCash, bankDepositCash].map((amount) => amount ?? 0);
    this.bookEndOfDay(cashout, counted, paid[0], paid[1], paid[2], surplus);
    // Set from the counted amount rather than added to, so a difference found by the count goes
    // into the balance as well as the variance.
    if (safe) safe.balance = this.leftInSafe(cashout);
  }

  /** What goes to the bank passes through the safe. */
  private bookEndOfDay(
    cashout: StoredCashout,
    previousCounted: number,
    tillTopup: number,
    paidToSafe: number,
    paidToBank: number,
    surplus = 0,
  ): void {
    // The whole day, earlier cash-outs included, not just the closing one.
    const sessions = this.closedSessions(cashout.companyId, cashout.businessDate);
    const sum = (field: 'closeCount' | 'tipShare') =>
      sessions.reduce((total, session) => total + session[field]!, 0);
    // With a close count of 500, a tip share of 20 and a top-up of 50, 530 is due. Paying 100 to
    // the safe and 425 to the bank gives a variance of -5; a safe counted at 1250 has a balance of
    // 1725, of which 1300 is left after banking.
    const due = sum('closeCount') - sum('tipShare') + tillTopup;
    cashout.eodSafeTransaction = {
      previousCounted,
      tillTopup,
      balance: cents(previousCounted - tillTopup + paidToSafe + paidToBank),
      variance: cents(surplus + paidToSafe + paidToBank - due),
    };
    cashout.bankDepositSafeTransaction = paidToBank ? { notesBanking: paidToBank } : null;
  }

  private leftInSafe({ eodSafeTransaction, bankDepositSafeTransaction }: StoredCashout): number {
    // Needs a cash-out that bookEndOfDay() has filled; without a bank record nothing is taken off.
    return cents(eodSafeTransaction!.balance! - (bankDepositSafeTransaction?.notesBanking ?? 0));
  }

  private addToSafe(companyId: string, amount: number): void {
    const safe = this.safeOf(companyId);
    if (safe) safe.balance = cents(safe.balance + amount);
  }

  /** In two steps: lunch first, the rest with the close of the day. */
  private lockDay(companyId: string, day: Dayjs, editable: boolean): void {
    const date = day.format('YYYY-MM-DD');
    // Has to come before sessions(), which would otherwise leave out the last hour.
    this.poll(companyId, date);
    const manager = this.world.people.find(
      ({ employee, roles }) => employee.companyId === companyId && roles.some((r) => r.manages),
    )!;
    const sessions = this.sessions(companyId, date);
    const due = sessions.reduce((sum, its) => sum + its.closeCount! - its.tipShare!, 0);
    // Whole hundreds go to the bank: 1234.50 due gives 1200 there and 33 to the safe, hence a
    // variance of -1.50.
    const toBank = Math.floor(due / 100) * 100;
    const common = { flagged: false, note: '', safePayout: 0, safeCashCount: null };
    const nothing = { ...common, safeDepositCash: 0, bankDepositCash: 0, bankDepositNumber: '' };
    // Remembered because the closing cash-out below sets the balance anew.
    const balance = this.safeOf(companyId)!.balance;
    // Goes first and books no transaction; its sessions are counted when the next one closes the
    // day.
    const first = this.cashOut(
      companyId,
      date,
      { ...nothing, closeDay: false, sessions: sessions.slice(0, 2).map(ticked) },
      manager,
    );
    const last = this.cashOut(
      companyId,
      date,
      {
        ...common,
        closeDay: true,
        sessions: sessions.slice(2).map(ticked),
        // A little was short.
        safeDepositCash: cents(due - toBank - 1.5),
        bankDepositCash: toBank,
        bankDepositNumber: `L${date.slice(5).replace('-', '')}`,
      },
      manager,
    );
    // Replaces the present time that cashOut() put in.
    first.createTime = day.hour(15).valueOf();
    last.createTime = day.hour(23).minute(40).valueOf();
    last.editable = editable;
    // Both days were over before the safe was filled.
    this.safeOf(companyId)!.balance = balance;
  }

  private personOf({ name, number }: SoldCheck['server']): CheckoutSession['person'] {
    // A match is looked up by person id, otherwise a named server by staff number. A nameless
    // number without a match finds nobody and is shown as "Temporary" with the number as last
    // name.
    const id = this.eposUsers.get(number);
    const person = this.world.people.find((its) =>
      id || !name ? its.id === id : String(its.employee['staffNumber']) === number,
    );
    return person ? namesOf(person) : { firstName: 'Temporary', lastName: number };
  }
}

function ticked({ id, dayPartId }: TillSession) {
  return { id, dayPartId: dayPartId ?? null };
}

function namesOf({ employee: { firstName, lastName } }: Person) {
  return { firstName, lastName };
}

function dayPartOf({ closed }: SoldCheck): string | null {
  // `closed` counts minutes, so 750 falls in hour 12.
  return dayPartAt(Math.floor(closed / 60))?.id ?? null;
}

/** What somebody took, and what of it is the restaurant's. */
function cashOf(checks: readonly SoldCheck[]) {
  const payments = checks.flatMap((check) => check.payments);
  const moved = tillMovements(checks);
  const sum = (list: readonly TakenPayment[], type: string) =>
    list.reduce((total, its) => total + (its.type === type ? its.amount : 0), 0);
  // Everything but cash, so tips and service charges paid along with vouchers count too.
  const byCard = payments.filter(({ type }) => type !== 'CASH');
  const net = checks.reduce((total, { items }) => total + netOf(items), 0);
  const amounts = {
    sales: net + checks.reduce((total, { items }) => total + taxOf(items), 0),
    cashPayments: sum(payments, 'CASH'),
    tips: byCard.reduce((total, { tips }) => total + tips, 0),
    autoGratuity: byCard.reduce((total, { serviceCharge }) => total + serviceCharge, 0),
    tipShare: Math.round(net / 50),
    payouts: sum(moved, 'PAY_OUT') - sum(moved, 'CASH_IN'),
    creditCards: sum(payments, 'CREDIT_CARD'),
    vouchers: sum(payments, 'VOUCHER'),
    vouchersSold: sum(moved, 'VOUCHER_SOLD'),
  };
  const { cashPayments, tips, autoGratuity, tipShare, payouts } = amounts;
  // In pence: 40000 cash less 3000 tips and 1000 gratuity, plus a tip share of 1200, less 500 paid
  // out, is 36700, which leaves as 367. The tip share is in this count, and bookEndOfDay() takes
  // it off again.
  const closeCount = cashPayments - tips - autoGratuity + tipShare - payouts;
  return Object.fromEntries(
    Object.entries({ ...amounts, closeCount }).map(([field, pence]) => [field, pence / 100]),
  ) as Record<keyof typeof amounts | 'closeCount', number>;
}

function two(place: number): string {
  return String(place).padStart(2, '0');
}

/**
 * Sums of decimals leave traces, such as 0.30000000000000004 for 0.1 + 0.2; this rounds them to
 * 0.3 before they are stored.
 */
export function cents(amount: number): number {
  return Math.round(amount * 100) / 100;
}
