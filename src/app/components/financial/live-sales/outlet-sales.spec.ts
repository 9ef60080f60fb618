import { outletSales, totalsOf } from './outlet-sales';

describe('sales of the outlets', () => {
  it.each([
    ['en_GB', { netSales: 100, grossSales: 120, salesAdjustments: 5 }, 120],
    ['EN_us', { netSales: 100, grossSales: 120, salesAdjustments: 5 }, 105],
    ['en_us', { netSales: 0.1, grossSales: 9, salesAdjustments: 0.2 }, 0.3],
    ['en_us', { netSales: 100, grossSales: 120, salesAdjustments: null }, 100],
    ['en_us', { netSales: 100, grossSales: 120 }, 120],
    [undefined, { netSales: 100, salesAdjustments: 5 }, 0],
  ])('in %s, %j is %d gross', (locale, liveSales, gross) => {
    expect(outletSales({ outlet: { id: '1' }, liveSales }, locale)?.gross).toBe(gross);
  });

  it('leave out losses in net sales alone', () => {
    const row = (id: string, netSales: number, rest = {}) => {
      const liveSales = { netSales, grossSales: netSales * 2, tax: netSales, ...rest };
      return { id, sales: outletSales({ outlet: { id }, liveSales }, 'en_GB') };
    };
    const rows = [row('1', 10, { salesAdjustments: 5 }), row('2', -4, { comps: 1 }), { id: '3' }];
    expect(totalsOf(rows)).toEqual({
      net: 10,
      tax: 6,
      gross: 12,
      discounts: 6,
      outlets: 3,
      outletsWithSales: 1,
    });
  });
});
