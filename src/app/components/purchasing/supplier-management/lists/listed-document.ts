import {
  type TransactionHeader,
  TRANSACTION_TYPE,
} from '../../../../../common/transactions/transaction-records';
import { isTrue, numberIn } from '../../../../core/database/rows';
import type { TransactionHeader as DraftRow } from '../../../../domain/transactions/transaction-tables';
import { latestOrders } from '../../../../domain/transactions/latest-orders';
import { documentType } from '../editor/document-types';

/** A row of a list: a document of the service, or a draft, which alone has a `localId`. */
export interface ListedDocument extends Pick<
  TransactionHeader,
  | 'id'
  | 'typeId'
  | 'partnerCompanyId'
  | 'partnerName'
  | 'transactionDate'
  | 'dueDate'
  | 'transactionStatus'
  | 'transactionNote'
  | 'ourRef'
  | 'yourRef'
  | 'netTotal'
  | 'taxTotal'
  | 'partnerNetTransactionTotal'
  | 'partnerTaxTransactionTotal'
  | 'originatingTransactionId'
> {
  /** Unknown of a document that is sent to nobody. */
  sent?: boolean | null;
  localId?: unknown;
}

export type Draft = ListedDocument & { localId: string };

export function isDraft(document: ListedDocument): document is Draft {
  return typeof document.localId === 'string';
}

export function draftOf(row: DraftRow): Draft {
  return {
    ...row,
    partnerCompanyId: row.partnerCompanyId ?? '',
    partnerName: row.partnerName ?? '',
    sent: row.sent ? isTrue(row.sent) : null,
    netTotal: numberIn(row.netTotal),
    taxTotal: numberIn(row.taxTotal),
    partnerNetTransactionTotal: numberIn(row.partnerNetTransactionTotal),
    partnerTaxTransactionTotal: numberIn(row.partnerTaxTransactionTotal),
  };
}

/** Of one day, those that the service numbered last come first. */
export function newestFirst(documents: readonly ListedDocument[]): ListedDocument[] {
  return latestOrders(documents).sort((a, b) =>
    (b.transactionDate ?? '').localeCompare(a.transactionDate ?? ''),
  );
}

export type DocumentCommand = 'Edit' | 'View' | 'Approve' | 'Send' | 'Delete';

/** What a row offers, in the order of its buttons. */
export function commandsFor(
  document: ListedDocument,
  isProcessed: boolean,
  { canEditTransactions, canInvoice }: { canEditTransactions: boolean; canInvoice: boolean },
): DocumentCommand[] {
  if (isProcessed) return ['View'];
  const isCreditNote = document.typeId === TRANSACTION_TYPE.creditNote;
  if (isDraft(document)) return canEditTransactions || isCreditNote ? ['Edit', 'Delete'] : ['Edit'];
  if (!canEditTransactions) return ['Edit'];
  if (isCreditNote) return document.sent === false ? ['Edit', 'Send', 'Delete'] : ['Edit'];
  const canBeApproved =
    document.typeId === TRANSACTION_TYPE.delivery
      ? canInvoice
      : document.typeId !== TRANSACTION_TYPE.invoice;
  return canBeApproved ? ['Edit', 'Approve', 'Delete'] : ['Edit', 'Delete'];
}

export interface Badge {
  text: string;
  meaning: 'good' | 'open' | 'due' | 'overdue' | 'plain';
}

/** What stands before the partner's name. */
export function badgesOf(document: ListedDocument, isProcessed: boolean): Badge[] {
  const { typeId, sent, transactionStatus: status } = document;
  const badges: Badge[] = [];
  if (typeId === TRANSACTION_TYPE.creditNote && typeof sent === 'boolean') {
    badges.push(sent ? { text: 'SENT', meaning: 'good' } : { text: 'NOT SENT', meaning: 'open' });
  }
  if (isDraft(document) && documentType(typeId)?.isTransfer) {
    badges.push({ text: 'in-progress', meaning: 'open' });
  }
  if (isProcessed) {
    const isIn = typeId === TRANSACTION_TYPE.transferIn;
    badges.push({ text: isIn ? 'transfer in' : 'transfer out', meaning: 'open' });
  }
  const showsStatus = !isDraft(document) || typeId === TRANSACTION_TYPE.invoice;
  if (!status || status === 'NONE' || !showsStatus) return badges;
  if (!isDraft(document)) {
    if (status === 'OVERDUE') badges.push({ text: status, meaning: 'overdue' });
    if (status === 'DUE') badges.push({ text: status, meaning: 'due' });
  }
  return [...badges, { text: status, meaning: 'plain' }];
}

/** The day that a row tells, and what stands in its place when there is none. */
export function dayOf(document: ListedDocument): {
  label: string;
  day: string | null;
  otherwise: string;
} {
  const { typeId, transactionDate, dueDate } = document;
  if (documentType(typeId)?.isTransfer) {
    return { label: 'Date: ', day: transactionDate, otherwise: '' };
  }
  if (typeId === TRANSACTION_TYPE.invoice && !isDraft(document)) {
    return { label: '', day: transactionDate, otherwise: '' };
  }
  return { label: 'Due: ', day: dueDate, otherwise: 'Due: N/A' };
}
