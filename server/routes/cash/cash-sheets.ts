/*
 * Takes in the cash sheets of outlets, reckons their variance, and lists, changes and discontinues
 * them. A full sheet passes through sentSheet, which checks outlet, day and tills and lets
 * reckoned work out sales and variance; the variance route stops there, while the v2 route hands
 * the result to stored. The shorter post bypasses sentSheet and stores a sheet without a variance.
 * The sheets are shared through world.cashBook.sheets, where sheetsOf and sheetOf find them before
 * listed or whole shapes the answer.
 */
import type { CashSheet, CashVariance } from '../../../src/common/cash/cash-sheet-records';
import { cents } from '../../sample/cash/cash-book';
import type { StoredSheet } from '../../sample/cash/cash-sheets';
import { Refusal, type Call, type Service } from '../../service';
import { sentAmount } from './sent-amounts';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** What each item of a list adds to what was taken; a deposit that comes in pays for no sale yet. */
const lists: Record<string, number> = {
  cashCountItems: 1,
  creditCardItems: 1,
  chequeItems: 1,
  invoiceItems: 1,
  payoutItems: 1,
  depositInItems: -1,
  depositOutItems: 1,
  lodgementItems: 0,
};

/** What the outlets declare of a day. Each post is one more sheet, the same one too. */
export function cashSheetRoutes(service: Service): void {
  const base = 'OSDCashManager';

  service.get(`${base}/osdPayoutCategories`, (call) => call.world.cash.payoutCategories);
  service.get('credit_card_types/company/:outletId', (call) => {
    call.outlet(call.param('outletId'));
    return call.world.cash.cardTypes;
  });

  service.get('cash/cashsheets', (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    const [from, to] = [call.query('startDate'), call.query('endDate')];
    // The period is optional, but as soon as one end is sent both go through sentDay.
    if (from || to) [from, to].forEach(sentDay);
    return sheetsOf(call, outlet.id, from, to).map(listed);
  });
  service.get('cash/cashsheet', (call) => listed(sheetOf(call, call.query('cashSheetId'))));

  // Only reckons, so a sheet can be tried before it is posted; nothing is stored here.
  service.put(`${base}/:outletId/:date/variance`, (call): CashVariance => {
    const { companyId, variance } = sentSheet(call);
    // An outlet without this setting is allowed 0, so only an exact match is within the allowance.
    // With 5, a variance of -5 still is, as the sign does not count.
    const allowed = Number(
      call.world.settings[companyId]['CASHSHEET_VARIANCE_WARNING_AMOUNT'] ?? 0,
    );
    return { variance: { variance }, withinAllowance: Math.abs(variance) <= allowed };
  });
  service.post(`${base}/:outletId/:date/v2`, (call) => {
    const sheet = stored(call, sentSheet(call));
    return { id: sheet.id, variance: { variance: sheet.variance } };
  });

  service.post('cash/cashsheet', (call) => {
    const { cashTotal, ...body } = call.body;
    const companyId = managedOutlet(call, call.id('companyId')).id;
    call.corporate(call.id('corporateId'));
    call.myself(call.id('userId'));
    if (cashTotal !== undefined && typeof cashTotal !== 'string') {
      throw new Refusal(400, '"cashTotal" is no text.');
    }
    // No text or an empty one leaves the total null, which is not the same as '0'. The text
    // '12.50' becomes 12.5, while 'abc' becomes NaN and is refused by sentAmount.
    const salesTotal = cashTotal ? sentAmount(Number(cashTotal), 'cashTotal') : null;
    const businessDate = sentDay(body['businessDate']);
    return listed(
      stored(call, { companyId, businessDate, salesTotal, variance: null, body: call.body }),
    );
  });

  service.get(`${base}/date`, (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    // A single day may come as "from" or as "date"; without "to" the period ends on the day it
    // starts.
    const from = sentDay(call.query('from') || call.query('date'));
    return sheetsOf(call, outlet.id, from, call.query('to') || from).map(whole);
  });
  service.get(`${base}/:id`, (call) => whole(sheetOf(call, call.param('id'))));
  service.put(base, (call) => {
    const sheet = sheetOf(call, call.id('id'));
    const { id: _, ...body } = call.body;
    // The new body replaces the old one whole, while id, outlet and day stay as stored. As
    // reckoned runs before the assignment, a refused amount leaves the sheet as it was.
    Object.assign(sheet, { body, ...reckoned(body) });
    return whole(sheet);
  });
  service.delete(`${base}/:id`, (call) => {
    // The sheet stays in the book and is still found by id and by day; listed passes the mark on.
    sheetOf(call, call.param('id')).disontinued = true;
  });
  service.put(`${base}/savePOSSiteItem`, (call) => {
    const item = call.world.cash.tills.find(({ id }) => id === call.id('id'));
    if (!item) throw new Refusal(404, 'There is no such till.');
    managedOutlet(call, item.companyId);
    return Object.assign(item, { description: call.text('description') });
  });
  service.put(`${base}/saveOSDPayoutCategory`, (call) => {
    const { payoutCategories } = call.world.cash;
    // An id that matches no category adds one under a new id; the sent id is not kept.
    const known = payoutCategories.find(({ id }) => id === call.body['id']);
    const category = known ?? { id: call.world.newId(), name: '' };
    if (!known) payoutCategories.push(category);
    return Object.assign(category, { name: call.text('name') });
  });
}

type NewSheet = Pick<
  StoredSheet,
  'companyId' | 'businessDate' | 'salesTotal' | 'variance' | 'body'
>;

/**
 * Checks a full sheet before anything is stored. The body has to repeat the outlet and day of the
 * path, or it is refused.
 */
function sentSheet(call: Call): NewSheet & { variance: number } {
  const companyId = managedOutlet(call, call.param('outletId')).id;
  const businessDate = sentDay(call.param('date'));
  const { body } = call;
  if (body['companyId'] !== companyId || body['date'] !== businessDate) {
    throw new Refusal(400, 'The cash sheet is for another outlet or day.');
  }
  // Hours and minutes need two digits each: 09:30 passes, 9:30 does not.
  if (!/^\d\d:\d\d$/.test(call.text('closingTime'))) throw new Refusal(400, 'This is no time.');
  const tills = call.world.cash.tills.filter((till) => till.companyId === companyId);
  // Goes through the keys of lists, so lodgements need a till of this outlet too, although they
  // count 0 in the sum. A list that was not sent has nothing to check.
  for (const item of Object.keys(lists).flatMap((list) => body[list] ?? [])) {
    if (!tills.some(({ id }) => id === item.terminal?.id)) {
      throw new Refusal(400, 'There is no such till.');
    }
  }
  return { companyId, businessDate, body, ...reckoned(body) };
}

/** What was taken, less what the sales should have brought. */
function reckoned(body: Record<string, unknown>): { salesTotal: number; variance: number } {
  // A missing field, null or 0 counts as 0; anything else has to be a number. The sales below have
  // no such default and must be sent.
  const optional = (field: string) => (body[field] ? sentAmount(body[field], field) : 0);
  // Counted cash of 50, cards of 80 and an incoming deposit of 20 give 50 + 80 - 20 = 110. With
  // sales of 100 and tips of 5 there are 105 due, so the variance is 5; a negative one means that
  // money is short.
  const taken = Object.entries(lists).reduce((sum, [list, sign]) => {
    const items = (body[list] ?? []) as { total: unknown }[];
    return sum + sign * items.reduce((total, item) => total + sentAmount(item.total, list), 0);
  }, 0);
  const salesTotal = sentAmount(body['sales'], 'sales');
  const due =
    salesTotal +
    optional('includedTips') +
    optional('serviceCharge') +
    optional('vouchersSold') -
    optional('vouchersUsed');
  return { salesTotal, variance: cents(taken - due) };
}

function stored(call: Call, sheet: NewSheet): StoredSheet {
  const { employee } = call.person;
  const entry = {
    ...sheet,
    id: call.world.newId(),
    managerName: employee.displayName,
    uploadTime: Date.now(),
    disontinued: false,
  };
  call.world.cashBook.sheets.push(entry);
  return entry;
}

/**
 * Both ends belong to the period, and an empty one leaves that side open. Days are compared as
 * text, which follows the calendar only while they are written year first.
 */
function sheetsOf(call: Call, companyId: string, from: string, to: string): StoredSheet[] {
  return call.world.cashBook.sheets.filter(
    (sheet) =>
      sheet.companyId === companyId &&
      (!from || from <= sheet.businessDate) &&
      (!to || sheet.businessDate <= to),
  );
}

/**
 * Finds the sheet first, as the outlet to check is known only from the sheet itself.
 */
function sheetOf(call: Call, id: string): StoredSheet {
  const sheet = call.world.cashBook.sheets.find((its) => its.id === id);
  if (!sheet) throw new Refusal(404, 'There is no such cash sheet.');
  managedOutlet(call, sheet.companyId);
  return sheet;
}

function listed({ body: _, variance: __, companyId: ___, ...sheet }: StoredSheet): CashSheet {
  return sheet;
}

/**
 * The stored id, outlet and day come after the body, so they win over fields of the same name that
 * were sent in it.
 */
function whole({ id, companyId, businessDate, body }: StoredSheet) {
  return { ...body, id, companyId, date: businessDate };
}
