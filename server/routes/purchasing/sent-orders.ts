/*
 * Builds an order out of what a device sends, passes a stored order on to its supplier, and books
 * what a selling outlet dispatches. Saving assembles a complete new order, reckons it and only
 * then puts it into the store, whereas sending and dispatching change the stored order in place.
 * Sending to a supplier that has an outlet id also adds a sales order, the type that dispatching
 * accepts. Input that cannot be used throws a Refusal; an order in the wrong state gets an
 * ordinary answer with the reason in its body.
 */
import type { TransactionLine } from '../../../src/common/transactions/transaction-records';
import { emptyOrderLine, rounded } from '../../sample/purchasing/order-lines';
import {
  emptyHeader,
  ORDER_STATUS,
  reckonOrder,
  SALES_ORDER,
  salesOrderOf,
  type StoredTransaction,
} from '../../sample/purchasing/orders';
import type { SupplierRecord } from '../../sample/purchasing/suppliers';
import { Refusal, type Call } from '../../service';
import { mayDo } from '../permissions';
import { supplierOf } from './suppliers';
import {
  accepted,
  amount,
  keep,
  refused,
  savedHeader,
  savedLines,
  sentTransaction,
  transactionToChange,
  withOwnIds,
} from './transaction-saving';

/** Worth more than this, an order waits for somebody who may approve it. */
const FREE_TO_SPEND = 500;

/** Stores an order, new or changed, and books what has been received of it. */
export function saveOrder(call: Call, before: StoredTransaction | undefined) {
  const sent = sentTransaction(call);
  const { partnerCompanyId, outletId } = sent.transactionHeader;
  const supplier = supplierOf(call, partnerCompanyId);
  if (supplier.companyId !== outletId) {
    throw new Refusal(400, 'This supplier does not deliver to the outlet.');
  }
  // A new order needs its id before its lines are built, because each saved line is given that id
  // as its transactionId.
  const known =
    before?.transactionHeader ?? withOwnIds(call, emptyHeader(supplier, outletId), 'PO');
  const order: StoredTransaction = {
    transactionHeader: savedHeader(known, sent.transactionHeader),
    transactionLines: savedLines(call, before, sent, (line, its) => ({
      ...savedLine(call, supplier, line, its),
      transactionId: known.id,
    })),
  };
  reckonOrder(order);
  return keep(call, before, order);
}

function savedLine(
  call: Call,
  supplier: SupplierRecord,
  sent: TransactionLine,
  before: TransactionLine | undefined,
): TransactionLine {
  // An unknown product yields undefined here, so the one comparison below turns away both missing
  // products and those of another corporate.
  const product = call.world.stock.products.get(sent.productId);
  if (product?.corporateId !== supplier.corporateId) {
    throw new Refusal(400, 'A line names no product.');
  }
  const line = before ?? emptyOrderLine(product, supplier.companyId);
  // What has been received is added to what was delivered before: 3 delivered and 2 received give
  // 5. Clearing quantityReceived keeps a later save of the same line from adding those 2 again.
  // The units per transaction unit and the batch code fall back to the line's own values when sent
  // empty or zero, but a price or quantity left out becomes 0.
  return {
    ...line,
    salesMode: Boolean(sent.salesMode),
    transactionUnitDescription: sent.transactionUnitDescription ?? line.transactionUnitDescription,
    stockUnitsPerTransactionUnit:
      amount(sent, 'stockUnitsPerTransactionUnit') || line.stockUnitsPerTransactionUnit,
    unitCostPrice: amount(sent, 'unitCostPrice'),
    quantityOrdered: amount(sent, 'quantityOrdered'),
    quantityWrittenOff: amount(sent, 'quantityWrittenOff'),
    quantityDelivered: rounded(line.quantityDelivered + amount(sent, 'quantityReceived'), 4),
    quantityReceived: null,
    haccpTemperatureCheck: sent.haccpTemperatureCheck ?? line.haccpTemperatureCheck,
    batchCode: sent.batchCode || line.batchCode,
    lineDate: sent.lineDate || line.lineDate,
  };
}

export function sendOrder(call: Call, order: StoredTransaction) {
  const { transactionHeader: header } = order;
  const supplier = supplierOf(call, header.partnerCompanyId);
  // A sent order may pass through here a second time only while it waits for approval; that second
  // call is the approval.
  if (header.sent && header.status !== ORDER_STATUS.requiresApproval) {
    return refused('This order has been sent before.');
  }
  if (!supplier.reachable) return refused(`${supplier.name} takes orders by telephone only.`);
  const mayApprove = mayDo(call.person, 'CAN_SEND_REQUIRED_APPROVAL_ORDERS');
  if (header.sent && !mayApprove) return refused('Somebody else has to approve this order.');
  // Exactly 500 may still go without approval, 500.01 may not. A person who may approve never has
  // to wait, whatever the total.
  const waits = !mayApprove && (header.netTotal ?? 0) > FREE_TO_SPEND;
  header.sent = true;
  header.status = waits ? ORDER_STATUS.requiresApproval : ORDER_STATUS.normal;
  header.transactionStatus = waits ? 'AWAITING APPROVAL' : 'NONE';
  // Runs once for an order: either at the first sending or at the approval, since the check at the
  // top then refuses any further call.
  if (!waits && supplier.outletId) {
    const buyer = call.world.outlet(header.outletId)!;
    const id = call.world.newId();
    call.world.transactions.push(salesOrderOf(order, supplier.outletId, buyer, id));
  }
  return accepted(order);
}

/** What an outlet that cooks for others sends them. */
export function dispatch(call: Call) {
  const { transactionHeader: sent, transactionLines } = sentTransaction(call);
  const order = transactionToChange(call, sent.id ?? '');
  const { transactionHeader: header } = order;
  if (header.typeId !== SALES_ORDER) throw new Refusal(400, 'This is no sales order.');
  if (header.delivered) return refused('This order has been dispatched before.');
  // The new list replaces the old one only after every quantity has been read, so a refused
  // quantity leaves the stored order unchanged. Lines that the device did not send stay as they
  // are.
  order.transactionLines = order.transactionLines.map((line) => {
    const its = transactionLines.find(({ id }) => id === line.id);
    if (!its) return line;
    return {
      ...line,
      quantityOut: amount(its, 'quantityOut'),
      quantityWrittenOff: amount(its, 'quantityWrittenOff'),
      delivered: true,
    };
  });
  header.dueDate = sent.dueDate || header.dueDate;
  header.delivered = true;
  return accepted(order);
}
