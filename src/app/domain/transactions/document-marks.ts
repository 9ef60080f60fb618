import type {
  Transaction,
  TransactionLine,
} from '../../../common/transactions/transaction-records';
import { claimLine, figuresOf, newLinesOf } from './posted-lines';

/** What a document that was posted is known by at the service, should its answer not come. */
export interface DocumentMark {
  /** The ids of the outlet's documents of this type before it. */
  listed: string[];
  partnerId: string;
  figures: string;
  /** The products of lines that were new to the service. */
  added: string[];
}

export function markOf(document: Transaction, listed: string[]): DocumentMark {
  const { transactionHeader: header, transactionLines: lines } = document;
  return {
    listed,
    partnerId: header.partnerCompanyId,
    figures: figuresOf(lines, bookedQuantity),
    added: lines.filter(({ id }) => !id).map(({ productId }) => productId),
  };
}

/** Whether the service made this document of the post. */
export function isPosted({ transactionLines }: Transaction, mark: DocumentMark): boolean {
  return figuresOf(transactionLines, bookedQuantity) === mark.figures;
}

/** The document as a change of what the service has had of it since the post before, so that nothing is added twice. */
export function asUpdateOf(
  stored: Transaction,
  document: Transaction,
  { added }: DocumentMark,
): Transaction {
  const unclaimed = newLinesOf(stored, document);
  const transactionLines = document.transactionLines.map((line) => {
    const its = line.id ? undefined : claimLine(unclaimed, line);
    return its ? { ...line, id: its.id, newLine: false } : line;
  });
  const droppedSince = unclaimed.filter(({ productId }) => added.includes(productId));
  const deletedTransactionLines = [...(document.deletedTransactionLines ?? []), ...droppedSince];
  return {
    transactionHeader: {
      ...document.transactionHeader,
      id: stored.transactionHeader.id,
      hasNewLines: transactionLines.some(({ id, newLine }) => newLine || !id),
      hasDeletedLines: deletedTransactionLines.length > 0,
    },
    transactionLines,
    deletedTransactionLines,
  };
}

function bookedQuantity({ quantityIn, quantityOut }: TransactionLine): number {
  return quantityIn || quantityOut || 0;
}
