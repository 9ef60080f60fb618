import { inject, Injectable } from '@angular/core';
import type {
  DeliveryTemperatureCheck,
  Transaction,
} from '../../../../../common/transactions/transaction-records';
import { toJson } from '../../../../core/database/rows';
import { SupplierMgmtService } from '../../../../domain/transactions/supplier-mgmt.service';
import { HeaderJournal, type LineChanges, LineJournal } from '../../change-journal';
import {
  documentHeader,
  type DocumentHeader,
  documentLine,
  type DocumentLine,
  receivedDocument,
} from './document-records';

export interface DraftedDocument {
  header: DocumentHeader;
  /** Products and taxes, each with the temperature taken. */
  lines: DocumentLine[];
  /** What was taken out while the service still had it. */
  removedLines: DocumentLine[];
}

/**
 * The drafts of supplier documents on the device. Every document that the editor opens lives there, and every change
 * goes into the draft at once. A draft is named by its `localId`: the service's id, or one made here for a document that
 * the service does not know yet. All operations reject when the device could not do them.
 */
@Injectable({ providedIn: 'root' })
export class DocumentDraft {
  private readonly store = inject(SupplierMgmtService);
  private readonly headers = inject(HeaderJournal);
  private readonly journal = inject(LineJournal);

  /**
   * Stores a document of the service with all that belongs to it, or nothing, and tells its `localId`. The draft that it
   * replaces goes in the same step.
   */
  async make(document: Transaction, replacedId?: string | null): Promise<string> {
    const received = receivedDocument(document);
    const localId = await this.store.copyDocument(received, replacedId);
    // These lines bear the ids of every earlier draft.
    this.journal.forget(received.transactionLines.flatMap(({ id }) => id ?? []));
    this.headers.forget([localId]);
    return localId;
  }

  /** Null when the device has no such draft; of any outlet unless one is named. */
  async read(localId: string, outletId?: string): Promise<DraftedDocument | null> {
    await this.catchUp();
    const copy = await this.store.getDocumentCopy(localId);
    if (!copy || (outletId && copy.header.outletId !== outletId)) return null;
    const checkOf = new Map(copy.checks.map((check) => [check.transactionLineId, check]));
    return {
      header: documentHeader({ ...copy.header, ...(this.headers.unsaved(localId) as object) }),
      lines: copy.lines.map((line) => ({
        ...documentLine(line),
        haccpTemperatureCheck: (checkOf.get(line.localId) ??
          null) as DeliveryTemperatureCheck | null,
        ...this.unsavedOf(line.localId),
      })),
      removedLines: copy.deletedLines.map(documentLine),
    };
  }

  /** What could not be stored is kept, and tried again with the next change or reading. */
  storeHeader(localId: string, changes: Partial<DocumentHeader>): Promise<void> {
    const { refundReason, ...others } = changes;
    const reason = refundReason && { refundReason: toJson(refundReason) };
    return this.headers.write(localId, { ...others, ...reason });
  }

  /** Tries once more to store what could not be stored. While that is false, a draft is not what the person typed. */
  async catchUp(): Promise<boolean> {
    const tries = [this.headers.catchUp(), this.journal.catchUp()];
    return (await Promise.allSettled(tries)).every(({ status }) => status === 'fulfilled');
  }

  /** Takes a line that the draft does not have yet. */
  async addLine(line: DocumentLine): Promise<void> {
    await this.store.addTransactionLine(line.localId, { ...line });
  }

  /** What could not be stored is kept, and tried again with the next reading. A temperature and what it means are one. */
  storeLine(
    localId: string,
    { haccpTemperatureCheck: checkOfLine, ...changes }: LineChanges,
  ): Promise<void> {
    return this.journal.write(localId, { ...changes, ...(checkOfLine && { checkOfLine }) });
  }

  /** Takes a line out with its temperature; the submission reports it when the service still has it. */
  async removeLine({ localId, newLine }: DocumentLine): Promise<void> {
    await this.store.removeTransactionLine(localId, !newLine);
    this.journal.forget([localId]);
  }

  /** Deletes the draft with all that belongs to it, or nothing. */
  delete(localId: string): Promise<void> {
    return this.store.removeTransaction(localId);
  }

  private unsavedOf(localId: string): LineChanges {
    const { checkOfLine, ...changes } = this.journal.unsaved(localId) ?? {};
    return { ...changes, ...(checkOfLine && { haccpTemperatureCheck: checkOfLine }) };
  }
}
