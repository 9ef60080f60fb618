/*
 * Shows one row of the document's list and passes on what is done to it. Text typed into the
 * quantity goes to the row's `typed` signal at once and to `DocumentLines` for storing, while the
 * other actions open the line editor or remove the row. The line itself is only read here, through
 * computed signals.
 */
import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { selectText } from '../../../../core/widgets/fields/select-text';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { DocumentInHand } from './document-in-hand';
import { DocumentLineEdit } from './document-line-edit';
import { DocumentLines, type DocumentRow } from './document-lines';
import { LineTemperature } from './temperatures/line-temperature';

/** A product of the document. */
@Component({
  selector: 'document-line',
  imports: [
    DecimalPipe,
    IonInput,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    LineTemperature,
    RowAction,
  ],
  templateUrl: './document-line.view.html',
  styleUrl: './document-line.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentLineRow {
  readonly row = input.required<DocumentRow>();

  private readonly lines = inject(DocumentLines);
  private readonly lineEdit = inject(DocumentLineEdit);
  protected readonly inHand = inject(DocumentInHand);

  protected readonly line = computed(() => this.row().line());
  /**
   * The document type decides which quantity of the line is shown.
   */
  protected readonly quantity = computed(() => this.line()[this.inHand.type!.quantity]);
  /** The service does not have the document: its quantities are typed into the list. */
  protected readonly isTypedHere = computed(
    () => !this.inHand.header()?.id && this.inHand.canChangeLines(),
  );
  /**
   * Typed text goes before the stored quantity, so that an unfinished "2." is not rewritten as "2"
   * under the cursor. A line without a quantity shows 0.
   */
  protected readonly quantityText = computed(
    () => this.row().typed() ?? String(this.quantity() ?? 0),
  );

  /** Zero gives way to what is typed. */
  protected async entered(field: IonInput): Promise<void> {
    // Fixes the present text as typed: "0" becomes an empty field, "7" stays "7".
    this.row().typed.set(this.quantityText() === '0' ? '' : this.quantityText());
    if (this.inHand.type!.quantity === 'quantityOut') await selectText(field);
  }

  protected type(text: string): void {
    this.row().typed.set(text);
    void this.lines.updateProductOrdered(this.row(), text);
  }

  /** What is no number stays for the person to mend. */
  protected left(): void {
    // Clearing the typed text brings the stored quantity back into view. With an error the text
    // remains, so the mistake can be seen.
    if (!this.row().error()) this.row().typed.set(null);
  }

  protected edit(): void {
    void this.lineEdit.edit(this.row());
  }

  protected remove(): void {
    void this.lines.remove(this.row());
  }
}
