import type { CheckLine } from '../../../../../common/sales/check-records';
import { totalOf } from '../../../../core/format/amounts';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** A line of a check as it reads: its price, and below it what was done to that. */
export interface ShownLine {
  line: CheckLine;
  /** Stands before the description. */
  badge?: string | null;
  amount: number | null;
  adjustment: { type: string; reason: string; amount: number } | null;
  children: ShownLine[];
}

/** Tax has a place of its own among the totals. */
export function checkLines(lines: readonly CheckLine[] | null | undefined): ShownLine[] {
  return byDescription(lines)
    .filter(({ adjustmentType }) => adjustmentType !== 'TAX')
    .map((line) => ({
      line,
      amount: amountOf(line),
      adjustment: line.adjustmentType === 'REVENUE' ? null : adjustmentOf(line),
      children: (line.childLines ?? []).map(childLine),
    }));
}

/** What the till sent and the service could not place. */
export function errorLines(lines: readonly CheckLine[] | null | undefined): ShownLine[] {
  return byDescription(lines).map((line) => ({
    line,
    badge: line.adjustmentType,
    amount: totalOf([line.netSales, line.taxAmount]),
    adjustment: null,
    children: (line.childLines ?? []).map((child) => ({
      line: child,
      amount: null,
      adjustment: null,
      children: [],
    })),
  }));
}

function byDescription(lines: readonly CheckLine[] | null | undefined): CheckLine[] {
  return (lines ?? []).toSorted(inOrderOf(({ description }) => description));
}

function childLine(line: CheckLine): ShownLine {
  const { netSales, taxAmount, adjustmentAmount } = line;
  const amount = totalOf([netSales, taxAmount, adjustmentAmount]) || null;
  return { line, amount, adjustment: adjustmentOf(line), children: [] };
}

function amountOf({ adjustmentType, netSales, taxAmount, adjustmentAmount }: CheckLine) {
  if (adjustmentType === 'REVENUE_SVC_CHARGE') return null;
  // A service charge stands in both.
  const isCharge = adjustmentType === 'SERVICE_CHARGE';
  return totalOf([netSales, taxAmount, isCharge ? 0 : adjustmentAmount]);
}

function adjustmentOf(line: CheckLine): ShownLine['adjustment'] {
  const { isAdjustment, adjustmentType: type, adjustmentReason: reason } = line;
  if (!isAdjustment || type === 'TAX') return null;
  return { type: type ?? '', reason: reason ?? '', amount: adjustedBy(line) };
}

function adjustedBy({ adjustmentType, netSales, adjustmentAmount }: CheckLine): number {
  if (adjustmentType === 'REVENUE_SVC_CHARGE') return netSales ?? 0;
  const isTakenOff = adjustmentType === 'COMP' || adjustmentType === 'PROMO';
  return isTakenOff ? -(adjustmentAmount ?? 0) : (adjustmentAmount ?? 0);
}
