import type { TransactionHeader } from '../../../../../common/transactions/transaction-records';
import type { TransactionHeader as OrderInProgress } from '../../../../domain/transactions/transaction-tables';

/** The header's `status` of an order that somebody has to approve. */
const REQUIRES_APPROVAL = 2;

export function latestFirst(orders: readonly OrderInProgress[]): OrderInProgress[] {
  return orders.toSorted((a, b) =>
    (b.transactionDate ?? '').localeCompare(a.transactionDate ?? ''),
  );
}

/** The copy on the device of an order that the service has. */
export function copyOf(
  { id, partnerCompanyId }: TransactionHeader,
  inProgress: readonly OrderInProgress[],
): OrderInProgress | undefined {
  return inProgress.findLast(
    (copy) => copy.id === id && copy.partnerCompanyId === partnerCompanyId,
  );
}

/** An order for the supplier that was begun on the device and that the service has never had. */
export function newOrderFor(
  supplierId: string,
  inProgress: readonly OrderInProgress[],
): OrderInProgress | undefined {
  return inProgress.findLast((order) => order.partnerCompanyId === supplierId && !order.id);
}

export function canBeSent(
  { sent, status }: Pick<TransactionHeader, 'sent' | 'status'>,
  mayApprove: boolean,
): boolean {
  return !sent || (status === REQUIRES_APPROVAL && mayApprove);
}

/** Why an order cannot be sent with its due date; null when it can. Days are "yyyy-MM-dd". */
export function dueDateFault(dueDate: string | null | undefined, today: string): string | null {
  if (!dueDate) return 'Due date is not defined, please enter a valid due date!';
  if (dueDate < today) return 'Due date is in past! Please select a valid date!';
  return null;
}
