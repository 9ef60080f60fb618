import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';

export type DocumentAction = 'delivery' | 'invoice' | 'returns' | 'creditNotes' | 'transfer';

/** What differs from one kind of supplier document to the next. */
export interface DocumentType {
  /** The header's `typeId`. */
  readonly id: string;
  readonly actionType: DocumentAction;
  readonly name: string;
  /** The state that lists such documents. */
  readonly list: string;
  /** The quantity that its lines book. */
  readonly quantity: 'quantityIn' | 'quantityOut';
  /** Has neither due date, partner reference nor taxes. */
  readonly isTransfer?: true;
  readonly hasReason?: true;
  /** May show the totals of the partner's own document; a new one is asked for by its type. */
  readonly hasPartnerTotals?: true;
  /** Its date may lie in the past, and changes even after it was sent. */
  readonly hasFreeDate?: true;
  /** Another outlet decides what it holds. */
  readonly hasFixedLines?: true;
  readonly takesTemperatures?: true;
}

const transfer = {
  actionType: 'transfer',
  name: 'Transfer',
  list: 'tab.transfer',
  isTransfer: true,
} as const;

const documentTypes: readonly DocumentType[] = [
  {
    id: TRANSACTION_TYPE.delivery,
    actionType: 'delivery',
    name: 'Delivery',
    list: 'tab.delivery',
    quantity: 'quantityIn',
    hasPartnerTotals: true,
    takesTemperatures: true,
  },
  {
    id: TRANSACTION_TYPE.invoice,
    actionType: 'invoice',
    name: 'Invoice',
    list: 'tab.invoice',
    quantity: 'quantityIn',
    hasPartnerTotals: true,
  },
  {
    id: TRANSACTION_TYPE.return,
    actionType: 'returns',
    name: 'Returns',
    list: 'tab.returns',
    quantity: 'quantityOut',
    hasReason: true,
  },
  {
    id: TRANSACTION_TYPE.creditNote,
    actionType: 'creditNotes',
    name: 'Credit Note',
    list: 'tab.creditNotes',
    quantity: 'quantityOut',
    hasReason: true,
    hasFreeDate: true,
  },
  { ...transfer, id: TRANSACTION_TYPE.transferIn, quantity: 'quantityIn', hasFixedLines: true },
  { ...transfer, id: TRANSACTION_TYPE.transferOut, quantity: 'quantityOut' },
];

/** By the `typeId` of a header or the `actionId` of a screen, which may be a number. */
export function documentType(id: unknown): DocumentType | undefined {
  return documentTypes.find((type) => type.id === String(id));
}
