import { computed, inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { SupplierDocumentsService } from '../../../../../common/transactions/supplier-documents.service';
import { DeviceFacts } from '../../../../../platform/ports';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { NotePopup } from '../../../../core/dialogs/note-popup';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { DUE_DATE_IN_PAST, isInPast } from '../../due-date';
import { DocumentInHand } from './document-in-hand';
import { NO_REASON, type RefundReason } from './document-records';
import { inOrderOf } from '../../../../core/format/in-order-of';

/** What people fill in above the lines: due date, reason and note have rules of their own. */
@Injectable()
export class DocumentHeading {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly storage = inject(LocalStorageService);
  private readonly client = inject(SupplierDocumentsService);
  private readonly facts = inject(DeviceFacts);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly notes = inject(NotePopup);
  private readonly inHand = inject(DocumentInHand);

  readonly reasonCodes = signal<readonly RefundReason[]>([]);
  private readonly isDueDateRefused = signal(false);
  /** The due date was refused, and the document is not submitted until there is another. */
  readonly disableValidate = computed(
    () => this.isDueDateRefused() && !this.inHand.header()?.dueDate,
  );

  /** Reasons belong to the supplier's master company: without one there are none. */
  async loadReasons(): Promise<void> {
    const masterCompanyId = this.params['masterCompanyId'];
    if (!masterCompanyId) return;
    this.reasonCodes.set([NO_REASON]);
    if (!this.inHand.type?.hasReason) return;
    try {
      const corporateId = this.storage.get('currentCorporateId') ?? '';
      const reasons = await this.client.getRefundReasons(corporateId, String(masterCompanyId));
      const byName = reasons.toSorted(inOrderOf(({ reason }) => reason));
      this.reasonCodes.set([NO_REASON, ...byName]);
    } catch (error) {
      console.error(error);
    }
  }

  /** Takes the day from the field; empty when the field is. */
  async updateDueDate(dueDate: string): Promise<void> {
    const isRefused = this.facts.hasDevice && isInPast(dueDate, this.clock.today());
    this.isDueDateRefused.set(isRefused);
    // As the field shows it, which tells the same day again when it is left for the popup.
    this.inHand.header.update((header) => header && { ...header, dueDate: dueDate || null });
    if (isRefused) await this.dialogs.alert(DUE_DATE_IN_PAST, 'Ok');
    await this.inHand.change({ dueDate: isRefused ? null : dueDate || null });
  }

  async updateRefundReason(id: string): Promise<void> {
    const refundReason = this.reasonCodes().find((reason) => reason.id === id);
    if (refundReason) await this.inHand.change({ refundReason });
  }

  async editNote(): Promise<void> {
    const transactionNote = await this.notes.edit(this.inHand.header()?.transactionNote);
    if (transactionNote !== null) await this.inHand.change({ transactionNote });
  }
}
