import type { TransactionHeader } from '../../../common/transactions/transaction-records';

const byNumber = new Intl.Collator('en', { numeric: true });

/** Those that the service numbered last come first. */
export function latestOrders<Order extends Pick<TransactionHeader, 'id'>>(
  orders: readonly Order[],
): Order[] {
  return orders.toSorted((a, b) => byNumber.compare(b.id ?? '', a.id ?? ''));
}
