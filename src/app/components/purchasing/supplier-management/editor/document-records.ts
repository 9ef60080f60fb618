import type {
  DeliveryTemperatureCheck,
  Transaction,
  TransactionHeader,
  TransactionLine,
} from '../../../../../common/transactions/transaction-records';
import { fromJson, isTrue, numberIn } from '../../../../core/database/rows';
import { taxTotalIn } from '../../../../domain/transactions/transaction-records';
import type {
  DeletedTransactionLine,
  TransactionHeader as HeaderRow,
  TransactionLine as LineRow,
} from '../../../../domain/transactions/transaction-tables';

export interface RefundReason {
  id: string;
  reason: string;
}

export const NO_REASON: RefundReason = { id: 'none', reason: 'None' };

type KnownFields<T> = { [Name in keyof T as string extends Name ? never : Name]: T[Name] };

/** The document's header, as its draft holds it. */
export interface DocumentHeader extends Omit<
  KnownFields<TransactionHeader>,
  'partnerNetTransactionTotal' | 'partnerTaxTransactionTotal'
> {
  /** Names the draft. */
  localId: string;
  /** The totals of the partner's own document as they were typed: not always numbers. */
  partnerNetTransactionTotal: string;
  partnerTaxTransactionTotal: string;
  refundReason: RefundReason;
  hasNewPaymentLines?: boolean;
  hasDirtyPaymentLines?: boolean;
  hasDeletedPaymentLines?: boolean;
  /** Of a document that came from the partner's system: its taxes are fixed. */
  ediHeaderId?: string | null;
}

export interface DocumentLine extends TransactionLine {
  /** Names the line in the list, and its row in the draft. */
  localId: string;
  /**
   * "true" or "false" by the temperature taken, "open" while its limits could not be had, "undefined" when none was
   * taken; nothing while it was never asked for.
   */
  tempCompliant?: string | null;
  haccpTemperatureCheck?: DeliveryTemperatureCheck | null;
}

const TAX_LINE = '9';

export function isTaxLine({
  transactionLineTypeId,
}: Pick<TransactionLine, 'transactionLineTypeId'>) {
  return transactionLineTypeId === TAX_LINE;
}

const LINE_FLAGS = ['newLine', 'dirtyLine', 'preferred', 'canSplit'] as const;

/** The service sends them as true and false or as 1 and 0, and gets them back as they came. */
const LINE_MARKS = ['delivered', 'salesMode', 'weighedDelivery'] as const;

const LINE_AMOUNTS = [
  'quantityOrdered',
  'quantityReceived',
  'quantityDelivered',
  'quantityWrittenOff',
  'quantityIn',
  'quantityOut',
  'unitCostPrice',
  'unitSellPrice',
  'netAmount',
  'taxAmount',
  'lastQtyOrdered',
  'parLevel',
  'reorderLevel',
  'stockUnitsPerTransactionUnit',
  'caseSize',
  'packSize',
] as const;

/** A header as the editor works on it, from its row in the draft. */
export function documentHeader(row: HeaderRow): DocumentHeader {
  return {
    ...row,
    id: row.id || null,
    taxTotal: taxTotalIn(row),
    // The table holds what is missing of these as empty text.
    altRef: row.altRef || null,
    ediHeaderId: row.ediHeaderId || null,
    partnerCompanyId: row.partnerCompanyId ?? '',
    partnerName: row.partnerName ?? '',
    transactionDate: row.transactionDate || null,
    dueDate: row.dueDate || null,
    sent: isTrue(row.sent),
    hasNewLines: isTrue(row.hasNewLines),
    hasDirtyLines: isTrue(row.hasDirtyLines),
    hasDeletedLines: isTrue(row.hasDeletedLines),
    hasNewPaymentLines: isTrue(row.hasNewPaymentLines),
    hasDirtyPaymentLines: isTrue(row.hasDirtyPaymentLines),
    hasDeletedPaymentLines: isTrue(row.hasDeletedPaymentLines),
    netTotal: numberIn(row.netTotal),
    partnerNetTransactionTotal: String(row.partnerNetTransactionTotal ?? ''),
    partnerTaxTransactionTotal: String(row.partnerTaxTransactionTotal ?? ''),
    refundReason: fromJson<RefundReason>(row.refundReason) ?? NO_REASON,
  };
}

/** A line as the editor works on it, from its row in the draft. What it lacks stays missing. */
export function documentLine(row: LineRow | DeletedTransactionLine): DocumentLine {
  return {
    ...(row as unknown as DocumentLine),
    id: row.id || null,
    ...converted(row, LINE_FLAGS, isTrue),
    ...converted(row, LINE_MARKS, markAsReceived),
    ...converted(row, LINE_AMOUNTS, numberIn),
  };
}

function markAsReceived(held: string | number): boolean | number | null {
  return ['true', 'false'].includes(String(held)) ? isTrue(held) : numberIn(held);
}

/** A document as it is to be stored when it comes from the service. */
export function receivedDocument(document: Transaction): Transaction {
  const { transactionHeader: header, transactionLines, deletedTransactionLines } = document;
  return {
    transactionHeader: { ...header, refundReason: header['refundReason'] || NO_REASON },
    transactionLines: transactionLines ?? [],
    deletedTransactionLines: deletedTransactionLines ?? [],
  };
}

/** The named values that the row has. */
function converted<Held>(
  row: object,
  names: readonly string[],
  convert: (held: Held) => unknown,
): Record<string, unknown> {
  const held = Object.entries(row).filter(
    ([name, value]) => value !== null && names.includes(name),
  );
  return Object.fromEntries(held.map(([name, value]) => [name, convert(value as Held)]));
}
