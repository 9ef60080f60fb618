import type { Check, CheckLine, CheckPayment } from '../../../common/sales/check-records';
import type {
  CategorySales,
  DayPartRow,
  Discount,
} from '../../../common/sales/sales-report-records';
import { totalOf } from '../../core/format/amounts';

export interface ShownPayment extends CheckPayment {
  /** The most that is known about how it was paid. */
  paymentDetailDisplay: string | undefined;
}

export function formatPayment(payments: readonly CheckPayment[]): ShownPayment[] {
  return payments.map((payment) => ({
    ...payment,
    paymentDetailDisplay:
      payment.paymentSubSubType || payment.paymentSubType || payment.paymentType || undefined,
  }));
}

export function getTotalChecksNetSales(checks: readonly Check[]): number {
  return totalOf(checks.map(({ netSales }) => netSales));
}

export function getChargedCheckSubTotal(lines: readonly CheckLine[]): number {
  return totalOf(lines.map(({ netSales }) => netSales));
}

export function getCategoryTotalNet(categories: readonly CategorySales[]): number {
  return totalOf(categories.map(({ netSales }) => netSales));
}

export function getCategoryTotalQty(categories: readonly CategorySales[]): number {
  return totalOf(categories.map(({ quantitySold }) => quantitySold));
}

export function getCategoryItemsTotal(parts: DayPartRow['parts']): number {
  return totalOf((parts ?? []).map(({ gross }) => gross));
}

export function getCategoryItemsQty(parts: DayPartRow['parts']): number {
  return totalOf((parts ?? []).map(({ count }) => count));
}

/** Other types are listed, but not counted. */
export const COUNTED_DISCOUNTS = ['COMP', 'PROMO', 'VOID'];

export function countDiscounts(discounts: readonly Discount[]): number {
  const counted = discounts.filter(({ type }) => COUNTED_DISCOUNTS.includes(type ?? ''));
  return totalOf(counted.map(({ quantity }) => quantity));
}
