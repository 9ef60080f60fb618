import type { TransactionLine } from '../../../common/transactions/transaction-records';
import { exact } from '../../core/format/amounts';

type ExpectedLine = Pick<
  TransactionLine,
  'quantityOrdered' | 'quantityDelivered' | 'quantityWrittenOff'
>;

/** A line that is still waited for after a receipt or dispatch. */
export interface ResidualLine<Line> {
  line: Line;
  outstandingAfterReceipt: number;
}

/** What is still expected of a line, to two decimals; never below 0, as an order can be lowered after part of it came. */
export function outstandingQuantity(line: ExpectedLine): number {
  return rounded(exactOutstandingQuantity(line));
}

/** The same, not rounded: what a dispatch reckons with. */
export function exactOutstandingQuantity({
  quantityOrdered,
  quantityDelivered,
  quantityWrittenOff,
}: ExpectedLine): number {
  return Math.max(0, exact(quantityOrdered - quantityDelivered - quantityWrittenOff));
}

/**
 * The lines of which less has come than `outstanding`. Null counts as nothing that has come; a line without any
 * quantity is passed over.
 */
export function residualLines<Line>(
  lines: readonly Line[],
  outstanding: (line: Line) => number,
  arrived: (line: Line) => number | null | undefined,
): ResidualLine<Line>[] {
  return lines.flatMap((line) => {
    const quantity = arrived(line);
    if (quantity === undefined || (quantity ?? 0) >= outstanding(line)) return [];
    return { line, outstandingAfterReceipt: rounded(outstanding(line) - (quantity ?? 0)) };
  });
}

/** What is written off of a line once its rest is no longer waited for, together with what was before. */
export function writtenOffAfterClosing<Line extends ExpectedLine>({
  line,
  outstandingAfterReceipt,
}: ResidualLine<Line>): number {
  return exact(line.quantityWrittenOff + outstandingAfterReceipt);
}

function rounded(quantity: number): number {
  return Number(exact(quantity).toFixed(2));
}
