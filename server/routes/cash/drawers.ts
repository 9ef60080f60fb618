/*
 * Opens and closes the sessions of people at cash drawers and reckons what a drawer should hold.
 * Sessions live in world.cashBook.drawerSessions: started adds them, the post route changes them,
 * and sessionOf finds one by id and checks its outlet. checksOf picks the sold checks that belong
 * to a session, from which the expected balance and the sales at closing are summed. openSession
 * and cashierSession shape the same stored session for two kinds of answer, and confirmersOf also
 * serves other routes.
 */
import dayjs from 'dayjs';
import type {
  CashConfig,
  CashierSession,
  CashSession,
  CashUser,
} from '../../../src/common/cash/cash-session-records';
import { cents } from '../../sample/cash/cash-book';
import type { DrawerSession } from '../../sample/cash/drawer-sessions';
import { HARBOUR } from '../../sample/corporates';
import { minutesSince } from '../../sample/hrm/weeks';
import { netOf, taxOf, type SoldCheck } from '../../sample/sales/checks';
import { cashInDrawers } from '../../sample/sales/movements';
import { businessDate } from '../../sample/tasks';
import type { World } from '../../sample/world';
import { Refusal, type Call, type Service } from '../../service';
import { sentAmount } from './sent-amounts';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** Who works at the drawers, and what these should hold. */
export function drawerRoutes(service: Service): void {
  service.get('cash/config/:outletId', (call): CashConfig => {
    const outlet = managedOutlet(call, call.param('outletId'));
    // Not limited to a day: a session left open earlier still shows up here.
    const open = call.world.cashBook.drawerSessions.filter(
      ({ companyId, closed }) => companyId === outlet.id && !closed,
    );
    const openSessions = open.map((session) => openSession(call.world, session));
    // For the bakery the spread adds nothing, so openDrawers is absent there instead of being an
    // empty list.
    return {
      company: { id: outlet.id, name: outlet.name },
      userList: confirmersOf(call.world, outlet.id, 'pin', true),
      openSessions,
      // The bakery's tills don't tell.
      ...(outlet.id !== HARBOUR.bakery && { openDrawers: openSessions.map((its) => its.drawer) }),
      currency: { symbol: call.world.currencyOf(outlet).symbol },
    };
  });

  service.get('cash/sessions/:id/expectedBalance', (call) => {
    const session = sessionOf(call, call.param('id'));
    const cash = cashInDrawers(checksOf(call.world, session));
    // Checks are reckoned in hundredths, balances in whole units. A drawer opened with 150 that
    // took 4250 in cash should hold 150 + 42.5 = 192.5.
    return { id: session.id, expectedBalance: cents(session.openBalance + cash / 100) };
  });

  service.get('cash/cashierSessions/company', (call) => {
    const outlet = managedOutlet(call, call.query('companyId'));
    const date = sentDay(call.query('date'));
    return call.world.cashBook.drawerSessions
      .filter((its) => its.companyId === outlet.id && its.businessDate === date)
      .map((session) => cashierSession(call.world, session));
  });

  service.get('cash/cashierSession/prepareClose', (call) => {
    const session = sessionOf(call, call.query('id'));
    const sales = checksOf(call.world, session).reduce(
      (sum, { items }) => sum + netOf(items) + taxOf(items),
      0,
    );
    // Proposes the closing without storing it. closeTime stands after the spread, so the present
    // time replaces the one in the session. With no checks the sales are 0.
    return { ...cashierSession(call.world, session), closeTime: Date.now(), sales: sales / 100 };
  });

  // Without an id it is a new one, however often it comes.
  service.post('cash/cashierSession', (call) => {
    const { id, closed, closeTime, closeBalance } = call.body;
    if (id === undefined) return cashierSession(call.world, started(call));
    const session = sessionOf(call, call.id('id'));
    // Both amounts are checked before the session is touched. Anything but true leaves or makes
    // the session open again.
    Object.assign(session, {
      closed: closed === true,
      closeTime: sentAmount(Number(closeTime), 'closeTime'),
      closeBalance: sentAmount(closeBalance, 'closeBalance'),
    });
    return cashierSession(call.world, session);
  });
}

/**
 * Opens a session for a colleague at the first free till of the outlet.
 */
function started(call: Call): DrawerSession {
  const { world } = call;
  const outlet = managedOutlet(call, call.id('companyId'));
  const person = call.colleague(call.id('personId'));
  const openTime = sentAmount(Number(call.text('openTime')), 'openTime');
  const before = world.cashBook.drawerSessions.filter(({ companyId }) => companyId === outlet.id);
  // Sessions of any day count, so a till stays taken until its session is closed.
  const taken = before.filter(({ closed }) => !closed).map(({ till }) => till);
  // Tills for cards have no drawer to hand out. If tills 1 and 2 take cash and 1 has an open
  // session, 2 is chosen; if both do, the session gets no till and keeps null.
  const free = world.cash.tills.find(
    ({ companyId, isCreditCard, internalId }) =>
      companyId === outlet.id && !isCreditCard && !taken.includes(internalId ?? null),
  );
  const till = free?.internalId ?? null;
  const openBalance = sentAmount(call.body['openBalance'], 'openBalance');
  // The previous balance is that of the last closed session at the same till. For a till without
  // one, the opening balance itself is taken, so that no difference shows.
  const session: DrawerSession = {
    id: world.newId(),
    companyId: outlet.id,
    till,
    personId: person.id,
    witnessId: null,
    businessDate: businessDate(world.settings[outlet.id], dayjs(openTime)),
    openTime,
    openBalance,
    previousCloseBalance:
      before.findLast((its) => its.closed && its.till === till)?.closeBalance ?? openBalance,
    openingVarianceNote: '',
    closed: false,
    closeTime: null,
    closeBalance: null,
  };
  // New sessions go to the end; the search with findLast above depends on this order.
  world.cashBook.drawerSessions.push(session);
  return session;
}

/** What the session's till has sold since it was opened, as far as the payments were read. */
function checksOf({ cashBook }: World, session: DrawerSession): SoldCheck[] {
  const { companyId, businessDate: date, till, openTime } = session;
  // The opening becomes minutes since the business date, the measure in which checks keep their
  // closing. If it is 600, a check closed at 600 counts and one at 599 belongs to an earlier
  // session.
  const opened = minutesSince(date, openTime);
  return cashBook
    .checks(companyId, date)
    .filter(({ terminal, closed }) => terminal === Number(till) && closed >= opened);
}

function sessionOf(call: Call, id: string): DrawerSession {
  const session = call.world.cashBook.drawerSessions.find((its) => its.id === id);
  if (!session) throw new Refusal(404, 'There is no such cash session.');
  managedOutlet(call, session.companyId);
  return session;
}

function openSession(world: World, session: DrawerSession): CashSession {
  const { id, companyId, till, personId, witnessId } = session;
  const { openBalance, previousCloseBalance, openingVarianceNote, openTime } = session;
  // The internal id is looked up together with the outlet, so a till of another outlet is not
  // taken for this one.
  const drawer = world.cash.tills.find(
    (its) => its.companyId === companyId && its.internalId === till,
  );
  // Stands in for a session without a person. The id is the number 0 in spite of its type, so the
  // cast is needed.
  const nobody = { id: 0 as unknown as string, knownAs: '' };
  return {
    id,
    drawer: { description: drawer?.description ?? 'Spare Drawer' },
    person: personId ? userOf(world, personId) : nobody,
    openWitness: witnessId ? userOf(world, witnessId) : null,
    openBalance,
    previousCloseBalance,
    openingVarianceNote,
    openTime,
  };
}

function cashierSession(world: World, session: DrawerSession): CashierSession {
  const { id, companyId, openTime, openBalance, closed, closeTime, closeBalance } = session;
  // Without a person the witness is named. One of the two has to be set and known to the world, or
  // reading the names fails.
  const personId = session.personId ?? session.witnessId!;
  const { firstName, lastName } = world.person(personId)!.employee;
  // openDate is the calendar day of the opening, which can differ from the session's businessDate.
  return {
    id,
    companyId,
    personId,
    personFirstName: firstName,
    personLastName: lastName,
    openTime,
    openDate: dayjs(openTime).format('YYYY-MM-DD'),
    openBalance,
    posSiteFloatId: companyId,
    closed,
    closeTime,
    closeBalance,
  };
}

function userOf(world: World, id: string): CashUser {
  return { id, knownAs: world.person(id)!.employee.displayName };
}

/** Who can confirm something in an outlet with a PIN or a password: managers, or everybody. */
export function confirmersOf(
  world: World,
  outletId: string,
  by: 'pin' | 'password',
  managersOnly: boolean,
): CashUser[] {
  return world.staff
    .filter(({ outletIds, employee, account, roles }) => {
      // A PIN is enough even if the account is disabled; for a password there must be an account
      // that is not.
      const knows = by === 'pin' ? employee.pin !== null : account !== null && !account.disabled;
      // With managersOnly, one managing role among several suffices.
      const isAsked = !managersOnly || roles.some(({ manages }) => manages);
      return outletIds.includes(outletId) && knows && isAsked;
    })
    .map(({ id }) => userOf(world, id));
}
