/*
 * Invents the checks of one outlet for one day and adds up what is on them. The trade of the
 * outlet sets how many checks there are and when they close; each then gets its dishes, now and
 * then an adjustment, a refund or a service charge, and last its payments. That order matters:
 * adjustments change the items in place, and the payments are split from the total that is left.
 * One random function, begun from outlet and date, is passed through all the steps. The sums at
 * the end also count what went with each item.
 */
import dayjs from 'dayjs';
import { HARBOUR, PRAIRIE } from '../corporates';
import { extras, menuOf, type MenuItem } from './menu';
import { randomFrom } from './random';

/** All amounts are in pence. */
export interface SoldItem {
  item: MenuItem;
  quantity: number;
  /** What was paid for it, and the tax on that. */
  net: number;
  tax: number;
  /** What was taken off the price, and why. */
  adjustment?: { type: AdjustmentType; reason: string; amount: number };
  /** What went with it. */
  extras: SoldItem[];
}

/**
 * COMP, VOID and WASTE take off the whole price, PROMO takes half.
 */
export type AdjustmentType = 'COMP' | 'PROMO' | 'VOID' | 'WASTE';

export interface TakenPayment {
  type: string;
  subType: string | null;
  subSubType: string | null;
  /** Without tips. */
  amount: number;
  /**
   * On top of the amount, and in whole hundreds of pence.
   */
  tips: number;
  /**
   * Already contained in the amount, so adding the two would count it twice. When a bill is
   * shared, the first payment carries all of it.
   */
  serviceCharge: number;
}

export interface SoldCheck {
  outletId: string;
  date: string;
  /**
   * Counts up from 1001 each day; the till movements look for 1001 to see whether the first check
   * of the day is there.
   */
  number: number;
  /** Minutes since midnight. */
  opened: number;
  closed: number;
  terminal: number;
  /** Who served it; some tills tell a number alone. */
  server: { name: string | null; number: string };
  items: SoldItem[];
  /**
   * Lowers what is due, but leaves the net and tax of the items as they were.
   */
  refund: { reason: string; amount: number } | null;
  serviceCharge: number;
  payments: TakenPayment[];
}

interface Trade {
  opens: number;
  closes: number;
  /** On an ordinary day. */
  checks: number;
  terminals: readonly number[];
  taxRate: number;
  takesServiceCharge?: boolean;
}

/**
 * Opening hours have to stay within those of the menu: at an hour when nothing is served there
 * would be no dish to choose.
 */
const trades: Record<string, Trade> = {
  // One of its tills has no name yet.
  [HARBOUR.quayside]: {
    opens: 9,
    closes: 23,
    checks: 110,
    terminals: [1, 2, 3, 9],
    taxRate: 0.2,
    takesServiceCharge: true,
  },
  [HARBOUR.lighthouse]: { opens: 7, closes: 18, checks: 48, terminals: [1], taxRate: 0.2 },
  [HARBOUR.bakery]: { opens: 8, closes: 16, checks: 70, terminals: [1], taxRate: 0.2 },
  [PRAIRIE.downtown]: {
    opens: 10,
    closes: 22,
    checks: 56,
    terminals: [1, 2],
    taxRate: 0.08,
    takesServiceCharge: true,
  },
  [PRAIRIE.lakeview]: { opens: 11, closes: 22, checks: 30, terminals: [1], taxRate: 0.08 },
};

const promotions = ['Two for One', 'Happy Hour', 'Staff Discount'];
const comps = ['Manager Comp', 'Late Order'];

/** The checks that an outlet closes in a whole day, in the order in which it closes them. */
export function sampleChecks(
  outletId: string,
  date: string,
  servers: readonly SoldCheck['server'][],
): SoldCheck[] {
  const trade = trades[outletId];
  // An outlet without a trade sells nothing.
  if (!trade) return [];
  const random = randomFrom(outletId + date);
  // Friday and Saturday; dayjs counts the days from Sunday as 0.
  const isBusy = [5, 6].includes(dayjs(date).day());
  // With 110 checks on an ordinary day this gives 99 to 121, and on a busy one 134 to 163.
  const count = Math.round(trade.checks * (isBusy ? 1.35 : 1) * (0.9 + random() * 0.2));
  // Closing times start 20 minutes after opening and end 10 minutes before closing. From 9 to 23
  // that leaves 810 minutes, from 9:20 to 22:50. Each check stays within the first 0.8 of its own
  // slot, which keeps the list in order of closing.
  const openMinutes = (trade.closes - trade.opens) * 60 - 30;
  return Array.from({ length: count }, (_, index): SoldCheck => {
    // Evenly over the day, so that every hour has some.
    const closed = Math.round(
      trade.opens * 60 + 20 + (openMinutes * (index + random() * 0.8)) / count,
    );
    const items = sampleItems(outletId, closed, index, random, trade.taxRate);
    const check = {
      outletId,
      date,
      number: 1001 + index,
      opened: Math.max(trade.opens * 60, closed - 15 - Math.floor(random() * 45)),
      closed,
      terminal: trade.terminals[Math.floor(random() * trade.terminals.length)],
      server: servers[index % servers.length] ?? { name: null, number: '0' },
      items,
      refund:
        index % 29 === 11 ? { reason: 'Cold Food', amount: Math.min(500, netOf(items)) } : null,
      serviceCharge:
        trade.takesServiceCharge && index % 4 === 1 ? Math.round(netOf(items) / 10) : 0,
    };
    return { ...check, payments: paymentsFor(check, index, random) };
  });
}

function sampleItems(
  outletId: string,
  closed: number,
  index: number,
  random: () => number,
  taxRate: number,
): SoldItem[] {
  const menu = menuOf(outletId, Math.floor(closed / 60));
  // One to four draws. The set drops a dish drawn twice, so there may be fewer items, but there is
  // at least one, which `adjust` relies on.
  const count = 1 + Math.floor(random() * 4);
  const chosen = new Set(
    Array.from({ length: count }, () => menu[Math.floor(random() * menu.length)]),
  );
  const items = [...chosen].map((item) => {
    const quantity = random() < 0.25 ? 2 : 1;
    // Even checks have all three extras with a burger, odd ones go without the first, the bacon.
    const own = item.name === 'Beef Burger' ? extras.slice(index % 2) : [];
    return {
      ...sold(item, quantity, taxRate),
      extras: own.map((extra) => sold(extra, quantity, taxRate)),
    };
  });
  // Has to come before anybody sums the items, since it changes their net and tax.
  adjust(items, index, taxRate);
  return items;
}

function sold(item: MenuItem, quantity: number, taxRate: number): SoldItem {
  const net = item.price * quantity;
  // Tax is rounded for each line, not for the check: two burgers at 1317 make 2634 net and, at
  // 0.2, 527 tax.
  return { item, quantity, net, tax: Math.round(net * taxRate), extras: [] };
}

/** Every so many checks something is given away, cheaper, taken off or dropped. */
function adjust(items: SoldItem[], index: number, taxRate: number): void {
  const takeOff = (target: SoldItem, type: AdjustmentType, reason: string, part = 1) => {
    // Half off a burger at 1317 takes away 659 and leaves 658, on which the tax is reckoned again:
    // 132 at 0.2.
    const amount = Math.round(target.net * part);
    target.net -= amount;
    target.tax = Math.round(target.net * taxRate);
    target.adjustment = { type, reason, amount };
  };
  const [first] = items;
  // Of a burger, the bacon may be on the house.
  const gift = first.extras.find(({ net }) => net > 0) ?? first;
  // The first rule that fits wins, so a check has one adjustment at most: 39 fits this one and the
  // next, and becomes a COMP.
  if (index % 17 === 5) takeOff(gift, 'COMP', comps[index % comps.length]);
  else if (index % 9 === 3) takeOff(first, 'PROMO', promotions[index % promotions.length], 0.5);
  else if (index % 21 === 7) takeOff(items.at(-1)!, 'VOID', 'Entered Twice');
  else if (index % 31 === 13) takeOff(items.at(-1)!, 'WASTE', 'Dropped');
}

/**
 * The parts are running totals, so they must rise and end at 1. A chance of 0.8 is past 0.74 and
 * below 0.92: cash, which thus gets 18 in 100.
 */
const ways: [part: number, type: string, subType: string | null, subSubType: string | null][] = [
  [0.62, 'CREDIT_CARD', 'Visa', null],
  [0.74, 'CREDIT_CARD', 'Mastercard', 'Contactless'],
  [0.92, 'CASH', null, null],
  [0.95, 'VOUCHER', 'Gift Card', null],
  [0.97, 'DEPOSIT_REDEMPTION', null, null],
  // Two delivery services, and something else.
  [0.98, 'OTHER', '2005', null],
  [0.99, 'OTHER', '2003', null],
  [1, 'OTHER', 'Account', 'Town Hall'],
];

/** Some tables share the bill. */
function paymentsFor(
  check: Pick<SoldCheck, 'items' | 'refund' | 'serviceCharge'>,
  index: number,
  random: () => number,
): TakenPayment[] {
  const due = paidFor(check);
  // An odd penny goes to the second payment: 3161 becomes 1580 and 1581, and nothing is lost.
  const parts = index % 11 === 6 ? [Math.floor(due / 2), Math.ceil(due / 2)] : [due];
  return parts.map((amount, place) => {
    const chance = random();
    const [, type, subType, subSubType] = ways.find(([limit]) => chance < limit) ?? ways[0];
    // About a tenth, to the nearest hundred: 3161 gives 300, and anything below 500 gives none.
    const tips = type === 'CREDIT_CARD' && random() < 0.4 ? Math.round(amount / 1000) * 100 : 0;
    const serviceCharge = place === 0 ? check.serviceCharge : 0;
    return { type, subType, subSubType, amount, tips, serviceCharge };
  });
}

/** With what went with them. */
export function allItems(items: readonly SoldItem[]): SoldItem[] {
  // Goes one level deep, which is enough as extras have none of their own. Give the sums below the
  // plain items, not this list, or extras count twice.
  return items.flatMap((item) => [item, ...item.extras]);
}

export function netOf(items: readonly SoldItem[]): number {
  return allItems(items).reduce((sum, { net }) => sum + net, 0);
}

export function taxOf(items: readonly SoldItem[]): number {
  return allItems(items).reduce((sum, { tax }) => sum + tax, 0);
}

export function takenOff(items: readonly SoldItem[], type: AdjustmentType): number {
  return allItems(items).reduce(
    (sum, { adjustment }) => sum + (adjustment?.type === type ? adjustment.amount : 0),
    0,
  );
}

/** What the guests paid, without tips. */
export function paidFor({
  items,
  refund,
  serviceCharge,
}: Pick<SoldCheck, 'items' | 'refund' | 'serviceCharge'>): number {
  // A burger with blue cheese is 1475 net and 295 tax; with a service charge of 148 the guests pay
  // 1918.
  return netOf(items) + taxOf(items) + serviceCharge - (refund?.amount ?? 0);
}
