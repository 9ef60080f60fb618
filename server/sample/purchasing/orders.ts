/*
 * Builds the sample purchase orders, and for a sent order to a supplier that is itself an outlet
 * also the sales order which that outlet sees. Each row of the samples becomes a header and lines,
 * which reckonOrder completes with amounts, totals and delivered flags. Only then may salesOrderOf
 * copy the order, because it takes the amounts over as they are. The header, reckoning and copying
 * functions are exported and work on other transactions too.
 */
import type { Dayjs } from 'dayjs';
import {
  type Transaction,
  type TransactionHeader,
  type TransactionLine,
  TRANSACTION_TYPE,
} from '../../../src/common/transactions/transaction-records';
import { HARBOUR, PRAIRIE, type OutletRecord } from '../corporates';
import { emptyOrderLine, productsOfSupplier, reckonedLine, rounded } from './order-lines';
import type { Stock } from '../stock';
import type { SupplierRecord } from './suppliers';

/** A stored one always has its ids. */
export interface StoredTransaction extends Transaction {
  transactionHeader: TransactionHeader & { id: string };
  /** Booked for good. Only a transfer's header tells it, as `delivered`. */
  posted?: boolean;
}

/** What another outlet orders, as the outlet sees it that cooks it. */
export const SALES_ORDER = '17';
/** The header's `status`. */
export const ORDER_STATUS = { normal: 1, requiresApproval: 2 };

/**
 * Decides the sent flag, the statuses, the supplier's reference and the delivered quantities. An
 * order awaiting approval counts as sent, and the reference is given to each state whose name ends
 * in "delivered".
 */
type State = 'unsent' | 'sent' | 'awaiting approval' | 'half delivered' | 'delivered';
/** Days are counted from today. */
type OrderSample = [
  outletId: string,
  supplier: string,
  state: State,
  ordered: number,
  due: number | null,
  note?: string,
];

/**
 * A row's place gives the order its id, so a row put in between renumbers those after it. Outlet
 * and supplier have to be a pair that exists among the supplier records: the bakery, for one, has
 * no Central Kitchen, being that kitchen itself.
 */
const samples: OrderSample[] = [
  [HARBOUR.quayside, 'Dockside Wholesale', 'delivered', -16, -13],
  [HARBOUR.quayside, 'Northgate Fish Market', 'delivered', -8, -7],
  [HARBOUR.quayside, 'Central Kitchen', 'delivered', -6, -4],
  [
    HARBOUR.quayside,
    'Mill Lane Dairy',
    'half delivered',
    -3,
    -1,
    'The rest comes with the next van.',
  ],
  [HARBOUR.quayside, 'Northgate Fish Market', 'sent', -1, 0, 'Before 8 am, please.'],
  [HARBOUR.quayside, 'Coldstream Foods', 'sent', -2, 0],
  [HARBOUR.quayside, 'Central Kitchen', 'sent', -1, 1],
  [HARBOUR.quayside, 'Hartley & Sons Butchers', 'awaiting approval', -1, 2],
  [HARBOUR.quayside, 'Orchard Road Greengrocers', 'unsent', 0, 1],
  [HARBOUR.quayside, 'Brightwater Supplies', 'unsent', 0, 4],
  [HARBOUR.quayside, 'Breakwater Drinks', 'unsent', -5, -2],
  [HARBOUR.quayside, 'Lantern Street Roasters', 'unsent', 0, null],
  [HARBOUR.lighthouse, 'Lantern Street Roasters', 'delivered', -9, -6],
  [HARBOUR.lighthouse, 'Mill Lane Dairy', 'sent', -1, 0],
  [HARBOUR.lighthouse, 'Central Kitchen', 'sent', -1, 1, 'No nuts.'],
  [HARBOUR.lighthouse, 'Lantern Street Roasters', 'unsent', 0, 3],
  [HARBOUR.bakery, 'Dockside Wholesale', 'sent', -2, 0],
  [HARBOUR.bakery, 'Orchard Road Greengrocers', 'unsent', 0, 1],
  [PRAIRIE.downtown, 'Breakwater Drinks', 'delivered', -10, -8],
  [PRAIRIE.downtown, 'Mill Lane Dairy', 'half delivered', -3, -1],
  [PRAIRIE.downtown, 'Hartley & Sons Butchers', 'sent', -1, 0],
  [PRAIRIE.downtown, 'Coldstream Foods', 'awaiting approval', -1, 2],
  [PRAIRIE.downtown, 'Dockside Wholesale', 'unsent', 0, 3],
  [PRAIRIE.lakeview, 'Mill Lane Dairy', 'unsent', 0, 1],
];

export function sampleOrders(
  stock: Stock,
  suppliers: SupplierRecord[],
  outlets: OutletRecord[],
  now: Dayjs,
): StoredTransaction[] {
  return samples.flatMap(([outletId, name, state, ordered, due, note], index) => {
    // A supplier has one record per outlet, so both the outlet and the name must match. Without a
    // match, emptyHeader would throw on reading the partner.
    const supplier = suppliers.find((its) => its.companyId === outletId && its.name === name)!;
    // Sales orders count from 82001 with the same index, so the third row gives 81003 and 82003.
    // The two ranges stay apart up to a thousand rows.
    const id = String(81001 + index);
    // Negative days lie in the past. Dayjs objects are immutable, so adding to `now` leaves it as
    // it was for the next row.
    const day = (days: number) => now.add(days, 'day').format('YYYY-MM-DD');
    const order: StoredTransaction = {
      transactionHeader: {
        ...emptyHeader(supplier, outletId),
        id,
        transactionDate: day(ordered),
        dueDate: due === null ? null : day(due),
        sent: state !== 'unsent',
        status: state === 'awaiting approval' ? ORDER_STATUS.requiresApproval : ORDER_STATUS.normal,
        transactionStatus: state === 'awaiting approval' ? 'AWAITING APPROVAL' : 'NONE',
        transactionNote: note ?? null,
        ourRef: `PO${id}`,
        yourRef: state.endsWith('delivered') ? `${supplier.code}-${id}` : null,
        originatingTransactionId: id,
      },
      transactionLines: sampleLines(stock, supplier, id, state),
    };
    // Has to come before salesOrderOf, which copies line amounts and totals. Until here they are
    // all 0.
    reckonOrder(order);
    if (!order.transactionHeader.sent || !supplier.outletId) return order;
    const buyer = outlets.find((outlet) => outlet.id === outletId)!;
    const salesOrder = salesOrderOf(order, supplier.outletId, buyer, String(82001 + index));
    // The seller's copy starts undelivered, so a finished order has to be marked by hand, with
    // what went out in quantityOut. Running reckonOrder over it would clear the flags again,
    // because its quantityDelivered stays 0. The lines are copies, so the buyer's order is not
    // touched.
    if (state === 'delivered') {
      salesOrder.transactionHeader.delivered = true;
      for (const line of salesOrder.transactionLines) {
        Object.assign(line, { delivered: true, quantityOut: line.quantityOrdered });
      }
    }
    return [order, salesOrder];
  });
}

/** Some of what the supplier has, the first of it always. */
function sampleLines(
  stock: Stock,
  supplier: SupplierRecord,
  orderId: string,
  state: State,
): TransactionLine[] {
  const products = productsOfSupplier(stock, supplier);
  // Takes at most 12 lines, spread over the supplier's range: 40 products give a step of 4 and 10
  // lines. With few products it is every second one, so 5 give 3 lines. No products give an order
  // without lines.
  const step = Math.max(2, Math.ceil(products.length / 12));
  return products
    .filter((_, index) => index % step === 0)
    .map((product, index) => {
      // Counts the chosen lines, not the products. The quantities run 1, 6, 4, 2, 7, 5, 3 and then
      // repeat.
      const quantityOrdered = 1 + ((index * 5) % 7);
      // Mixes full, missing and partial lines. Odd places get nothing, places 0, 4, 8 the full
      // quantity, and places 2, 6, 10 half of it, rounded up: of 1, 6, 4, 2, 7 ordered, 1, 0, 2,
      // 0, 7 arrive.
      const half = index % 2 ? 0 : Math.ceil(quantityOrdered / (1 + (index % 4) / 2));
      const quantityDelivered =
        state === 'delivered' ? quantityOrdered : state === 'half delivered' ? half : 0;
      // The id is the order's followed by a four-digit place from 1, as in 810010001. Amounts are
      // still 0 here and come from reckonOrder.
      return {
        ...emptyOrderLine(product, supplier.companyId),
        id: orderId + String(index + 1).padStart(4, '0'),
        transactionId: orderId,
        quantityOrdered,
        quantityDelivered,
      };
    });
}

/** The partner is a supplier, or another outlet. */
export function emptyHeader(
  partner: Pick<SupplierRecord, 'id' | 'name' | 'code'>,
  outletId: string,
): TransactionHeader {
  // A purchase order unless the caller overrides the type, as sampleDocuments does. There is no id
  // yet, so a header that is to be stored needs one added.
  return {
    typeId: TRANSACTION_TYPE.purchaseOrder,
    outletId,
    partnerCompanyId: partner.id,
    partnerName: partner.name,
    partnerCode: partner.code,
    transactionDate: null,
    dueDate: null,
    sent: false,
    status: ORDER_STATUS.normal,
    transactionStatus: 'NONE',
    delivered: false,
    transactionNote: null,
    ourRef: null,
    yourRef: null,
    altRef: null,
    netTotal: 0,
    taxTotal: 0,
    partnerNetTransactionTotal: null,
    partnerTaxTransactionTotal: null,
    originatingTransactionId: null,
    hasNewLines: false,
    hasDirtyLines: false,
    hasDeletedLines: false,
    hasNewPaymentLines: false,
    hasDirtyPaymentLines: false,
    hasDeletedPaymentLines: false,
    refundReason: null,
    ediHeaderId: null,
  };
}

/** Brings amounts, totals and what is delivered up to date. */
export function reckonOrder(order: Transaction): void {
  // reckonedLine returns copies, so the array is replaced. A line object taken from the order
  // before this call is no longer part of it.
  order.transactionLines = order.transactionLines.map(reckonedLine);
  const lines = order.transactionLines;
  // Adds up amounts already rounded per line, so that the total agrees with the lines shown. The
  // second rounding removes float drift from the sum, and a missing amount counts as 0.
  const total = (field: 'netAmount' | 'taxAmount') =>
    rounded(
      lines.reduce((sum, line) => sum + (line[field] ?? 0), 0),
      2,
    );
  order.transactionHeader.netTotal = total('netAmount');
  order.transactionHeader.taxTotal = total('taxAmount');
  // `every` is true for an empty list, hence the check on the length. A line with nothing ordered
  // also keeps the whole order open.
  order.transactionHeader.delivered = lines.length > 0 && lines.every(({ delivered }) => delivered);
}

/** What `buyer` orders of an outlet is that outlet's to dispatch. */
export function salesOrderOf(
  order: StoredTransaction,
  sellerId: string,
  buyer: OutletRecord,
  id: string,
): StoredTransaction {
  const { transactionHeader: header, transactionLines: lines } = order;
  // Dates, note, totals and originatingTransactionId come over from the buyer's order, and the
  // last of these ties the two together. The references swap sides: what is ourRef to the buyer,
  // such as PO81003, is yourRef to the seller.
  return {
    transactionHeader: {
      ...header,
      id,
      typeId: SALES_ORDER,
      outletId: sellerId,
      partnerCompanyId: buyer.id,
      partnerName: buyer.name,
      partnerCode: buyer.code,
      ourRef: `SO${id}`,
      yourRef: header.ourRef,
      delivered: false,
    },
    transactionLines: lines.map((line, index) => ({
      ...line,
      id: id + String(index + 1).padStart(4, '0'),
      transactionId: id,
      quantityDelivered: 0,
      delivered: false,
    })),
  };
}
