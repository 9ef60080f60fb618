import type {
  Transaction,
  TransactionLine,
} from '../../../../../../common/transactions/transaction-records';
import { exact } from '../../../../../core/format/amounts';
import { claimLine, figuresOf, newLinesOf } from '../../../../../domain/transactions/posted-lines';
import type { OrderLine } from '../order-records';
import { isReceived } from './receipt-checks';

/** What an order that was posted is known by at the service, should its answer not come. */
export interface OrderMark {
  /** The ids of the outlet's orders before it. */
  listed: string[];
  supplierId: string;
  dueDate: string | null;
  figures: string;
  /** The products of lines that were new to the service. */
  added: string[];
  /** By the ids of the lines received, what has been delivered of them once this receipt is booked. */
  delivered: Record<string, number>;
}

export function markOf(order: Transaction, listed: string[]): OrderMark {
  const { transactionHeader: header, transactionLines: lines } = order;
  const received = lines.filter((line) => line.id && isReceived(line));
  return {
    listed,
    supplierId: header.partnerCompanyId,
    dueDate: header.dueDate,
    figures: figuresOf(lines, quantityOrdered),
    added: lines.filter(({ id }) => !id).map(({ productId }) => productId),
    delivered: Object.fromEntries(
      received.map((line) => [line.id, exact(line.quantityDelivered + line.quantityReceived!)]),
    ),
  };
}

/** Whether the service made this order of the post. */
export function isNewOrder(
  { transactionHeader: header, transactionLines }: Transaction,
  mark: OrderMark,
) {
  return (
    header.dueDate === mark.dueDate && figuresOf(transactionLines, quantityOrdered) === mark.figures
  );
}

/** Whether the service has the post of an order that it knew before. One that would do no harm twice does not count. */
export function isBooked(stored: Transaction, order: Transaction, mark: OrderMark): boolean {
  const { added, delivered } = mark;
  if (!added.length && !Object.keys(delivered).length) return false;
  const products = newLinesOf(stored, order).map(({ productId }) => productId);
  return (
    added.every((productId) => products.includes(productId)) &&
    Object.entries(delivered).every(([id, quantity]) => {
      const line = stored.transactionLines.find((its) => its.id === id);
      return line && line.quantityDelivered >= quantity;
    })
  );
}

/** The order as a change of what the service has had of it since the post before: nothing is added or received twice. */
export function asUpdateOf(
  stored: Transaction,
  order: Transaction,
  { added }: OrderMark,
): Transaction {
  const unclaimed = newLinesOf(stored, order);
  const transactionLines = order.transactionLines.map((line) => {
    const its = line.id
      ? stored.transactionLines.find(({ id }) => id === line.id)
      : claimLine(unclaimed, line);
    if (!its) return line;
    const { id, quantityDelivered } = its;
    return { ...line, id, quantityDelivered, quantityReceived: stillToBook(line, its) };
  });
  const droppedSince = unclaimed.filter(({ productId }) => added.includes(productId));
  const deleted = [...(order.deletedTransactionLines ?? []), ...droppedSince];
  return {
    transactionHeader: {
      ...order.transactionHeader,
      id: stored.transactionHeader.id,
      ...(deleted.length && { hasDeletedLines: true }),
    },
    transactionLines,
    ...(deleted.length && { deletedTransactionLines: deleted }),
  };
}

/** The lines of which more has been delivered than the copy knows, brought up to date. */
export function deliveredSince(lines: readonly OrderLine[], stored: Transaction): OrderLine[] {
  return lines.flatMap((line) => {
    const its = stored.transactionLines.find(({ id }) => id === line.id);
    const quantityDelivered = its?.quantityDelivered ?? 0;
    return quantityDelivered > line.quantityDelivered ? { ...line, quantityDelivered } : [];
  });
}

/** The products of which the post before has booked more than has been entered since. */
export function bookedTooMuch(stored: Transaction, order: Transaction, mark: OrderMark): string[] {
  const tooMuch = order.transactionLines.filter((line) => {
    const its = stored.transactionLines.find(({ id }) => id === line.id);
    return its && its.id! in mark.delivered && exact(leftToBook(line, its)) < 0;
  });
  return tooMuch.map(({ lineItemDescription }) => lineItemDescription);
}

function stillToBook(line: TransactionLine, stored: TransactionLine): number | null {
  return isReceived(line) ? Math.max(0, exact(leftToBook(line, stored))) : line.quantityReceived;
}

function leftToBook(line: TransactionLine, stored: TransactionLine): number {
  return (line.quantityReceived ?? 0) - (stored.quantityDelivered - line.quantityDelivered);
}

function quantityOrdered(line: TransactionLine): number {
  return line.quantityOrdered;
}
