import type { Outlet } from '../../../../common/outlet';
import type { LiveSales, LiveSalesEntry } from '../../../../common/sales/live-sales-records';
import { totalOf } from '../../../core/format/amounts';

/** What an outlet has taken today. */
export interface OutletSales extends LiveSales {
  net: number;
  gross: number;
  promos: number;
  /** When the figures were read. */
  time: LiveSalesEntry['saleTime'];
}

export interface OutletRow extends Outlet {
  /** None for an outlet that has not sold anything. */
  sales?: OutletSales;
}

export function outletSales(
  { liveSales, saleTime }: LiveSalesEntry,
  locale: string | undefined,
): OutletSales | undefined {
  if (!liveSales) return undefined;
  const { netSales, grossSales, salesAdjustments } = liveSales;
  const net = netSales || 0;
  // Americans call gross what was sold before discounts.
  const addsUp = locale?.toLowerCase() === 'en_us' && salesAdjustments !== undefined;
  return {
    ...liveSales,
    net,
    gross: addsUp ? totalOf([net, salesAdjustments]) : (grossSales ?? 0),
    promos: salesAdjustments ?? 0,
    time: saleTime,
  };
}

export interface SalesTotals {
  net: number;
  tax: number;
  discounts: number;
  gross: number;
  outlets: number;
  outletsWithSales: number;
}

/** Only net sales leave out the outlets that are at 0 or below. */
export function totalsOf(rows: readonly OutletRow[]): SalesTotals {
  const sales = rows.flatMap((row) => row.sales ?? []);
  const selling = sales.filter(({ net }) => net > 0);
  return {
    net: totalOf(selling.map(({ net }) => net)),
    tax: totalOf(sales.map(({ tax }) => tax)),
    discounts: totalOf(sales.flatMap(({ promos, comps }) => [promos, comps])),
    gross: totalOf(sales.map(({ gross }) => gross)),
    outlets: rows.length,
    outletsWithSales: selling.length,
  };
}
