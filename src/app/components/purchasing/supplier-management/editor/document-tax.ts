/*
 * Lets a person edit the tax line of the document in hand, or add one that the service proposes.
 * Both ways end in show, which sets the signals of the dialog; save then changes the row or adds
 * the line, depending on whether a row was remembered.
 */
import { inject, Injectable, signal } from '@angular/core';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { SupplierDocumentsService } from '../../../../../common/transactions/supplier-documents.service';
import type { TransactionLine } from '../../../../../common/transactions/transaction-records';
import { Clock } from '../../../../core/clock';
import { lineLocalId } from '../../../../core/database/local-ids';
import { numberIn } from '../../../../core/database/rows';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { DocumentInHand } from './document-in-hand';
import { DocumentLines, type DocumentRow } from './document-lines';

const NOT_ADDED = {
  title: 'Error',
  text: 'The tax could not be loaded. Please make sure that you have connection and try again.',
};
const NOT_STORED = {
  title: 'Error',
  text: 'The tax could not be saved on this device. Please try again.',
};

/** The tax line in its dialog. A document that has one gets no second. */
@Injectable()
export class DocumentTax {
  private readonly storage = inject(LocalStorageService);
  private readonly clock = inject(Clock);
  private readonly dialogs = inject(Dialogs);
  private readonly client = inject(SupplierDocumentsService);
  private readonly inHand = inject(DocumentInHand);
  private readonly lines = inject(DocumentLines);

  /** Where the line stands in the list; a proposed one is not there yet. */
  private row: DocumentRow | null = null;
  /**
   * Turns away a second save while the first is being stored, which could otherwise add the tax
   * twice.
   */
  private isSaving = false;

  readonly currentTax = signal<TransactionLine | null>(null);
  /** NaN while it is no amount. */
  readonly amount = signal<number | null>(null);

  async showAddTaxModal(): Promise<void> {
    // With several taxes, the last one opens.
    const row = this.lines.taxes().at(-1);
    if (row) return this.edit(row);
    const header = this.inHand.header();
    if (!header) return;
    const hideLoading = this.dialogs.showLoading();
    const line = await this.client
      .getNewTaxLine({
        transactionId: header.id,
        companyId: this.storage.get('currentCompanyId') ?? '',
        transactionNetAmount: header.netTotal,
        partnerCompanyId: header.partnerCompanyId,
      })
      .catch(() => null);
    hideLoading();
    // Another document may have come in hand during the request; the answer belongs to the former
    // one and is dropped.
    if (header.localId !== this.inHand.localId) return;
    if (line) this.show({ ...line, newLine: true }, null);
    else await this.dialogs.alert(NOT_ADDED);
  }

  edit(row: DocumentRow): void {
    this.show(row.line(), row);
  }

  close(): void {
    this.currentTax.set(null);
  }

  /** Nothing typed is no tax; null for what is no number. */
  get typedAmount(): number | null {
    // An empty field counts as 0. NaN and negative amounts both fail the comparison and give null,
    // so -1 cannot be saved.
    const amount = this.amount() ?? 0;
    return amount >= 0 ? amount : null;
  }

  async save(): Promise<void> {
    const line = this.currentTax();
    const taxAmount = this.typedAmount;
    if (!line || taxAmount === null || this.isSaving) return;
    this.isSaving = true;
    try {
      // A row that is in the list keeps its other fields; only the amount changes.
      if (this.row) await this.lines.change(this.row, { taxAmount });
      else {
        await this.lines.add({
          ...line,
          taxAmount,
          localId: lineLocalId(line, this.clock.now()),
          transactionId: this.inHand.localId,
          dirtyLine: true,
        });
      }
      // Reached only after storing worked: on failure the dialog stays open with what was typed.
      this.close();
    } catch (error) {
      console.error(error);
      void this.dialogs.alert(NOT_STORED);
    } finally {
      this.isSaving = false;
    }
  }

  private show(line: TransactionLine, row: DocumentRow | null): void {
    // Null here makes save add a line instead of changing one.
    this.row = row;
    this.amount.set(numberIn(line.taxAmount));
    this.currentTax.set(line);
  }
}
