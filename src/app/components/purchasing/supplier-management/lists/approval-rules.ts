import { RequestFailure } from '../../../../../common/http/server-http';
import type { PurchasingConfiguration } from '../../../../../common/transactions/supplier-documents.service';
import {
  type CommandAnswer,
  isRefused,
  TRANSACTION_TYPE,
} from '../../../../../common/transactions/transaction-records';
import type { PopupOptions } from '../../../../core/dialogs/dialogs';
import { NOT_SENT } from '../../document-messages';
import { documentType } from '../editor/document-types';
import type { DocumentOutcome } from '../editor/submission/document-posts';
import { headerProblem } from '../editor/submission/submission-checks';
import type { ListedDocument } from './listed-document';

/** Why a document cannot be approved as it is; null when it can. */
export function approvalProblem(
  document: ListedDocument,
  requireYourRef: boolean,
  config: PurchasingConfiguration,
): PopupOptions | null {
  const type = documentType(document.typeId);
  if (!type || type.isTransfer) return null;
  if (requireYourRef && !document.yourRef) return PARTNER_REF_MISSING;
  const header = {
    ...document,
    partnerNetTransactionTotal: String(document.partnerNetTransactionTotal ?? ''),
    partnerTaxTransactionTotal: String(document.partnerTaxTransactionTotal ?? ''),
  };
  return headerProblem(header, type, { requireYourRef: false, config });
}

/** Where references are required, a delivery must meet the rules of the invoice that it becomes. */
export function typeForChecking({ typeId }: ListedDocument): string {
  return typeId === TRANSACTION_TYPE.delivery ? TRANSACTION_TYPE.invoice : '0';
}

/** Why a credit note was not sent, as the service puts it; null when it was. */
export function sendRefusal(answer: CommandAnswer | null): string | null {
  if (!isRefused(answer)) return null;
  const { payload, result } = answer!;
  // A result such as "FAILED" explains nothing.
  return payload || (!isRefused({ result }) && result) || NOT_SENT;
}

/** The same for an approval. */
export function approvalRefusal({ isSaved, reason }: DocumentOutcome): string | null {
  return isSaved ? null : reason || NOT_APPROVED;
}

/** What a failed approval says. */
export function approvalFailure(error: unknown): string {
  const answer = error instanceof RequestFailure ? (error.data as CommandAnswer | null) : null;
  return (isRefused(answer) && answer?.payload) || NOT_APPROVED;
}

const NOT_APPROVED = 'There is an issue with your submission. Please try again.';
const PARTNER_REF_MISSING: PopupOptions = {
  title: 'Missing Fields',
  text: 'Please enter partner ref.',
};
