import { inject, Injectable } from '@angular/core';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { sayNotDeleted } from '../../document-messages';
import { DocumentDraft } from '../editor/document-draft';
import { DocumentList } from './document-list';
import { type Draft, isDraft, type ListedDocument } from './listed-document';

/** Deletes documents at the service, and drafts on the device: neither takes the other along. */
@Injectable()
export class DocumentRemoval {
  private readonly client = inject(TransactionService);
  private readonly drafts = inject(DocumentDraft);
  private readonly list = inject(DocumentList);
  private readonly dialogs = inject(Dialogs);

  remove(document: ListedDocument): Promise<void> {
    return isDraft(document) ? this.deleteInprogress(document) : this.deleteTransaction(document);
  }

  private async deleteTransaction({ id }: ListedDocument): Promise<void> {
    const isSure = await this.dialogs.confirm(
      {
        title: 'Delete transaction',
        text: 'Are you sure you want to delete this transaction',
      },
      { no: 'Cancel', yes: 'OK', destructive: true },
    );
    if (!isSure || !id) return;
    const hideLoading = this.dialogs.showLoading();
    const answer = await this.client.deleteTransaction(id).catch(() => null);
    // Without an answer it may be gone all the same: the list tells.
    await this.list.reload();
    hideLoading();
    if (answer?.result !== 'SUCCESS') await sayNotDeleted(this.dialogs, answer?.payload);
  }

  private async deleteInprogress({ localId }: Draft): Promise<void> {
    const { one } = this.list.kind;
    const isSure = await this.dialogs.confirm(
      {
        title: `Remove Local ${one}`,
        text: `Your local ${one} changes has not been submitted and will be deleted from this device.\n\nThis will not delete any ${one} information that have already been submitted.\n\nAre you sure you wish to delete?`,
      },
      { no: 'Cancel', yes: 'Delete', destructive: true },
    );
    if (!isSure) return;
    await this.drafts.delete(localId).catch(() => sayNotDeleted(this.dialogs));
    await this.list.reloadDrafts();
  }
}
