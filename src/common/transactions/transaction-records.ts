/** The service's records of orders, deliveries and other stock movements. Fields that the app does not know go back as they came. */

/** What a movement is: the header's `typeId`. */
export const TRANSACTION_TYPE = {
  invoice: '11',
  delivery: '15',
  purchaseOrder: '16',
  creditNote: '18',
  return: '24',
  wasteAdjustment: '30',
  transferIn: '31',
  transferOut: '32',
  productionPlan: '34',
} as const;

export interface TransactionHeader {
  /** None before the service has it. */
  id?: string | null;
  typeId: string;
  outletId: string;
  /** The supplier. */
  partnerCompanyId: string;
  partnerName: string;
  partnerCode?: string | null;
  /** Days are "yyyy-MM-dd". */
  transactionDate: string | null;
  dueDate: string | null;
  sent: boolean;
  /** 2 requires approval. */
  status?: number | null;
  transactionStatus?: string | null;
  delivered?: boolean;
  transactionNote?: string | null;
  /** The outlet's, the supplier's and another reference. */
  ourRef?: string | null;
  yourRef?: string | null;
  altRef?: string | null;
  netTotal: number | null;
  taxTotal: number | null;
  /** The totals of the supplier's own document. The device holds them as they are typed. */
  partnerNetTransactionTotal?: number | string | null;
  partnerTaxTransactionTotal?: number | string | null;
  /** What its photos are stored under. */
  originatingTransactionId?: string | null;
  hasNewLines?: boolean;
  hasDirtyLines?: boolean;
  hasDeletedLines?: boolean;
  [field: string]: unknown;
}

/** The temperature at which goods arrived. One that could not be judged has the temperature alone. */
export interface DeliveryTemperatureCheck {
  company_ID?: string;
  tempLimit_ID?: string;
  correctiveAction_ID?: string;
  /** Epoch milliseconds. */
  check_Time_Date?: number;
  temperature: number;
  /** Known on the device alone. */
  compliant?: boolean;
  [field: string]: unknown;
}

export interface TransactionLine {
  /** None before the service has it. */
  id?: string | null;
  transactionId?: string | null;
  /** "9" is the tax line. */
  transactionLineTypeId?: string;
  productId: string;
  lineItemCode: string;
  lineItemDescription: string;
  /** Quantities and prices count in this unit. */
  transactionUnitId: string;
  transactionUnitDescription: string;
  stockUnitsPerTransactionUnit: number;
  /** Packs in a case, and units in a pack. */
  caseSize: number | null;
  packSize: number | null;
  uomString: string | null;
  canSplit: boolean;
  /** Ordered by the pack, not by the case. */
  salesMode: boolean | number;
  unitCostPrice: number;
  unitSellPrice?: number | null;
  netAmount: number;
  /** The same, in what the service sends. */
  netTotal?: number | null;
  taxAmount?: number | null;
  taxCode?: string | null;
  taxGroupId?: string | null;
  quantityOrdered: number;
  /** In this receipt; `quantityDelivered` holds what came before. */
  quantityReceived: number | null;
  quantityDelivered: number;
  /** No longer expected. */
  quantityWrittenOff: number;
  quantityIn?: number | null;
  quantityOut?: number | null;
  delivered: boolean | number;
  lastQtyOrdered?: number | null;
  lastOrderDate?: string | null;
  parLevel?: number | null;
  reorderLevel?: number | null;
  preferred?: boolean;
  /** Received by its total weight. */
  weighedDelivery?: boolean | number | null;
  /** None for goods whose temperature does not matter. */
  deliveryTemperatureLimitId?: string | null;
  haccpTemperatureCheck?: DeliveryTemperatureCheck | null;
  batchCode?: string | null;
  /** Use-by date. */
  lineDate?: string | null;
  newLine?: boolean;
  dirtyLine?: boolean;
  [field: string]: unknown;
}

export interface Transaction {
  transactionHeader: TransactionHeader;
  transactionLines: TransactionLine[];
  deletedTransactionLines?: TransactionLine[];
}

/** The answer to a command, which comes with a success status even when it was refused. */
export interface CommandAnswer {
  result?: string | null;
  status?: number | null;
  /** Of a refusal, the reason; of a stored transaction, its id. */
  payload?: string | null;
  message?: string | null;
  [field: string]: unknown;
}

/** Why the service refused, as it says, in the one field or the other; empty when it does not. */
export function refusalReason(answer: Pick<CommandAnswer, 'message' | 'payload'> | null): string {
  const said: unknown[] = [answer?.message, answer?.payload];
  return said.find((text): text is string => typeof text === 'string' && !!text.trim()) ?? '';
}

export function isRefused(
  answer: Partial<Pick<CommandAnswer, 'result' | 'status'>> | null,
): boolean {
  return answer?.status === 400 || ['FAIL', 'FAILED', 'ERROR'].includes(answer?.result ?? '');
}
