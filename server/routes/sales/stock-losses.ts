/*
 * Makes up the stock that an outlet wasted or misses on a day, and serves it as two reports. Both
 * draw on `lossesOf`, which picks products from the outlet's own shelves with a random source
 * seeded by reason, outlet and day. The routes only rename the fields and, for the variance, turn
 * the signs.
 */
import type {
  StockVariance,
  WastedItem,
} from '../../../src/common/inventory/stock-reporting.service';
import { randomFrom } from '../../sample/sales/random';
import type { World } from '../../sample/world';
import type { Service } from '../../service';
import { firstOf, queriedDay } from './sent-report';
import { managedOutlet } from '../staff-access';
import { sentDay } from '../sent-day';

/** What an outlet lost of its stock on a day. */
export function stockLossRoutes(service: Service): void {
  service.get('stockReporting/dailyStockVariance', (call): StockVariance[] => {
    const { outlet, date } = queriedDay(call);
    // Missing stock is a shortfall, so a loss of 0.5 is sent as -0.5, and its value likewise.
    const rows = missingStock(call.world, outlet.id, date).map((row) => ({
      name: row.name,
      quantity: -row.quantity,
      stockUnit: row.unit,
      value: -row.value,
    }));
    return firstOf(call, rows);
  });

  service.get('stockReporting/stockWastage/:outletId/:date/items/top', (call): WastedItem[] => {
    const outlet = managedOutlet(call, call.param('outletId'));
    return wastedStock(call.world, outlet.id, sentDay(call.param('date'))).map((row) => ({
      productName: row.name,
      quantity: row.quantity,
      stockUnitName: row.unit,
      cost: row.value,
    }));
  });
}

interface Loss {
  name: string;
  unit: string;
  quantity: number;
  /** In the outlet's currency. */
  value: number;
}

export function wastedStock(world: World, outletId: string, date: string): Loss[] {
  return lossesOf(world, outletId, date, 'waste', 5);
}

export function missingStock(world: World, outletId: string, date: string): Loss[] {
  return lossesOf(world, outletId, date, 'missing', 7);
}

/** Some of what stands on the outlet's shelves, the dearest first. */
function lossesOf(
  { stock }: World,
  outletId: string,
  date: string,
  why: string,
  count: number,
): Loss[] {
  const random = randomFrom(`${why}${outletId}${date}`);
  const placed = stock.placements.filter(({ companyId }) => companyId === outletId);
  // Without this return, a draw from the empty list would fail on `productId`.
  if (!placed.length) return [];
  // The same product can be drawn twice and the set keeps it once, so `count` is an upper limit.
  const ids = new Set(
    Array.from({ length: count }, () => placed[Math.floor(random() * placed.length)].productId),
  );
  const losses = [...ids].map((id): Loss => {
    // Each placed product must be known to `stock.products`, or this line throws.
    const { description, unitDescription, unitCost } = stock.products.get(id)!;
    // Lies between 0.1 and 1 in thousandths: a draw of 0.5 gives 0.55, which at a unit cost of
    // 4.20 is worth 2.31.
    const quantity = Math.round((0.1 + random() * 0.9) * 1000) / 1000;
    const value = Math.round(quantity * unitCost * 100) / 100;
    return { name: description, unit: unitDescription, quantity, value };
  });
  return losses.sort((a, b) => b.value - a.value);
}
