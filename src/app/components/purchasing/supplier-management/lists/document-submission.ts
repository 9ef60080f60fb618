import { inject, Injectable } from '@angular/core';
import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { DocumentConnection } from '../../../../domain/transactions/document-connection';
import { mayLoseChanges, NOT_SENT } from '../../document-messages';
import { DocumentPosts } from '../editor/submission/document-posts';
import { SentDocuments } from '../sent-documents';
import {
  approvalFailure,
  approvalProblem,
  approvalRefusal,
  sendRefusal,
  typeForChecking,
} from './approval-rules';
import { DRAFTS_NOT_READ } from './document-links';
import { DocumentList } from './document-list';
import { DocumentRights } from './document-rights';
import type { ListedDocument } from './listed-document';

/** Sends credit notes to their suppliers, and approves the other documents. */
@Injectable()
export class DocumentSubmission {
  private readonly client = inject(TransactionService);
  private readonly posts = inject(DocumentPosts);
  private readonly connection = inject(DocumentConnection);
  private readonly sentDocuments = inject(SentDocuments);
  private readonly list = inject(DocumentList);
  private readonly rights = inject(DocumentRights);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  async sendOrder(document: ListedDocument): Promise<void> {
    if (!(await this.connection.isConnected())) return;
    const drafts = await this.draftsToLose(document);
    if (!drafts) return;
    const refusal = await this.submit(async () => {
      const reason = await this.client
        .sendTransaction(document.id ?? '')
        .then(sendRefusal, () => NOT_SENT);
      if (!reason) for (const localId of drafts) await this.sentDocuments.add(localId);
      return reason;
    });
    await this.dialogs.alert(refusal ? { title: 'Error', text: refusal } : CREDIT_NOTE_SENT);
  }

  async approveTransaction(document: ListedDocument): Promise<void> {
    const isReturn = document.typeId === TRANSACTION_TYPE.return;
    if (isReturn && !(await this.mayCreateCreditNote())) return;
    if (!(await this.connection.isConnected())) return;
    const requireYourRef = this.rights.requireYourRef();
    const problem = approvalProblem(document, requireYourRef, this.rights.transactionConfig());
    if (problem) return this.dialogs.alert(problem);
    if (!(await this.draftsToLose(document))) return;
    const typeIdForChecking = requireYourRef ? typeForChecking(document) : undefined;
    const refusal = await this.submit(() =>
      // Takes the draft along.
      this.posts
        .approve(document.id ?? '', typeIdForChecking)
        .then(approvalRefusal, approvalFailure),
    );
    if (refusal) await this.dialogs.alert(errorPopup(refusal));
  }

  /** The drafts that the document makes out of date once the service has it; null when they are to be kept. */
  private async draftsToLose(document: ListedDocument): Promise<string[] | null> {
    const drafts = await this.list.draftsOf(document).catch(() => null);
    if (!drafts) await this.dialogs.alert(DRAFTS_NOT_READ);
    if (!drafts?.length) return drafts;
    return this.here.shown() && (await mayLoseChanges(this.dialogs)) ? drafts : null;
  }

  /** Tells why the service refused, or null. */
  private async submit(request: () => Promise<string | null>): Promise<string | null> {
    const hideLoading = this.dialogs.showLoading();
    const refusal = await request();
    hideLoading();
    // Without an answer it may have been taken all the same: the list tells, while the reason shows.
    const reloading = underBriefOverlay(this.dialogs, this.list.reload());
    if (!refusal) await reloading;
    return refusal;
  }

  private mayCreateCreditNote(): Promise<boolean> {
    return this.dialogs.confirm(
      {
        title: 'Info',
        text: 'Are you sure you want to create a Credit Note and approve this Return?',
      },
      { no: 'Cancel', yes: 'Approve' },
    );
  }
}

const CREDIT_NOTE_SENT: PopupOptions = {
  title: 'Success',
  text: 'Credit note successfully sent!',
};
