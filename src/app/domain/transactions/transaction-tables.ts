import {
  flag,
  numeric,
  type RecordOf,
  required,
  type RowOf,
  StoredTable,
  text,
} from '../../core/database/rows';

/** The local copy of an order or supplier document. Its lines name it by its `localId`. */
export const transactionHeaders = new StoredTable('transaction_header', {
  localId: required.text(),
  id: text(), // the server's; none for a new transaction
  altRef: text(),
  dueDate: text(),
  hasDeletedLines: flag(),
  hasDeletedPaymentLines: flag(),
  hasDirtyLines: flag(),
  hasDirtyPaymentLines: flag(),
  hasNewLines: flag(),
  hasNewPaymentLines: flag(),
  netTotal: numeric(),
  ourRef: text(),
  outletId: required.text(),
  partnerCode: text(),
  partnerCompanyId: text(),
  partnerName: text(),
  partnerNetTransactionTotal: numeric(),
  partnerTaxTransactionTotal: numeric(),
  sent: flag(),
  taxTotal: numeric(),
  transactionDate: text(),
  transactionNote: text(),
  transactionStatus: text(),
  typeId: required.text(),
  yourRef: text(),
  originatingTransactionId: text(),
  refundReason: text(), // JSON
  ediHeaderId: text(),
});
export type TransactionHeader = RowOf<typeof transactionHeaders>;
export type TransactionHeaderRecord = Omit<
  RecordOf<typeof transactionHeaders>,
  'localId' | 'refundReason'
> & { refundReason?: unknown };

const lineColumns = {
  id: text(), // the server's; none for a line added on the device
  transactionId: text(),
  quantityOrdered: numeric(),
  quantityReceived: numeric(),
  quantityDelivered: numeric(),
  quantityWrittenOff: numeric(),
  quantityIn: numeric(),
  quantityOut: numeric(),
  delivered: flag(),
  unitCostPrice: numeric(),
  unitSellPrice: numeric(),
  netAmount: numeric(),
  taxAmount: numeric(),
  taxCode: text(),
  productId: text(),
  taxGroupId: text(),
  lineItemCode: text(),
  lineItemDescription: text(),
  lastQtyOrdered: numeric(),
  lastOrderDate: text(),
  parLevel: numeric(),
  reorderLevel: numeric(),
  transactionUnitDescription: text(),
  transactionUnitId: text(),
  stockUnitsPerTransactionUnit: numeric(),
  transactionLineTypeId: text(),
  dirtyLine: flag(),
  newLine: flag(),
  deliveryTemperatureLimitId: text(),
};

const fullLineColumns = {
  ...lineColumns,
  localId: required.text(),
  preferred: flag(),
  haccpTemperatureCheck: text(), // JSON
  canSplit: flag(),
  weighedDelivery: numeric(),
  salesMode: numeric(), // true by the pack, false by the case; held as 1 or as a flag's text
  packSize: numeric(),
  caseSize: numeric(),
  uomString: text(),
  tempCompliant: text(),
  lineDate: text(),
  batchCode: text(),
};
export const lineColumnNames = Object.keys(fullLineColumns) as (keyof typeof fullLineColumns)[];

/** A line of a local copy. */
export const transactionLines = new StoredTable('transaction_line', fullLineColumns);
export type TransactionLine = RowOf<typeof transactionLines>;
export type TransactionLineRecord = Omit<
  RecordOf<typeof transactionLines>,
  'haccpTemperatureCheck'
> & { haccpTemperatureCheck?: unknown };

/** A line of the server's that was removed from the local copy, for the submission to report. */
export const deletedTransactionLines = new StoredTable('transaction_deleted_line', {
  ...lineColumns,
  localId: required.text(),
  transactionId: required.text(),
});
export type DeletedTransactionLine = RowOf<typeof deletedTransactionLines>;

/** The temperature taken of a line at its delivery. */
export const transactionHaccpChecks = new StoredTable('transaction_haccp_check', {
  localId: required.text(),
  company_ID: text(),
  tempLimit_ID: text(),
  correctiveAction_ID: text(),
  transactionID: text(),
  check_Time_Date: numeric(),
  temperature: numeric(),
  food_Record_ID: text(),
  transactionLineId: text(),
  id: text(), // the server's; empty for a check taken on the device
});
export type TransactionHaccpCheck = RowOf<typeof transactionHaccpChecks>;
export type TransactionHaccpCheckRecord = Omit<RecordOf<typeof transactionHaccpChecks>, 'localId'>;
