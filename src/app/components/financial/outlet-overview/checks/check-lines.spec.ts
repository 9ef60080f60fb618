import { checkLines, errorLines } from './check-lines';
import { paidBy } from './paid-by';

const line = (adjustmentType: string | null, rest = {}) => ({
  description: adjustmentType ?? 'Plain',
  netSales: 10,
  taxAmount: 2,
  adjustmentAmount: 3,
  isAdjustment: adjustmentType !== null,
  adjustmentType,
  ...rest,
});

describe('a check', () => {
  it.each([
    [null, 15, undefined],
    ['COMP', 15, -3],
    ['PROMO', 15, -3],
    ['VOID', 15, 3],
    ['WASTE', 15, 3],
    ['SERVICE_CHARGE', 12, 3],
    ['REVENUE_SVC_CHARGE', null, 10],
    ['REVENUE', 15, undefined],
  ])('reads a line of type %s as %s, adjusted by %s', (type, amount, adjusted) => {
    const [shown] = checkLines([line(type), line('TAX')]);
    expect([shown.amount, shown.adjustment?.amount]).toEqual([amount, adjusted]);
  });

  it('adjusts what went with a line by the same rules, and names no price of 0', () => {
    const childLines = [line('COMP', { netSales: -5 }), line(null, { netSales: -5 })];
    const [{ children }] = checkLines([line(null, { childLines })]);
    expect(children.map(({ amount, adjustment }) => [amount, adjustment?.amount])).toEqual([
      [null, -3],
      [null, undefined],
    ]);
    const [error] = errorLines([line('VOID', { childLines })]);
    expect([error.amount, error.badge, error.children.length]).toEqual([12, 'VOID', 2]);
  });

  it('says how it was paid, and how much without tips', () => {
    const paid = paidBy([
      { paymentType: 'CREDIT_CARD', paymentSubType: 'Visa', amount: 10.3, tipsAmount: 0.2 },
      { paymentType: 'REVENUE_ITEM', amount: 5 },
      { paymentType: 'OTHER', paymentSubType: '2005' },
      { paymentType: 'OTHER', paymentSubType: 'Account', paymentSubSubType: 'Town Hall' },
    ]);
    expect(paid.map(({ caption }) => caption)).toEqual(['Card', 'Deliveroo', 'Town Hall']);
    expect(paid[0]).toMatchObject({ withoutTips: 10.1, tips: 0.2 });
  });
});
