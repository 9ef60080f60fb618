/*
 * Turns a choice in the document list into parameters for the editor and goes there. Before a
 * listed document is opened, the drafts on the device are searched, and where one exists the user
 * chooses between resuming and overriding it. Every path ends in `open`, which does nothing once
 * the list is no longer shown.
 */
import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/core';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { DocumentDraft } from '../editor/document-draft';
import { DocumentList } from './document-list';
import { listedDocument, newDocument, processedTransfer } from './editor-parameters';
import { isDraft, type ListedDocument } from './listed-document';

/** Opens documents in the editor. */
@Injectable()
export class DocumentLinks {
  private readonly states = inject(StateService);
  private readonly client = inject(TransactionService);
  private readonly drafts = inject(DocumentDraft);
  private readonly list = inject(DocumentList);
  private readonly dialogs = inject(Dialogs);
  private readonly here = inject(CURRENT_SCREEN);

  addTransaction(partnerId: string): void {
    this.open(newDocument(this.list.kind.newType, partnerId, this.partners));
  }

  openProcessedTransfer(document: ListedDocument): void {
    this.open(processedTransfer(document));
  }

  /** Of a document that has been changed on the device, asks which of the two to go on with. */
  async goToEditPrecheck(document: ListedDocument): Promise<void> {
    if (isDraft(document)) return this.goToEdit(document);
    // A failed read gives null, which must stay distinct from an empty list: null stops with an
    // alert, while an empty list opens the document at once.
    const drafts = await this.list.draftsOf(document).catch(() => null);
    if (!this.here.shown()) return;
    if (!drafts) return this.dialogs.alert(DRAFTS_NOT_READ);
    if (!drafts.length) return this.goToEdit(document);
    // Stays without effect unless a button is tapped, so closing the dialog in another way opens
    // nothing. The buttons only note the choice, and it is carried out after the dialog has
    // closed.
    let goOn = async () => {};
    await this.dialogs.open({
      title: 'Edit In-Progress',
      text: 'There is already an edit of this transaction in-progress. You can either resume or override the previous edit.',
      buttons: [
        { text: 'Override', tapped: () => void (goOn = () => this.override(document)) },
        {
          text: 'Resume',
          main: true,
          tapped: () => void (goOn = async () => this.goToEdit(document, true)),
        },
      ],
    }).closed;
    await goOn();
  }

  private goToEdit(document: ListedDocument, hasDraft = false): void {
    this.open(listedDocument(document, this.partners, hasDraft));
  }

  /** The earlier edit goes in the step that stores the service's document, and stays when that cannot be had. */
  private async override(document: ListedDocument): Promise<void> {
    // The loading sign is removed on success and on failure alike. The editor opens only after the
    // new draft is stored, since the catch block returns.
    const hideLoading = this.dialogs.showLoading();
    try {
      const transactionId = document.id ?? '';
      const received = await this.client.getTransactionDetails({ transactionId });
      await this.drafts.make(received, transactionId);
    } catch {
      return this.dialogs.alert(NOT_OVERRIDDEN);
    } finally {
      hideLoading();
    }
    this.goToEdit(document);
  }

  /**
   * Read at each use, and empty as long as the list has no partners.
   */
  private get partners() {
    return this.list.partners.entries() ?? [];
  }

  private open(parameters: object): void {
    // Callers may have waited for the store, the service or a dialog, and the user may have left
    // meanwhile.
    if (!this.here.shown()) return;
    // The app itself says when a screen cannot be opened.
    void this.states.go('tab.supplierMgmtActionEdit', parameters).catch(() => undefined);
  }
}

export const DRAFTS_NOT_READ = errorPopup(
  'The drafts on this device could not be read, and this transaction may have one. Please try again.',
);
const NOT_OVERRIDDEN = errorPopup(
  'The transaction could not be loaded. The previous edit is still there. Please try again.',
);
