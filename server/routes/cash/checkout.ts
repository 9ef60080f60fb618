/*
 * Shows what is open at the till for an outlet's day, books cash-outs, and corrects them later.
 * Nearly all of this state sits in world.cashBook; the routes check what was sent, call it, and
 * shape its answers. sentOutletDay settles outlet and day for the routes that work on a day,
 * sentCashout turns a body into what cashOut takes, and cashoutOf finds a cash-out for a
 * correction. Till ids that belong to nobody yet can be listed and matched to people through the
 * unmatched routes.
 */
import type {
  CheckoutDay,
  CheckoutSession,
  SavedCashout,
  UnmatchedEpos,
} from '../../../src/common/cash/checkout-records';
import type { SentCashout, StoredCashout, TillSession } from '../../sample/cash/cash-book';
import { HARBOUR } from '../../sample/corporates';
import { dayParts } from '../../sample/sales/day-parts';
import { Refusal, type Call, type Service } from '../../service';
import { knownId } from '../staff/sent-values';
import { sentCash } from './sent-amounts';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** What the staff hand over at the end of a day. */
export function checkoutRoutes(service: Service): void {
  service.get('dayParts/:outletId', (call) => {
    call.outlet(call.param('outletId'));
    return dayParts.map(({ id, description }) => ({ id, description }));
  });

  service.get('cash/locked/:outletId/:date', (call) => {
    const { outletId, date } = sentOutletDay(call);
    return { success: call.world.cashBook.isLocked(outletId, date) };
  });

  service.get('cash/cashout/:outletId', (call): CheckoutDay => {
    const { outletId, date } = sentOutletDay(call);
    const { cashBook } = call.world;
    // An outlet for which safeOf finds nothing shows an expected balance of 0.
    return {
      businessDate: date,
      openSessions: cashBook.openSessions(outletId, date).map(shown),
      existingSessions: cashBook.closedSessions(outletId, date).map(shown),
      safeCurrentExpectedBalance: cashBook.safeOf(outletId)?.balance ?? 0,
      // Only there the safe is counted at the close of the day.
      doSafeCount: outletId === HARBOUR.bakery,
    };
  });

  // One that comes twice is booked twice, with its sessions.
  service.post('cash/cashout/:outletId', (call) => {
    const { outletId, date } = sentOutletDay(call);
    // The whole body is checked before cashOut gets it, so a refused amount or session books
    // nothing.
    const sent = sentCashout(call, outletId, date);
    call.world.cashBook.cashOut(outletId, date, sent, call.person);
  });

  service.delete('cash/openSessions/:outletId', (call) => {
    const { outletId, date } = sentOutletDay(call);
    call.world.cashBook.discard(outletId, date);
    return { success: true };
  });

  service.get('cash/cashout/:outletId/unmatched', (call): UnmatchedEpos => {
    const { outletId, date } = sentOutletDay(call);
    const { cashBook, staff } = call.world;
    const ids = cashBook.unmatchedIds(outletId, date);
    const sessions = cashBook.openSessions(outletId, date);
    // Splits the staff of this outlet by whether they have a till id for that day; the answer
    // calls it once for each side.
    const employees = (withId: boolean) =>
      staff
        .filter((person) => person.outletIds.includes(outletId))
        .filter((person) => cashBook.hasEposId(person, outletId, date) === withId)
        .map(({ id, employee: { firstName, lastName } }) => ({ id, firstName, lastName }));
    // Sessions are grouped by eposId before shown drops that field, so the id is told once for the
    // group.
    return {
      hasUnmatchedSessions: ids.length > 0,
      unmatchedSessions: ids.map((eposId) => ({
        eposId,
        sessions: sessions.filter((session) => session.eposId === eposId).map(shown),
      })),
      employeesNoEposId: employees(false),
      employeesWithEposId: employees(true),
    };
  });

  service.put('cash/cashout/:outletId/unmatched', (call) => {
    const { outletId, date } = sentOutletDay(call);
    const pairs: unknown = call.body;
    if (!Array.isArray(pairs)) throw new Refusal(400, 'Whose are the ids?');
    // The ids are read once, before any match. All pairs are checked in a first loop and matched
    // in a second, so one wrong id or person leaves none of them matched.
    const ids = call.world.cashBook.unmatchedIds(outletId, date);
    for (const { eposId, personId } of pairs) {
      if (!ids.includes(eposId)) throw new Refusal(400, 'There is no such id.');
      call.colleague(personId);
    }
    for (const { eposId, personId } of pairs) call.world.cashBook.match(eposId, personId);
  });

  service.get('cash/cashoutDetails/:outletId/:date', (call): SavedCashout[] => {
    const { outletId, date } = sentOutletDay(call);
    // Outlet and day are left out, since the caller named them in the path.
    return call.world.cashBook
      .cashoutsOf(outletId, date)
      .map(({ companyId: _, businessDate: __, sessions, ...cashout }) => ({
        ...cashout,
        sessions: sessions.map(shown),
      }));
  });

  // The answer `null` says no; the right one is empty.
  service.put('cash/cashout/edit/:id', (call) => {
    const cashout = cashoutOf(call, call.param('id'));
    const { body } = call;
    if (!cashout.editable) return null;
    // Both amounts are checked before correct is called, so a bad second one changes nothing. Null
    // counts as 0, but a missing amount is refused.
    const toSafe = sentCash(body['safeDepositCash'], 'safeDepositCash');
    const toBank = sentCash(body['bankDepositCash'], 'bankDepositCash');
    call.world.cashBook.correct(cashout, toSafe, toBank);
    // Flag and note are replaced by what was sent, not merged with the old ones. An empty deposit
    // number is kept as null.
    Object.assign(cashout, {
      flagged: body['flagged'],
      note: body['note'],
      editReason: body['editReason'] ?? null,
      bankLodgementNumber: body['bankDepositNumber'] || null,
    });
    return undefined;
  });
}

/**
 * The day stands in the path for some routes and in the query for the others; the path goes first.
 */
function sentOutletDay(call: Call): { outletId: string; date: string } {
  const outlet = managedOutlet(call, call.param('outletId'));
  return { outletId: outlet.id, date: sentDay(call.param('date') || call.query('date')) };
}

/**
 * Builds the cash-out from the body without changing anything.
 */
function sentCashout(call: Call, outletId: string, date: string): SentCashout {
  const { body, world } = call;
  const sessions: unknown = body['sessionsToClose'];
  if (!Array.isArray(sessions)) throw new Refusal(400, 'Which sessions?');
  // Sessions already closed are known as well, so a cash-out that is sent again still finds its
  // sessions.
  const known = [
    ...world.cashBook.sessions(outletId, date),
    ...world.cashBook.closedSessions(outletId, date),
  ];
  const amount = (name: string) => sentCash(body[name], name);
  // Each of the four amounts must be sent, if only as null. The two marks count only when they are
  // exactly true, so the text "true" leaves them off. A missing note or deposit number becomes an
  // empty text.
  return {
    flagged: body['flagged'] === true,
    note: String(body['note'] ?? ''),
    safePayout: amount('safePayout'),
    safeDepositCash: amount('safeDepositCash'),
    bankDepositCash: amount('bankDepositCash'),
    safeCashCount: amount('safeCashCount'),
    bankDepositNumber: String(body['bankDepositNumber'] ?? ''),
    closeDay: body['closeDay'] === true,
    sessions: sessions.map(({ sessionId, dayPartId }) => ({
      id: knownId(sessionId, known as { id: string }[], 'session') ?? '',
      dayPartId: knownId(dayPartId, dayParts, 'day part'),
    })),
  };
}

/**
 * The cash-out tells its own outlet, which has to be one the caller manages.
 */
function cashoutOf(call: Call, id: string): StoredCashout {
  const cashout = call.world.cashBook.cashouts.find((its) => its.id === id);
  if (!cashout) throw new Refusal(404, 'There is no such cash-out.');
  managedOutlet(call, cashout.companyId);
  return cashout;
}

/**
 * Drops the till id, which the session records of the client do not carry.
 */
function shown({ eposId: _, ...session }: TillSession): CheckoutSession {
  return session;
}
