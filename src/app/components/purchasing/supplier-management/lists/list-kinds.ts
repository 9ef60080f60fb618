import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';
import type { DocumentAction } from '../editor/document-types';

/** What differs from one list of documents to the next. */
export interface ListKind {
  readonly title: string;
  /** The type of a document begun here. */
  readonly newType: string;
  readonly newLabel: string;
  /** One of its documents, and several. */
  readonly one: string;
  readonly many: string;
  /** The tab of what the service has; the list of transfers has tabs of its own. */
  readonly tab: string;
  /** Says "location" in place of the corporate's word for an outlet. */
  readonly saysLocation?: true;
}

export const listKinds: Readonly<Record<DocumentAction, ListKind>> = {
  delivery: {
    title: 'Delivery',
    newType: TRANSACTION_TYPE.delivery,
    newLabel: 'Delivery',
    one: 'delivery',
    many: 'deliveries',
    tab: 'Deliveries',
  },
  invoice: {
    title: 'Invoice',
    newType: TRANSACTION_TYPE.invoice,
    newLabel: 'Invoice',
    one: 'invoice',
    many: 'invoices',
    tab: 'Invoices',
    saysLocation: true,
  },
  returns: {
    title: 'Returns',
    newType: TRANSACTION_TYPE.return,
    newLabel: 'Returns',
    one: 'return',
    many: 'returns',
    tab: 'Returns',
    saysLocation: true,
  },
  creditNotes: {
    title: 'Credit Notes',
    newType: TRANSACTION_TYPE.creditNote,
    newLabel: 'Credit Note',
    one: 'credit note',
    many: 'credit notes',
    tab: 'Completed',
  },
  transfer: {
    title: 'Transfers',
    newType: TRANSACTION_TYPE.transferOut,
    newLabel: 'Transfer Out',
    one: 'transfer',
    many: 'transfers',
    tab: 'Transfers Out',
  },
};
