/*
 * Tells how the safes of an outlet are set up, checks a count, and carries out transactions. A
 * transaction is first held against the outlet's rules, the safe and the people; then the action
 * of its type says what moved, and the route alone turns that into a new balance. Safes, floats,
 * lodgements, rules and the log of movements are shared in world.safes. Some actions change the
 * lodgements, and confirmedFloats may change the balances of floats, so the order of the steps
 * matters.
 */
import type { SafeConfig, SafeSummary, VarianceCheck } from '../../../src/common/cash/safe-records';
import { cents } from '../../sample/cash/cash-book';
import {
  changeSources,
  denominationsOf,
  safePayoutCategories,
  type Safes,
  type StoredSafe,
} from '../../sample/cash/safes';
import { Refusal, type Call, type Service } from '../../service';
import { knownId } from '../staff/sent-values';
import { confirmersOf } from './drawers';
import { sentCash } from './sent-amounts';
import { managedOutlet } from '../staff-access';

/** By how much a count may be wrong. */
const ALLOWED_VARIANCE = 5;

/**
 * The full set of amounts in an answer; an action returns only those it changes.
 */
const nothingMoved = {
  changeReceived: 0,
  tillSkims: 0,
  payout: 0,
  tillTopup: 0,
  notesBanking: 0,
  variance: 0,
  varianceReason: null,
};

/** The safes of the outlets. What comes twice is done twice. */
export function safeRoutes(service: Service): void {
  service.get('safe/transaction/:outletId/config', (call): SafeConfig => {
    const outlet = managedOutlet(call, call.param('outletId'));
    const { world } = call;
    const { safes, rules, floats, lodgements } = world.safes;
    const { code, symbol } = world.currencyOf(outlet);
    // Keeps the entries of this outlet and takes the outlet's id off them.
    const own = <T extends { companyId: string }>(list: readonly T[]) =>
      list
        .filter(({ companyId }) => companyId === outlet.id)
        .map(({ companyId: _, ...entry }) => entry);
    // An outlet without rules falls back to the password. It also gets an empty list of
    // transaction types, and the post route refuses whatever is sent for it.
    const by = rules[outlet.id]?.authUserByPin ? 'pin' : 'password';
    return {
      ...(rules[outlet.id] ?? { allowedTransactionTypes: [] }),
      safes: own(safes).map(({ id, name }) => ({ id, name })),
      users: confirmersOf(world, outlet.id, by, true),
      witnessUsers: confirmersOf(world, outlet.id, by, false),
      currency: { symbol, denominations: denominationsOf(code) },
      allFloats: own(floats),
      lodgementsInSafe: own(lodgements) as SafeConfig['lodgementsInSafe'],
      changeReceivedSources: changeSources,
      payoutCategories: safePayoutCategories,
    };
  });

  service.get('safe/transaction/:outletId/:safeId/checkVariance', (call): VarianceCheck => {
    const safe = safeOf(call);
    // The count comes as text. With a balance of 500, a count of 495 gives -5 and is still fine;
    // 494 gives -6 and is too large.
    const variance = cents(sentCash(Number(call.query('count')), 'count') - safe.balance);
    const isSmall = Math.abs(variance) <= ALLOWED_VARIANCE;
    return { variance, varianceStatus: isSmall ? 'VARIANCE_OK' : 'VARIANCE_TOO_LARGE' };
  });

  service.post('safe/transaction/:outletId/:safeId', (call): SafeSummary => {
    const safe = safeOf(call);
    const { world } = call;
    const { safes } = world;
    const type = call.text('type') as keyof typeof actions;
    // This also guards the lookup in actions below, as the type is only cast and not otherwise
    // checked.
    if (!safes.rules[safe.companyId]?.allowedTransactionTypes.includes(type)) {
      throw new Refusal(403, 'This is not done with the safes here.');
    }
    if (call.id('safeId') !== safe.id) throw new Refusal(400, 'This is another safe.');
    // Without a witness the user is taken twice, so the same check covers both cases.
    const people = [call.id('userId'), call.body['witnessId'] ?? call.id('userId')];
    people.forEach((id) => call.colleague(String(id)));
    const verifiedFloatsTotal = confirmedFloats(call, safes, safe);
    // Kept before the balance changes, because the answer tells both values.
    const previousCounted = safe.balance;
    const moved = { ...nothingMoved, ...actions[type](call, safe) };
    const time = Date.now();
    // Logged only after the action has returned, so a refused one leaves no movement.
    safes.movements.push({ id: world.newId(), safeId: safe.id, type, body: call.body, time });
    // Skims and top-ups are left out, as no action sets them. From 500, received change of 100
    // leads to 600 and a payout of 30 to 470.
    safe.balance = cents(
      previousCounted + moved.changeReceived - moved.payout - moved.notesBanking + moved.variance,
    );
    return {
      ...moved,
      transactionTimeMillis: time,
      previousCounted,
      balance: safe.balance,
      verifiedFloatsTotal,
    };
  });
}

/**
 * The reason is typed anew, since nothingMoved alone would allow nothing but null.
 */
type Moved = Partial<Omit<typeof nothingMoved, 'varianceReason'>> & {
  varianceReason?: string | null;
};

/**
 * One entry for each transaction type. They see the safe before its balance is changed and leave
 * that change to the route.
 */
const actions = {
  // Adding this difference makes the balance equal to the count: 495 counted against 500 gives -5,
  // and 500 - 5 is 495.
  SAFE_COUNT: ({ body }: Call, { balance }: StoredSafe): Moved => ({
    variance: cents(sentCash(body['counted'], 'counted') - balance),
    varianceReason: String(body['varianceNote'] ?? ''),
  }),

  RECEIVE_CHANGE: ({ body }: Call): Moved => {
    const source = knownId(body['changeReceivedSource'], changeSources, 'source');
    if (!source) throw new Refusal(400, 'Where does the change come from?');
    return { changeReceived: sentCash(body['changeReceived'], 'changeReceived') };
  },

  SAFE_PAYOUT: ({ body }: Call): Moved => {
    if (!knownId(body['payoutCategoryId'], safePayoutCategories, 'payout type')) {
      throw new Refusal(400, 'What is paid?');
    }
    return { payout: sentCash(body['payout'], 'payout') };
  },

  /** A prepared deposit is no longer part of the balance. */
  SAFE_LODGEMENT: (call: Call, { companyId }: StoredSafe): Moved => {
    // A missing deposit becomes an empty object, so it is refused for its amount and does not fail
    // here.
    const { amount, depositNumber, bagNumber, note, type } = call.body['deposit'] ?? {};
    const notesBanking = sentCash(amount, 'amount');
    if (!depositNumber || !bagNumber) throw new Refusal(400, 'The deposit has no number.');
    const id = call.world.newId();
    call.world.safes.lodgements.push({
      id,
      companyId,
      lodgementNumber: depositNumber,
      amount: notesBanking,
      bagNumber,
      type,
      note,
    });
    return { notesBanking };
  },

  // Returns no amounts, because the money left the balance when the deposit was prepared.
  // Subtracting it again would count it twice.
  SAFE_LODGEMENT_REMOVAL: (call: Call, { companyId }: StoredSafe): Moved => {
    const { safes } = call.world;
    const ids = sentIds(call.body['lodgementsRemoved']);
    // Deposits already banked are accepted too, so the same removal can be sent again.
    const isHere = (id: string) =>
      safes.banked.includes(id) ||
      safes.lodgements.some((its) => its.id === id && its.companyId === companyId);
    if (!ids.every(isHere)) throw new Refusal(400, 'There is no such deposit.');
    safes.lodgements = safes.lodgements.filter(({ id }) => !ids.includes(id));
    safes.banked.push(...ids);
    return {};
  },

  SAFE_TRANSFER: (): Moved => {
    throw new Refusal(400, 'Nothing can be moved between safes.');
  },
};

/** What the drawers hold that were found in the safe. Their counted balances are kept. */
function confirmedFloats({ body }: Call, safes: Safes, { companyId }: StoredSafe): number {
  const own = safes.floats.filter((float) => float.companyId === companyId);
  const floatOf = (id: string) => {
    const float = own.find((its) => its.id === id);
    if (!float) throw new Refusal(400, 'There is no such float.');
    return float;
  };
  // Sent balances are stored only where the rules ask for counting; elsewhere the last known ones
  // stay.
  if (safes.rules[companyId]?.doCountFloatBalance) {
    for (const { floatId, balance } of body['countedFloatsInSafe'] ?? []) {
      floatOf(floatId).lastBalance = sentCash(balance, 'balance');
    }
  }
  // The counted list goes first. Without it floatsInSafe must be a list, even an empty one.
  const ids = body['countedFloatsInSafe']
    ? body['countedFloatsInSafe'].map(({ floatId }: { floatId: string }) => floatId)
    : sentIds(body['floatsInSafe']);
  // Summed after the loop above, so fresh counts are included: 150 and 100 give 250. A float
  // without a known balance adds 0.
  return ids.reduce((sum: number, id: string) => sum + (floatOf(id).lastBalance ?? 0), 0);
}

function sentIds(sent: unknown): string[] {
  if (!Array.isArray(sent)) throw new Refusal(400, 'This is no list.');
  return sent.map(String);
}

/**
 * A safe of another outlet gets the same answer as one that does not exist.
 */
function safeOf(call: Call): StoredSafe {
  const outlet = managedOutlet(call, call.param('outletId'));
  const safe = call.world.safes.safes.find(({ id }) => id === call.param('safeId'));
  if (safe?.companyId !== outlet.id) throw new Refusal(404, 'There is no such safe.');
  return safe;
}
