import type { Supplier } from '../../../../../common/transactions/suppliers.service';
import { documentType } from '../editor/document-types';
import { isDraft, type ListedDocument } from './listed-document';

/** The suppliers of an outlet, or the outlets that it gives to. */
export type Partners = readonly Pick<Supplier, 'id' | 'masterCompanyId'>[];

/** What the editor has to know of a new document for a partner. */
export function newDocument(typeId: string, partnerId: string, partners: Partners) {
  return {
    ...kindOf(typeId, partnerId, partners),
    isNewTransaction: true,
    isInprogress: false,
  };
}

/** What it has to know of a listed document. Of one with a draft, it goes on with the draft. */
export function listedDocument(document: ListedDocument, partners: Partners, hasDraft = false) {
  const { typeId, partnerCompanyId, originatingTransactionId, sent } = document;
  return {
    ...kindOf(typeId, partnerCompanyId, partners),
    itemId: isDraft(document) ? document.localId : document.id,
    isNewTransaction: false,
    isInprogress: hasDraft || isDraft(document),
    originatingTransactionId: originatingTransactionId || null,
    isSent: sent,
  };
}

/** A transfer that is only looked at. */
export function processedTransfer({ id, typeId, partnerCompanyId }: ListedDocument) {
  return {
    ...kindOf(typeId, partnerCompanyId, []),
    itemId: id,
    isNewTransaction: false,
    isInprogress: false,
    processedTransaction: true,
  };
}

/** Reasons for a return are listed by the supplier's master company; outlets have none. */
function kindOf(typeId: string, supplierId: string, partners: Partners) {
  const masterCompanyId = partners.find(({ id }) => id === supplierId)?.masterCompanyId;
  return {
    actionType: documentType(typeId)?.actionType,
    actionId: typeId,
    supplierId,
    ...(masterCompanyId && { masterCompanyId }),
  };
}
