import type { CheckoutSession } from '../../../../common/cash/checkout-records';
import { coinFault, dayCash, isPayable, overOrShort, savedDeposit } from './day-cash';

const sessions = (...amounts: [cash: number | null, tipShare: number][]) =>
  amounts.map(([closeCount, tipShare], id): CheckoutSession => {
    return { id: String(id), closeCount, tipShare };
  });

it.each([
  // The safe makes up for tip shares above the cash.
  [sessions([60.1, 100], [39.9, 30]), undefined, 30, 0, { toSafe: 0, toBank: 0 }, 0],
  [sessions([500, 120]), undefined, 0, 380, { toSafe: 300, toBank: 80 }, 0],
  [sessions([500, 120]), undefined, 0, 380, { toSafe: 300, toBank: null }, -80],
  [sessions([500, 120], [null, 0]), undefined, 0, 380, { toSafe: 400, toBank: NaN }, 20],
  // A locked day says itself what the safe has paid.
  [sessions([500.3, 120.1]), 20, 20, 400.2, { toSafe: 400.1, toBank: 0.1 }, 0],
])(
  'reckons what should go to safe and bank, and what lacks',
  (day, fromSafe, paidFromSafe, accountability, deposit, variance) => {
    const cash = dayCash(day, fromSafe);
    expect(cash).toMatchObject({ paidFromSafe, accountability });
    expect(overOrShort(deposit, cash)).toBe(variance);
  },
);

it('reads from the safe what was paid into it', () => {
  const eodSafeTransaction = { balance: 1423.456, previousCounted: 1000, tillTopup: 30 };
  const bankDepositSafeTransaction = { notesBanking: 80 };
  const saved = { id: '1', eodSafeTransaction, bankDepositSafeTransaction };
  expect(savedDeposit(saved)).toEqual({ toSafe: 373.46, toBank: 80, number: '' });
  expect(savedDeposit({ ...saved, bankDepositSafeTransaction: null }).toSafe).toBe(453.46);
});

it.each([
  [0.29, true],
  [1234.57, true],
  [null, true],
  [0.005, false],
  [NaN, false],
])('lets %d be paid: %s', (amount, payable) => {
  expect(isPayable(amount)).toBe(payable);
  expect(!!coinFault(amount)).toBe(amount === 0.005);
});
