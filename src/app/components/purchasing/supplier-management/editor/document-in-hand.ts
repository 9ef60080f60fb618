import { computed, inject, Injectable, signal } from '@angular/core';
import type { PurchasingConfiguration } from '../../../../../common/transactions/supplier-documents.service';
import { isTrue } from '../../../../core/database/rows';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { DocumentDraft } from './document-draft';
import type { DocumentHeader } from './document-records';
import { documentType } from './document-types';

/** The document that the editor shows, what kind it is, and what may be done with it. Its lines are in `DocumentLines`. */
@Injectable()
export class DocumentInHand {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly draft = inject(DocumentDraft);

  /** None when the screen was opened by its address alone, as after a reload. */
  readonly type = documentType(this.params['actionId']);
  /** Still to be stored at the service for the first time, when it was opened. */
  readonly isNew = !!this.params['isNewTransaction'];
  readonly isSent = isTrue(this.params['isSent']);
  readonly isProcessedTransfer = !!this.params['processedTransaction'];

  /** Replaced with every change, never changed in place; null until the document is loaded. */
  readonly header = signal<DocumentHeader | null>(null);
  /** There is work in the draft that must not go without a question. */
  readonly isChanged = signal(false);
  /** The device could not store the latest change of the header. */
  readonly isUnsaved = signal(false);
  /** Whether lines and totals show, or the header alone. */
  readonly detailMode = signal(false);

  // Answers of the service, each with what holds until it comes.
  readonly config = signal<PurchasingConfiguration>({});
  readonly mayEdit = signal(false);
  /** The search for products finds those too that cannot be ordered. */
  readonly showNotOrderableProducts = signal(true);
  /** May approve what is submitted. */
  readonly canInvoice = signal(false);
  readonly requireYourRef = signal(true);

  // Locks, one for each control
  readonly isEditable = computed(() => this.mayEdit() && !this.isSent && !this.isProcessedTransfer);
  readonly canChangeDate = computed(() =>
    this.type?.hasFreeDate ? this.mayEdit() : this.isEditable(),
  );
  /** The partner's reference and totals, the note, and the taxes. */
  readonly canChangeDetails = computed(() => this.mayEdit() && !this.isSent);
  readonly canChangeLines = computed(() => this.isEditable() && !this.type?.hasFixedLines);

  readonly hasTaxes = computed(() => {
    const ediHeaderId = this.header()?.ediHeaderId;
    return !this.type?.isTransfer && (!ediHeaderId || ediHeaderId === '0');
  });

  /** Names the draft; empty until the document is loaded. */
  get localId(): string {
    return this.header()?.localId ?? '';
  }

  /** Shows a change of the header, and stores it at once. */
  async change(changes: Partial<DocumentHeader>): Promise<void> {
    const header = this.header();
    if (!header) return;
    this.header.set({ ...header, ...changes });
    this.isChanged.set(true);
    try {
      await this.draft.storeHeader(header.localId, changes);
      this.isUnsaved.set(false);
    } catch (error) {
      console.error(error);
      this.isUnsaved.set(true);
    }
  }
}
