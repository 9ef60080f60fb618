import type {
  TransactionHeader,
  TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import { fromJson, isTrue, numberIn } from '../../../../core/database/rows';
import { taxTotalIn } from '../../../../domain/transactions/transaction-records';
import type {
  TransactionHeader as HeaderRow,
  TransactionLine as LineRow,
} from '../../../../domain/transactions/transaction-tables';

export const PARTNER_TOTALS = [
  { label: 'Partner Net', field: 'partnerNetTransactionTotal' },
  { label: 'Partner Tax', field: 'partnerTaxTransactionTotal' },
] as const;

/** The order's header, from the service or from its copy on the device. */
export interface OrderHeader extends TransactionHeader {
  /** Names the copy on the device; none while the order is only looked at. */
  localId?: string;
}

export interface OrderLine extends TransactionLine {
  /** Names the line in every list, and its row in the copy. */
  localId: string;
  /** The temperature taken at this delivery; empty when none was. */
  tempCompliant?: string | null;
}

/** What can be changed of a line: all that its row holds. */
export type LineChanges = Partial<Pick<OrderLine, keyof LineRow>>;

/** A header as the editor works on it, from its row in the copy. */
export function orderHeader(row: HeaderRow): OrderHeader {
  const { id, ...header } = row;
  return {
    ...header,
    ...(id && { id }),
    altRef: row.altRef || null,
    ediHeaderId: row.ediHeaderId || null,
    partnerCompanyId: row.partnerCompanyId ?? '',
    partnerName: row.partnerName ?? '',
    dueDate: row.dueDate || null,
    sent: isTrue(row.sent),
    hasNewLines: isTrue(row.hasNewLines),
    hasDirtyLines: isTrue(row.hasDirtyLines),
    hasDeletedLines: isTrue(row.hasDeletedLines),
    hasNewPaymentLines: isTrue(row.hasNewPaymentLines),
    hasDirtyPaymentLines: isTrue(row.hasDirtyPaymentLines),
    hasDeletedPaymentLines: isTrue(row.hasDeletedPaymentLines),
    netTotal: numberIn(row.netTotal),
    taxTotal: taxTotalIn(row),
  };
}

/** A line as the editor works on it, from the service or from its row in the copy. */
export function orderLine(line: TransactionLine | Partial<LineRow>): OrderLine {
  const caseSize = numberIn(line.caseSize);
  const check = line.haccpTemperatureCheck || null;
  return {
    ...(line as TransactionLine),
    id: line.id || null,
    localId: String(line['localId'] || line.id),
    quantityOrdered: numberIn(line.quantityOrdered) ?? 0,
    quantityReceived: numberIn(line.quantityReceived),
    quantityDelivered: numberIn(line.quantityDelivered) ?? 0,
    quantityWrittenOff: numberIn(line.quantityWrittenOff) ?? 0,
    quantityIn: numberIn(line.quantityIn),
    quantityOut: numberIn(line.quantityOut),
    unitCostPrice: numberIn(line.unitCostPrice) ?? 0,
    unitSellPrice: numberIn(line.unitSellPrice),
    netAmount: numberIn(line.netAmount) ?? 0,
    taxAmount: numberIn(line.taxAmount),
    lastQtyOrdered: numberIn(line.lastQtyOrdered),
    parLevel: numberIn(line.parLevel),
    reorderLevel: numberIn(line.reorderLevel),
    stockUnitsPerTransactionUnit: numberIn(line.stockUnitsPerTransactionUnit) ?? 0,
    caseSize,
    packSize: numberIn(line.packSize),
    canSplit: isTrue(line.canSplit) && (caseSize ?? 0) > 1,
    salesMode: isTrue(line.salesMode),
    delivered: isTrue(line.delivered),
    preferred: isTrue(line.preferred),
    weighedDelivery: isTrue(line.weighedDelivery),
    newLine: isTrue(line.newLine),
    dirtyLine: isTrue(line.dirtyLine),
    deliveryTemperatureLimitId: line.deliveryTemperatureLimitId || null,
    haccpTemperatureCheck: (typeof check === 'string' ? fromJson(check) : check) ?? null,
  };
}
