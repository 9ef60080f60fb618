/*
 * Checks which amounts reconciledAmounts lowers by tips and service charges, and which it leaves
 * unknown while the payments or the record are missing.
 */
import { reconciledAmounts } from './reconciliation';

const paid = { amount: 500, tipsAmount: 20, serviceChargeAmount: 30 };
const payments = [
  { ...paid, paymentType: 'CASH', display: 'Cash' },
  { ...paid, paymentType: 'CREDIT_CARD', display: 'Cards' },
];
/**
 * Keyed by label, so that a case can name just the rows it is about.
 */
const amounts = (...args: Parameters<typeof reconciledAmounts>) =>
  Object.fromEntries(reconciledAmounts(...args).map(({ label, amount }) => [label, amount]));

it.each([
  [{}, 450],
  [{ includeSC: true }, 480],
  [{ includeTips: true }, 470],
  [{ includeSC: true, includeTips: true }, 500],
])(
  'takes tips and service charges off all payments but cash, unless told: %j',
  (options, cards) => {
    // Cards come to 500 - 20 - 30 = 450 without options. Cash stays at 500 throughout, and paid
    // outs are 0 because the payments are known and hold none.
    const reconciled = amounts({ salesGrossTotal: 100 }, payments, options);
    expect(reconciled).toMatchObject({ '- Cards': cards, '- Paid Outs': 0, Cash: 500 });
  },
);

it('has no amounts of what is not known', () => {
  const known = (record: object, paid: typeof payments | null) =>
    Object.entries(amounts(record, paid, {}))
      .filter(([, amount]) => Number.isFinite(amount))
      .map(([label]) => label);
  const record = { salesGrossTotal: 100, modificationComps: 5 };
  // Promo is absent because the record lacks it, while the missing discounts count as 0.
  expect(known(record, null)).toEqual(['Sales (Before Discounts)', '- Discounts', '- Comps']);
  expect(known({ invalid: true }, payments)).toContain('- Cards');
  expect(known({ invalid: true }, payments)).not.toContain('- Discounts');
});
