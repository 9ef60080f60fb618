/*
 * Adds up the checks of a day for each till and looks up the name a till goes by. The two steps
 * are separate, so the sums do not depend on the list of names.
 */
import type { PosSiteItem } from '../../../../../common/cash/cash-records';
import type { Check } from '../../../../../common/sales/check-records';
import { totalOf } from '../../../../core/format/amounts';

/** What one till has sold. */
export interface TillRow {
  tillNumber: Check['terminalNumber'];
  quantityItems: number;
  grossSales: number;
  netSales: number;
  grossRevenue: number;
  taxSales: number;
  promoTotal: number;
  compTotal: number;
  voidTotal: number;
}

/** In the order in which the tills first appear. */
export function tillRows(checks: readonly Check[]): TillRow[] {
  // The set keeps the first appearance of each number. Checks without a number share one row.
  return [...new Set(checks.map(({ terminalNumber }) => terminalNumber))].map((tillNumber) => {
    const own = checks.filter(({ terminalNumber }) => terminalNumber === tillNumber);
    return {
      tillNumber,
      quantityItems: totalOf(own.map((check) => check.quantityItems)),
      grossSales: totalOf(own.map((check) => check.grossSales)),
      netSales: totalOf(own.map((check) => check.netSales)),
      grossRevenue: totalOf(own.map((check) => check.grossRevenue)),
      taxSales: totalOf(own.map((check) => check.tax)),
      promoTotal: totalOf(own.map((check) => check.promoTotal)),
      compTotal: totalOf(own.map((check) => check.compTotal)),
      voidTotal: totalOf(own.map((check) => check.voidTotal)),
    };
  });
}

/** Of several tills with the same number the last one counts; "03" is till 3. */
export function tillName({ tillNumber }: TillRow, items: readonly PosSiteItem[]): string {
  // Both sides are compared as whole numbers. A missing id or till number parses to NaN, which
  // equals nothing, so it finds no till. Credit card items are passed over even if their number
  // fits.
  const till = items.findLast(
    ({ isCreditCard, internalId }) =>
      !isCreditCard && parseInt(internalId ?? '') === parseInt(String(tillNumber)),
  );
  return till?.description ?? 'Not Setup';
}
