/*
 * Lists transactions of an outlet, shows a single one, and proposes new ones that are not stored
 * yet. Lists go through transactionsOf, which limits them to one outlet and one type; a single
 * transaction goes through storedTransaction, which other code uses too before making changes.
 * Proposals for orders carry a line for each product the supplier sells, together with the last
 * quantity ordered. Filtering, sorting and the added lines work on copies, so reading leaves the
 * stored transactions as they were.
 */
import dayjs from 'dayjs';
import {
  type TransactionHeader,
  type TransactionLine,
  TRANSACTION_TYPE,
} from '../../../src/common/transactions/transaction-records';
import { emptyOrderLine } from '../../sample/purchasing/order-lines';
import { emptyHeader, SALES_ORDER, type StoredTransaction } from '../../sample/purchasing/orders';
import { documentLine } from '../../sample/purchasing/supplier-documents';
import type { SupplierRecord } from '../../sample/purchasing/suppliers';
import { Refusal, type Call, type Service } from '../../service';
import { supplierOf, partnerOf, productsSoldBy } from './suppliers';

/** Orders and supplier documents as people read them. */
export function transactionRoutes(service: Service): void {
  service.get('TransactionServiceManager/transactions/orders', (call) =>
    headersOf(call, TRANSACTION_TYPE.purchaseOrder),
  );

  service.get('TransactionServiceManager/transactions/orders/sales', (call) => {
    const delivered = call.query('delivered') === 'true';
    return headersOf(call, SALES_ORDER).filter((header) => header.delivered === delivered);
  });

  service.get('TransactionServiceManager/transaction', (call) => {
    // Without this query only undelivered transactions are listed; "any" lifts the restriction.
    const delivered = call.query('delivered') || 'false';
    const partnerId = call.query('partnerCompanyId');
    // Posted transactions are included unless the query says "false" outright.
    const withPosted = call.query('posted') !== 'false';
    const found = transactionsOf(call, call.query('transactionTypeId'))
      .filter(({ posted }) => withPosted || !posted)
      .map(({ transactionHeader }) => transactionHeader)
      .filter((header) => delivered === 'any' || String(header.delivered) === delivered)
      .filter((header) => !partnerId || header.partnerCompanyId === partnerId);
    if (call.query('orderBy') === 'transaction_date') {
      // Newest first. Dates written as YYYY-MM-DD sort correctly as text, and a missing date
      // counts as empty text and so comes last.
      found.sort((a, b) => (b.transactionDate ?? '').localeCompare(a.transactionDate ?? ''));
    }
    // A limit that is missing, zero or no number becomes undefined, and slice then returns the
    // whole list.
    return found.slice(0, Number(call.query('limit')) || undefined);
  });

  service.get('TransactionServiceManager/transaction/detail', (call) => {
    // Takes the posted mark out of the answer; the rest is a new object, so replacing its lines
    // below does not touch the stored order.
    const { posted: _posted, ...order } = storedTransaction(call, call.query('transactionId'));
    const { typeId, partnerCompanyId } = order.transactionHeader;
    // Empty lines are added to purchase orders only, and only on request. All other answers repeat
    // each line's netAmount under the name netTotal.
    if (call.query('includeEmptyLines') !== 'true' || typeId !== TRANSACTION_TYPE.purchaseOrder) {
      const transactionLines = order.transactionLines.map((line) => ({
        ...line,
        netTotal: line.netAmount,
      }));
      return { ...order, transactionLines };
    }
    // Products already on the order are skipped, so that none of them shows up a second time as an
    // empty line.
    const listed = new Set(order.transactionLines.map(({ productId }) => productId));
    const others = linesToOrder(call, supplierOf(call, partnerCompanyId)).filter(
      ({ productId }) => !listed.has(productId),
    );
    return { ...order, transactionLines: [...order.transactionLines, ...others] };
  });

  // Of an order, unless the request names the outlet: then it is for a supplier document.
  service.get('TransactionServiceManager/transaction/order/new', (call) => {
    const transactionDate = dayjs().format('YYYY-MM-DD');
    const partnerId = call.query('partnerCompanyId');
    const outletId = call.query('companyId');
    if (outletId) {
      // The partner may be a supplier or another outlet. This check has to come before the lines
      // are gathered, because linesToDocument does none of its own.
      const header = emptyHeader(partnerOf(call, partnerId, outletId), outletId);
      return {
        transactionHeader: { ...header, typeId: call.query('typeId') || null, transactionDate },
        transactionLines: linesToDocument(call, partnerId, outletId),
        deletedTransactionLines: [],
      };
    }
    const supplier = supplierOf(call, partnerId);
    const header = emptyHeader(supplier, supplier.companyId);
    // For an order the outlet is taken from the supplier, and the due date is proposed from its
    // delivery days.
    return {
      transactionHeader: { ...header, transactionDate, dueDate: nextDelivery(supplier) },
      transactionLines: linesToOrder(call, supplier),
    };
  });
}

/** An order, or another stock movement, of an outlet that the signed-in person may use. */
export function storedTransaction(call: Call, id: string): StoredTransaction {
  // The id is looked up among transactions of every type, so callers that need a certain type have
  // to test it themselves.
  const order = call.world.transactions.find((its) => its.transactionHeader.id === id);
  if (!order) throw new Refusal(404, 'There is no such transaction.');
  // Throws away the result: what matters is that the person may use the transaction's outlet.
  call.outlet(order.transactionHeader.outletId);
  return order;
}

function headersOf(call: Call, typeId: string): TransactionHeader[] {
  return transactionsOf(call, typeId).map(({ transactionHeader }) => transactionHeader);
}

function transactionsOf(call: Call, typeId: string): StoredTransaction[] {
  const outlet = call.outlet(call.query('companyId'));
  return call.world.transactions.filter(
    ({ transactionHeader: its }) => its.outletId === outlet.id && its.typeId === typeId,
  );
}

/** Everything that the supplier has, with what was ordered of it last. */
function linesToOrder(call: Call, supplier: SupplierRecord): TransactionLine[] {
  const last = new Map<string, { lastQtyOrdered: number; lastOrderDate: string | null }>();
  // Sorted from oldest to newest, with undated ones first, so that later entries overwrite earlier
  // ones in the map. The filter has already made a new array, which keeps the sort away from the
  // stored order of transactions.
  const orders = call.world.transactions
    .filter(({ transactionHeader }) => transactionHeader.partnerCompanyId === supplier.id)
    .sort((a, b) => orderDate(a).localeCompare(orderDate(b)));
  for (const order of orders) {
    for (const { productId, quantityOrdered } of order.transactionLines) {
      // With 4 ordered on Monday and 6 on Thursday, the map ends up holding 6 and Thursday's date.
      last.set(productId, { lastQtyOrdered: quantityOrdered, lastOrderDate: orderDate(order) });
    }
  }
  // For a product without an entry, spreading undefined adds nothing, and the empty line keeps its
  // own values.
  return productsSoldBy(call, supplier).map((product) => ({
    ...emptyOrderLine(product, supplier.companyId),
    ...last.get(product.id),
  }));
}

/** Everything that the supplier has; nothing for a transfer. */
function linesToDocument(call: Call, partnerId: string, outletId: string): TransactionLine[] {
  // Searched directly and not through supplierOf, which would throw a 404 for a transfer, where
  // the partner is an outlet.
  const supplier = call.world.suppliers.find(({ id }) => id === partnerId);
  if (!supplier) return [];
  return productsSoldBy(call, supplier).map((product) => documentLine(product, outletId));
}

function orderDate({ transactionHeader }: StoredTransaction): string {
  return transactionHeader.transactionDate ?? '';
}

/** From tomorrow on. */
function nextDelivery({ deliveryDays }: SupplierRecord): string {
  // Starts at one, so today is never proposed, and covers each weekday once. On a Monday, a
  // supplier that delivers on MONDAY and THURSDAY gets a date three days ahead; one that delivers
  // on MONDAY alone gets a date a week ahead.
  const week = [1, 2, 3, 4, 5, 6, 7].map((days) => dayjs().add(days, 'day'));
  const day = week.find((its) => deliveryDays.includes(its.format('dddd').toUpperCase()));
  // Without any matching delivery day, tomorrow is proposed.
  return (day ?? week[0]).format('YYYY-MM-DD');
}
