import type {
  Transaction,
  TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import { amountIn } from '../../../../core/format/amounts';
import {
  exactOutstandingQuantity,
  type ResidualLine,
  writtenOffAfterClosing,
} from '../../outstanding-quantities';

/** What a field for a quantity holds: null when it is empty, undefined when that is no quantity. */
export function quantityIn(text: string): number | null | undefined {
  return text.trim() ? (amountIn(text) ?? undefined) : null;
}

/** Nothing is said of what is dispatched, or it is more than was waited for. */
export function isUnexpected(line: TransactionLine): boolean {
  return !((line.quantityOut ?? Infinity) <= exactOutstandingQuantity(line));
}

/** The whole order as the service takes it: dispatched, whatever stays on order. */
export function dispatchToSend(
  { transactionHeader, ...order }: Transaction,
  lines: readonly TransactionLine[],
  closed: readonly ResidualLine<TransactionLine>[],
): Transaction {
  return {
    ...order,
    transactionHeader: { ...transactionHeader, delivered: true, hasDirtyLines: true },
    transactionLines: lines.map((line) => {
      const residual = closed.find((its) => its.line === line);
      return {
        ...line,
        ...(residual && { quantityWrittenOff: writtenOffAfterClosing(residual) }),
        delivered: true,
        dirtyLine: true,
      };
    }),
  };
}

/** Whether the service has dispatched an order as it was sent. It may have rounded the quantities. */
export function isDispatchedAs(stored: Transaction, order: Transaction): boolean {
  return order.transactionLines.every((sent) => {
    const line = stored.transactionLines.find(({ id }) => id === sent.id);
    return (['quantityOut', 'quantityWrittenOff'] as const).every(
      (field) => Math.abs((line?.[field] ?? 0) - (sent[field] ?? 0)) < 0.01,
    );
  });
}
