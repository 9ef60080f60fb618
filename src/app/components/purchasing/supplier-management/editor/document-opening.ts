import { inject, Injectable, signal } from '@angular/core';
import { StateService } from '@uirouter/core';
import { RequestFailure } from '../../../../../common/http/server-http';
import { SupplierDocumentsService } from '../../../../../common/transactions/supplier-documents.service';
import type { Transaction } from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { LatestRun } from '../../../../core/async/latest-run';
import { Clock } from '../../../../core/clock';
import { underBriefOverlay } from '../../../../core/dialogs/brief-overlay';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { SentDocuments } from '../sent-documents';
import { DocumentDraft, type DraftedDocument } from './document-draft';
import { DocumentInHand } from './document-in-hand';
import { DocumentLines } from './document-lines';

const NOT_CREATED = 'Error while creating a new transaction, please try again!';
const NOT_OPENED = {
  title: 'Error',
  text: 'This document could not be opened. Please try again from its list.',
};

/** Gets the document that the screen was opened for, and its draft on the device. */
@Injectable()
export class DocumentOpening {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly client = inject(TransactionService);
  private readonly documents = inject(SupplierDocumentsService);
  private readonly draft = inject(DocumentDraft);
  private readonly sentDocuments = inject(SentDocuments);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);
  private readonly loads = new LatestRun();

  readonly isLoading = signal(true);

  /** Again after a change of outlet: a draft belongs to its outlet, and a new document begins there anew. */
  async open(outletId: string): Promise<void> {
    const isLatest = this.loads.start();
    // Whoever has left meanwhile began nothing.
    const isWanted = () => isLatest() && this.screen.shown();
    const { type, isNew } = this.inHand;
    this.isLoading.set(true);
    this.inHand.header.set(null);
    this.lines.show([], []);
    const search = this.find(outletId, isWanted).catch((error: unknown) => {
      console.error(error);
      return isNew ? notCreated(error) : null;
    });
    const document = await underBriefOverlay(this.dialogs, search);
    if (!isWanted()) return;
    this.isLoading.set(false);
    if (!document || 'title' in document) return this.leaveAfter(document ?? NOT_OPENED);
    this.inHand.detailMode.update((shows) => shows || isNew || !!type?.isTransfer);
    const isEarlierWork = this.isResumed || hasMarks(document);
    // After a change of outlet, the draft of an open document holds what was changed before.
    this.inHand.isChanged.update((wasChanged) => (wasChanged && !isNew) || isEarlierWork);
    this.inHand.header.set(document.header);
    this.lines.show(document.lines, document.removedLines);
  }

  /** The list of such documents; the dashboard when nobody knows what was to be opened. */
  goToList(): void {
    const { type } = this.inHand;
    const [state, params] = type
      ? [type.list, { actionType: type.actionType, actionId: type.id }]
      : ['tab.supplierMgmtActions', {}];
    // The back button would begin a new document again.
    void this.states.go(state, params, { location: 'replace' });
  }

  private get isResumed(): boolean {
    return !!this.screen.params['isInprogress'];
  }

  private async find(outletId: string, isWanted: () => boolean): Promise<DraftedDocument | null> {
    const itemId = String(this.screen.params['itemId'] ?? '');
    if (!this.inHand.type) return null;
    if (this.inHand.isNew) return this.newDocument(outletId, isWanted);
    if (!itemId) return null;
    if (!this.sentDocuments.isUnsent({ id: itemId })) await this.sentDocuments.removeCopy(itemId);
    if (this.isResumed) return this.draft.read(itemId, outletId);
    return this.postedDocument(itemId, isWanted);
  }

  private async newDocument(
    outletId: string,
    isWanted: () => boolean,
  ): Promise<DraftedDocument | null> {
    const type = this.inHand.type!;
    const document = await this.documents.getNewDocument({
      partnerCompanyId: String(this.screen.params['supplierId'] ?? ''),
      companyId: outletId,
      ...(type.hasPartnerTotals && { typeId: type.id }),
    });
    if (!isWanted()) return null;
    const { transactionHeader: header } = document;
    const today = this.clock.today();
    return this.store({
      ...document,
      transactionHeader: {
        ...header,
        typeId: type.id,
        outletId,
        dueDate: header.dueDate || today,
        transactionDate: header.transactionDate || today,
        partnerNetTransactionTotal: header.partnerNetTransactionTotal || null,
        partnerTaxTransactionTotal: header.partnerTaxTransactionTotal || null,
      },
    });
  }

  /** What its draft still has of earlier edits stays. A transfer that was processed takes none any more. */
  private async postedDocument(
    id: string,
    isWanted: () => boolean,
  ): Promise<DraftedDocument | null> {
    const isDone = this.inHand.isProcessedTransfer;
    const draft = isDone ? null : await this.draft.read(id);
    if (draft) return draft;
    const document = await this.client.getTransactionDetails({ transactionId: id });
    return document.transactionHeader && isWanted() ? this.store(document, id) : null;
  }

  /** With the fields that only the service knows, which go back to it. */
  private async store(document: Transaction, replacedId?: string): Promise<DraftedDocument | null> {
    const draft = await this.draft.read(await this.draft.make(document, replacedId));
    if (!draft) return null;
    const received = document.transactionLines;
    return {
      ...draft,
      header: { ...document.transactionHeader, ...draft.header },
      lines: draft.lines.map((line, index) => ({ ...received[index], ...line })),
    };
  }

  private leaveAfter(message: PopupOptions): void {
    void this.dialogs.alert(message, 'Ok').then(() => {
      // Whoever has gone on to another screen stays there.
      if (this.screen.shown()) this.goToList();
    });
  }
}

function hasMarks({ header, removedLines }: DraftedDocument): boolean {
  const { hasNewLines, hasDirtyLines, hasDeletedLines } = header;
  return !!(hasNewLines || hasDirtyLines || hasDeletedLines || removedLines.length);
}

function notCreated(error: unknown): PopupOptions & { title: string } {
  const message = error instanceof RequestFailure ? (error.data?.message as unknown) : null;
  return {
    title: 'Error Creating New Transaction',
    text: typeof message === 'string' && message ? message : NOT_CREATED,
  };
}
