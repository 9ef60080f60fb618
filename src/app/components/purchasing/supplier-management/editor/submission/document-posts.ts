import { inject, Injectable } from '@angular/core';
import {
  isRefused,
  refusalReason,
  type Transaction,
} from '../../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../../common/transactions/transaction.service';
import { SendOnce, type SendOutcome } from '../../../../../core/server/send-once';
import {
  asUpdateOf,
  type DocumentMark,
  markOf,
} from '../../../../../domain/transactions/document-marks';
import { PostedDocuments } from '../../../../../domain/transactions/posted-documents';
import { SentDocuments } from '../../sent-documents';
import { DocumentDraft } from '../document-draft';
import { unsentLines } from './document-to-send';

export interface DocumentOutcome extends SendOutcome {
  /** The service's id of the document. */
  id?: string | null;
  /** Why the service did not take it, as it says. */
  reason?: string | null;
  /** An earlier try, whose answer was lost, has booked the document for good. It takes no more changes. */
  wasApproved?: boolean;
}

/** What the service has of a document since a post without an answer. */
interface StoredDocument {
  id: string;
  document: Transaction;
  earlier: DocumentMark;
}

/** Posts documents and approves them so that none is stored twice. */
@Injectable({ providedIn: 'root' })
export class DocumentPosts {
  private readonly client = inject(TransactionService);
  private readonly sendOnce = inject(SendOnce);
  private readonly posted = inject(PostedDocuments);
  private readonly draft = inject(DocumentDraft);
  private readonly sentDocuments = inject(SentDocuments);

  /** The draft goes once the service has the document. Rejects with a `RequestFailure` when it did not take it. */
  submit(localId: string, document: Transaction): Promise<DocumentOutcome> {
    return this.post(localId, document, undefined, async () => {
      await this.sentDocuments.add(localId);
    });
  }

  /** The same for a document that is to be approved: until then, its draft is a draft of what the service has. */
  submitToApprove(
    localId: string,
    document: Transaction,
    typeIdForChecking?: string,
  ): Promise<DocumentOutcome> {
    return this.post(localId, document, typeIdForChecking, async (transactionId) => {
      if (!transactionId) throw new Error('The service did not say which document it stored');
      const stored = await this.client.getTransactionDetails({ transactionId });
      const unsent = unsentLines((await this.draft.read(localId))?.lines ?? [], stored);
      const transactionLines = [...stored.transactionLines, ...unsent];
      await this.draft.make({ ...stored, transactionLines }, localId);
    });
  }

  /** Rejects with a `RequestFailure` when the service did not approve it. */
  approve(id: string, typeIdForChecking?: string): Promise<DocumentOutcome> {
    return this.sendOnce.send<object, { id: string }, DocumentOutcome>(approvalOf(id), {
      mark: {},
      find: async () => ((await this.posted.isApproved(id)) ? { id } : null),
      post: async (approved) => {
        const answer = approved
          ? null
          : await this.client.approveTransaction(id, typeIdForChecking);
        if (isRefused(answer)) return { isSaved: false, reason: answer?.payload };
        await this.sentDocuments.add(id);
        return { isSaved: true };
      },
    });
  }

  private async post(
    localId: string,
    document: Transaction,
    typeIdForChecking: string | undefined,
    settleDraft: (id: string | null | undefined) => Promise<unknown>,
  ): Promise<DocumentOutcome> {
    const { id } = document.transactionHeader;
    if (id && this.sendOnce.isUnanswered(approvalOf(id)) && (await this.posted.isApproved(id))) {
      return { ...(await this.approve(id)), wasApproved: true };
    }
    const listed = id ? [] : await this.posted.idsBefore(document.transactionHeader);
    return this.sendOnce.send<DocumentMark, StoredDocument, DocumentOutcome>(
      `document ${localId}`,
      {
        mark: markOf(document, listed),
        find: async (earlier) => {
          const stored = await this.posted.find(document.transactionHeader, earlier);
          return stored && { id: stored.transactionHeader.id!, document: stored, earlier };
        },
        post: async (stored) => {
          // The editor can have been left and opened again while the post before was on its way.
          if (!(await this.draft.read(localId))) return { isSaved: true };
          const sent = stored ? asUpdateOf(stored.document, document, stored.earlier) : document;
          const answer = await this.client.acceptTransaction(sent, typeIdForChecking);
          const reason = refusalReason(answer);
          if (answer?.result !== 'SUCCESS') return { isSaved: false, reason };
          const storedId = answer.payload || sent.transactionHeader.id;
          try {
            await settleDraft(storedId);
            return { isSaved: true, id: storedId };
          } catch (error) {
            // The next try must find what the service has: the draft does not know it yet.
            console.error(error);
            return { isSaved: null, id: storedId, reason };
          }
        },
      },
    );
  }
}

function approvalOf(id: string): string {
  return `approval ${id}`;
}
