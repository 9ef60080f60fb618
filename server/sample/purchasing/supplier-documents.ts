/*
 * Builds the sample invoices, deliveries, credit notes, returns and transfers, and holds the rules
 * for reckoning and posting them. The type of a document decides through bookedQuantity whether
 * its lines count in quantityIn or quantityOut, and reckonDocument reads the same column to get
 * the totals. Tax stands on a line of its own next to the goods. A document is therefore filled,
 * reckoned and, if approved, posted, in that order.
 */
import type { Dayjs } from 'dayjs';
import {
  type Transaction,
  type TransactionHeader,
  type TransactionLine,
  TRANSACTION_TYPE,
} from '../../../src/common/transactions/transaction-records';
import { HARBOUR, PRAIRIE, type OutletRecord } from '../corporates';
import { emptyOrderLine, productsOfSupplier, rounded } from './order-lines';
import { emptyHeader, type StoredTransaction } from './orders';
import type { ProductRecord, Stock } from '../stock';
import type { SupplierRecord } from './suppliers';

/**
 * `return` is a reserved word and can't become a constant of that name, so that type is written
 * out as TRANSACTION_TYPE.return.
 */
const { invoice, delivery, creditNote, transferIn, transferOut } = TRANSACTION_TYPE;
/**
 * Goods lines have type '1' from emptyOrderLine. This type alone tells a tax line from them.
 */
const TAX_LINE = '9';
/**
 * Stands in a sample's last place instead of header fields, and has the document posted once it is
 * reckoned.
 */
const APPROVED = 'approved';

/** Each kind of document books goods in or out. */
export const bookedQuantity: Record<string, 'quantityIn' | 'quantityOut' | undefined> = {
  [invoice]: 'quantityIn',
  [delivery]: 'quantityIn',
  [transferIn]: 'quantityIn',
  [creditNote]: 'quantityOut',
  [TRANSACTION_TYPE.return]: 'quantityOut',
  [transferOut]: 'quantityOut',
  [TRANSACTION_TYPE.wasteAdjustment]: 'quantityOut',
};

/** Days are counted from today. The partner is a supplier's name, or an outlet's id. */
type DocumentSample = [
  outletId: string,
  typeId: string,
  partner: string,
  day: number,
  due: number | null,
  more?: Partial<TransactionHeader> | typeof APPROVED,
];

const { quayside, lighthouse, bakery } = HARBOUR;
const { downtown, lakeview } = PRAIRIE;
const overdue = { transactionStatus: 'OVERDUE' };
const fromEdi = { transactionStatus: 'DUE', ediHeaderId: '55012' };
const damaged = { refundReason: { id: '5602', reason: 'Damaged' } };

/**
 * As with the orders, a row's place gives the id, from 83001 on, and also shifts the quantities.
 * Transfers name an outlet's id as the partner and have no due day.
 */
const samples: DocumentSample[] = [
  [quayside, delivery, 'Northgate Fish Market', 0, 0],
  [quayside, delivery, 'Coldstream Foods', -1, 0],
  [quayside, delivery, 'Mill Lane Dairy', -4, -3, APPROVED],
  [quayside, invoice, 'Hartley & Sons Butchers', -35, -5, overdue],
  [quayside, invoice, 'Breakwater Drinks', -28, 0, fromEdi],
  [quayside, invoice, 'Old Custom House Wines', -3, 27],
  [quayside, TRANSACTION_TYPE.return, 'Mill Lane Dairy', -1, 6, damaged],
  [quayside, creditNote, 'Northgate Fish Market', -2, 12],
  [quayside, creditNote, 'Breakwater Drinks', -9, 5, { sent: true }],
  [quayside, transferIn, lighthouse, -1, null],
  [quayside, transferOut, lighthouse, 0, null],
  [quayside, transferOut, bakery, -6, null, APPROVED],
  [quayside, transferIn, bakery, -8, null, APPROVED],
  [lighthouse, delivery, 'Mill Lane Dairy', 0, 0],
  [lighthouse, delivery, 'Coldstream Foods', 0, 1],
  [lighthouse, transferIn, quayside, 0, null],
  [downtown, delivery, 'Hartley & Sons Butchers', 0, 0],
  [downtown, invoice, 'Mill Lane Dairy', -33, -3, overdue],
  [downtown, creditNote, 'Dockside Wholesale', -2, 9],
  [downtown, transferOut, lakeview, -1, null],
];

export function sampleDocuments(
  stock: Stock,
  suppliers: SupplierRecord[],
  outlets: OutletRecord[],
  now: Dayjs,
): StoredTransaction[] {
  const dayText = (days: number) => now.add(days, 'day').format('YYYY-MM-DD');
  return samples.map(([outletId, typeId, partner, day, due, more], index) => {
    // Stays undefined for a transfer, whose partner is an outlet. That decides further down where
    // the partner and the products come from, and leaves yourRef empty.
    const supplier = suppliers.find((its) => its.companyId === outletId && its.name === partner);
    const id = String(83001 + index);
    // The order of the spreads matters: the sample's extras go over the empty header, and id, type
    // and dates over both. APPROVED has to be kept out, since spreading a string would add its
    // letters as fields, while spreading false or undefined adds nothing. Quantities run from 1 to
    // 5 and land in the column of the document's type: the first row gets 1, 4, 2, 5, 3, 1, 4.
    const document: StoredTransaction = {
      transactionHeader: {
        ...emptyHeader(supplier ?? outlets.find((its) => its.id === partner)!, outletId),
        ...(more !== APPROVED && more),
        id,
        typeId,
        transactionDate: dayText(day),
        dueDate: due === null ? null : dayText(due),
        ourRef: `D${id}`,
        yourRef: supplier && day < 0 ? `${supplier.code}-${id}` : null,
        originatingTransactionId: id,
      },
      transactionLines: sampleProducts(stock, supplier, outletId).map((product, place) => ({
        ...documentLine(product, outletId),
        id: id + String(place + 1).padStart(4, '0'),
        transactionId: id,
        [bookedQuantity[typeId]!]: 1 + ((index + place * 3) % 5),
      })),
    };
    // The tax is proposed from the net total, which is 0 until the document is reckoned, so that
    // happens once before the tax line exists and once more below to take it into taxTotal. The id
    // ending in 9999 keeps clear of the goods lines, which count from 0001.
    if (supplier?.name === 'Breakwater Drinks') {
      reckonDocument(document);
      const tax = taxLine(proposedTax(document.transactionHeader.netTotal));
      document.transactionLines.push({ ...tax, id: `${id}9999`, transactionId: id });
    }
    reckonDocument(document);
    if (more === APPROVED) post(document);
    return document;
  });
}

/** Books a document for good. */
export function post(document: StoredTransaction): void {
  const { transactionHeader: header } = document;
  document.posted = true;
  // Set for the two kinds of transfer and cleared for any other document, where only `posted`
  // tells that it is booked.
  header.delivered = [transferIn, transferOut].some((typeId) => typeId === header.typeId);
}

/** A few of what the supplier has, or of what stands in the outlet. */
function sampleProducts(
  stock: Stock,
  supplier: SupplierRecord | undefined,
  outletId: string,
): ProductRecord[] {
  if (supplier) return productsOfSupplier(stock, supplier).slice(0, 7);
  // Transfers take the outlet's placements 21 to 23. An outlet with 20 or fewer would get a
  // document without lines.
  const placed = stock.placements.filter(({ companyId }) => companyId === outletId);
  return placed.slice(20, 23).map(({ productId }) => stock.products.get(productId)!);
}

/** Of which nothing is booked yet. */
export function documentLine(product: ProductRecord, outletId: string): TransactionLine {
  const line = emptyOrderLine(product, outletId);
  const size = [line.caseSize, line.packSize, line.uomString];
  // Sizes of 1 stay in this text, unlike on an order line: a single item reads "1x1x" and its
  // unit. Both quantities start at 0 instead of null, and the type of the document decides which
  // one is filled.
  return { ...line, transactionUnitDescription: size.join('x'), quantityIn: 0, quantityOut: 0 };
}

export function taxLine(taxAmount: number): TransactionLine {
  // Only the type, the text and the amount mean anything here; the goods fields are blank or 0.
  // The caller adds the ids when the line is stored.
  return {
    id: null,
    transactionId: null,
    transactionLineTypeId: TAX_LINE,
    productId: '',
    lineItemCode: '',
    lineItemDescription: 'Tax',
    transactionUnitId: '',
    transactionUnitDescription: '',
    stockUnitsPerTransactionUnit: 0,
    caseSize: null,
    packSize: null,
    uomString: null,
    canSplit: false,
    salesMode: false,
    unitCostPrice: 0,
    netAmount: 0,
    taxAmount,
    quantityOrdered: 0,
    quantityReceived: null,
    quantityDelivered: 0,
    quantityWrittenOff: 0,
    quantityIn: null,
    quantityOut: null,
    delivered: false,
    haccpTemperatureCheck: null,
  };
}

export function proposedTax(net: number | null): number {
  // A flat fifth of the net, whatever the tax codes of the lines: 12.34 gives 2.468, rounded to
  // 2.47. No net yet counts as 0.
  return rounded((net ?? 0) * 0.2, 2);
}

export function isTaxLine({ transactionLineTypeId }: TransactionLine): boolean {
  return transactionLineTypeId === TAX_LINE;
}

/** Brings amounts and totals up to date; the tax is what people made of it. */
export function reckonDocument({ transactionHeader: header, transactionLines }: Transaction): void {
  // The header's type has to be one that bookedQuantity knows, or each goods line comes to 0.
  const booked = bookedQuantity[header.typeId]!;
  // Starting from 0 makes it harmless to reckon a document twice. Unlike reckonOrder, this changes
  // the lines in place.
  header.netTotal = 0;
  header.taxTotal = 0;
  for (const line of transactionLines) {
    // Tax counts only from tax lines and is never worked out anew, so an amount that somebody
    // typed in survives. A taxAmount on a goods line is ignored.
    if (isTaxLine(line)) header.taxTotal += line.taxAmount ?? 0;
    else {
      line.netAmount = rounded(line.unitCostPrice * (line[booked] ?? 0), 2);
      header.netTotal += line.netAmount;
    }
  }
  header.netTotal = rounded(header.netTotal, 2);
  header.taxTotal = rounded(header.taxTotal, 2);
}
