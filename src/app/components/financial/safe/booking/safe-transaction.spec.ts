/*
 * Builds one safe with entries for five actions filled in at once, turns a single action into the
 * JSON that is posted, and compares the whole object. Because the other entries are filled too, a
 * value that slips from one action into another shows up as a surplus key. The later tests change
 * single entries or configuration fields before sending, to cover the parts that appear only under
 * a condition.
 */
import type { CashUser } from '../../../../../common/cash/cash-session-records';
import type { SafeConfig } from '../../../../../common/cash/safe-records';
import { recordsToJson, withTextIds } from '../../../../../common/record-json';
import { type BookedAction, SafeEntries } from '../safe-entries';
import type { SafeWork } from '../safe-step';
import { safeTransaction } from './safe-transaction';

/**
 * The lookups below use text ids such as '30', while the expected objects hold the number 30, so
 * these tests also cover the way back to the received form.
 */
const config = withTextIds({
  safes: [{ id: 1, name: 'Office' }],
  users: [{ id: 2, knownAs: 'Ann' }],
  currency: {
    symbol: '£',
    denominations: [
      { id: 10, display: '£20', value: 20, note: true },
      { id: 11, display: '10p', value: 0.1, bagValue: 5, note: false },
    ],
  },
  allFloats: [
    { id: 20, name: 'Bar', lastBalance: 150 },
    { id: 21, name: 'Hall', lastBalance: 100 },
  ],
  lodgementsInSafe: [
    { id: 30, lodgementNumber: 'D1', amount: 640, branch: 7 },
    { id: 31, lodgementNumber: 'D2', amount: 50 },
  ],
  changeReceivedSources: [{ id: 40, name: 'Bank' }],
  payoutCategories: [{ id: 50, name: 'Wages' }],
}) as unknown as SafeConfig;

/**
 * Every call makes new entries, so a test can change its own without touching those of another.
 */
function enter(): SafeEntries {
  const entries = new SafeEntries();
  const { SAFE_COUNT, RECEIVE_CHANGE, SAFE_PAYOUT, SAFE_LODGEMENT, SAFE_LODGEMENT_REMOVAL } =
    entries;
  SAFE_COUNT.money.set({ '10': { looseCount: '2' }, '11': { bagCount: '1', looseCount: '3' } });
  SAFE_COUNT.lodgementsInSafe.set(['30']);
  // An empty bag count is expected to go out as 0, and the three loose 10p come to 0.3.
  RECEIVE_CHANGE.money.set({ '11': { bagCount: '', looseCount: '3' } });
  RECEIVE_CHANGE.reasonId.set('40');
  SAFE_PAYOUT.money.set({ '11': { looseCount: '1' } });
  SAFE_PAYOUT.reasonId.set('50');
  SAFE_LODGEMENT.amount.set(200.5);
  SAFE_LODGEMENT.depositNumber.set('D3');
  SAFE_LODGEMENT.bagNumber.set('007');
  // What was found in the safe doesn't go to the bank with what was ticked for it.
  SAFE_LODGEMENT_REMOVAL.lodgementsInSafe.set(['30', '31']);
  // Deposit 30 is found but not removed, so a mix-up of the two lists would show as [30, 31]
  // instead of [31].
  SAFE_LODGEMENT_REMOVAL.removed.set(['31']);
  return entries;
}

/** As the service gets it. */
function sent(action: BookedAction, more: Partial<SafeConfig> = {}, entries = enter()) {
  const [safe, user] = [config.safes![0], config.users![0]];
  const work: SafeWork = {
    config: { ...config, ...more },
    session: { outletId: '9', safe, user },
    entries,
  };
  // Reading the text back leaves plain data as it is sent, where a key that was left out is really
  // absent.
  return JSON.parse(recordsToJson(safeTransaction(action, work)));
}

/**
 * No float is touched in enter(), and the configuration doesn't ask for float balances, hence the
 * empty list.
 */
const common = { safeId: 1, userId: 2, businessDate: null, floatsInSafe: [] };
const twenty = { id: 10, value: 20, note: true };
const tenPence = { id: 11, value: 0.1, bagValue: 5, note: false };

// The count comes to 45.3: two notes of 20, one bag worth 5 and three loose pieces of 0.1.
it.each<[BookedAction, object]>([
  [
    'SAFE_COUNT',
    {
      denominationCounts: [
        { ...twenty, bagCount: 0, looseCount: 2 },
        { ...tenPence, bagCount: 1, looseCount: 3 },
      ],
      counted: 45.3,
      varianceNote: '',
      lodgementsInSafe: [{ id: 30, lodgementNumber: 'D1', amount: 640, branch: 7 }],
    },
  ],
  [
    'RECEIVE_CHANGE',
    {
      denominationCounts: [
        { ...twenty, bagCount: 0, looseCount: 0 },
        { ...tenPence, bagCount: 0, looseCount: 3 },
      ],
      changeReceived: 0.3,
      changeReceivedSource: 40,
    },
  ],
  ['SAFE_PAYOUT', { payout: 0.1, payoutCategoryId: 50 }],
  [
    'SAFE_LODGEMENT',
    {
      deposit: {
        amount: 200.5,
        depositNumber: 'D3',
        bagNumber: '007',
        note: '',
        straightToBank: false,
        type: 'CASH',
      },
    },
  ],
  ['SAFE_LODGEMENT_REMOVAL', { lodgementsRemoved: [31] }],
])('%s goes with its own entries, and ids as they came', (type, own) => {
  expect(sent(type)).toEqual({ type, ...common, ...own });
});

// Only the second float is marked as in the safe. Its id goes alone at first; with
// doCountFloatBalance the balance entered, 140 rather than the last one of 100, goes with it, and
// the plain list disappears.
it('tells which floats are in the safe, and with how much where that is counted', () => {
  const entries = enter();
  const entry = entries.SAFE_PAYOUT;
  entry.checkFloat(config.allFloats[1], { balance: 140, isInSafe: true });
  entry.witness = config.users![0] as CashUser;
  expect(sent('SAFE_PAYOUT', {}, entries)).toMatchObject({ floatsInSafe: [21], witnessId: 2 });
  const counted = sent('SAFE_PAYOUT', { doCountFloatBalance: true }, entries);
  expect(counted.countedFloatsInSafe).toEqual([{ floatId: 21, balance: 140 }]);
  expect(counted).not.toHaveProperty('floatsInSafe');
});

// The total is 45.3 + 12.5 = 57.8. Deposit 30 is still ticked in the entries, but with no deposits
// in the configuration the key must be absent, not an empty list.
it('counts what is as good as cash, and names no deposits where there are none', () => {
  const entries = enter();
  entries.SAFE_COUNT.equivalentCounted.set(12.5);
  entries.SAFE_COUNT.varianceNote = 'Lost a roll';
  const count = sent('SAFE_COUNT', { lodgementsInSafe: [] }, entries);
  const expected = { counted: 57.8, equivalentCounted: 12.5, varianceNote: 'Lost a roll' };
  expect(count).toMatchObject(expected);
  expect(count).not.toHaveProperty('lodgementsInSafe');
});
