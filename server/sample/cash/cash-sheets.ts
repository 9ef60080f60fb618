/*
 * Builds the sample cash sheets of four outlets for the five days before now, with sales totals
 * taken from the same sales book that the checks come from.
 */
import type { Dayjs } from 'dayjs';
import type { CashSheet } from '../../../src/common/cash/cash-sheet-records';
import { HARBOUR, PRAIRIE } from '../corporates';
import { netOf, taxOf } from '../sales/checks';
import type { SalesBook } from '../sales/sales-book';

export interface StoredSheet extends CashSheet {
  id: string;
  companyId: string;
  businessDate: string;
  /** Counted less expected; null for the short form. */
  variance: number | null;
  /** As it was posted. */
  body: Record<string, unknown>;
}

/**
 * Also decides which outlets get sheets: one that is not a key here has none.
 */
const managers: Record<string, string> = {
  [HARBOUR.quayside]: 'Nora Keane',
  [HARBOUR.lighthouse]: 'Tom Ashby',
  [PRAIRIE.downtown]: 'Luis Romero',
  [PRAIRIE.lakeview]: 'Dana Whitfield',
};

/** Two to five days ago; yesterday's was withdrawn, and is still to be made. */
export function sampleCashSheets(sales: SalesBook, now: Dayjs): StoredSheet[] {
  const sheets = Object.entries(managers).flatMap(([companyId, managerName]) =>
    [1, 2, 3, 4, 5].map((daysAgo): Omit<StoredSheet, 'id'> => {
      const day = now.subtract(daysAgo, 'day');
      const businessDate = day.format('YYYY-MM-DD');
      // Net and tax are summed in pence and divided by 100 once, below.
      const total = sales
        .checks(companyId, businessDate)
        .reduce((sum, { items }) => sum + netOf(items) + taxOf(items), 0);
      return {
        companyId,
        businessDate,
        salesTotal: total / 100,
        managerName,
        uploadTime: day.endOf('day').add(20, 'minute').valueOf(),
        disontinued: daysAgo === 1,
        variance: 0,
        body: {},
      };
    }),
  );
  // Numbered after flattening, so the ids run on from outlet to outlet: five sheets take 86001 to
  // 86005, the next outlet starts at 86006, and the twentieth is 86020.
  return sheets.map((sheet, index) => ({ ...sheet, id: String(86_001 + index) }));
}
