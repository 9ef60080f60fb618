/*
 * Connects the dialog's template to `DocumentLineEdit`, which holds the values and does the
 * saving. The component keeps no state of its own; its two methods only write the parts of a
 * custom size back into the `custom` signal there.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { amountFault } from '../../../../core/format/amounts';
import { EditDialog } from '../../../../core/widgets/edit-dialog';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { DocumentInHand } from './document-in-hand';
import { DocumentLineEdit } from './document-line-edit';
import type { CustomSize } from './document-sizes';

/** The dialog for one product: its size, cost and quantity. */
@Component({
  selector: 'document-line-dialog',
  imports: [AmountField, ChoiceField, EditDialog, Fault, IonButton, IonInput],
  templateUrl: './document-line-dialog.view.html',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
    .custom {
      display: grid;
      grid-template-columns: 1fr 1fr 1.4fr;
      gap: var(--space-2);
    }
    .total {
      display: flex;
      justify-content: space-between;
      margin: 0;
      font-size: var(--text-large);
      font-weight: 650;
      font-variant-numeric: tabular-nums;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentLineDialog {
  protected readonly edit = inject(DocumentLineEdit);
  protected readonly inHand = inject(DocumentInHand);
  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly amountFault = amountFault;

  /**
   * Merges into a new object, which makes the signal notify: `{ caseSize: '12' }` leaves the pack
   * size and the unit as they were.
   */
  protected changeCustom(changes: Partial<CustomSize>): void {
    this.edit.custom.update((size) => ({ ...size, ...changes }));
  }

  /**
   * An id that is not among the product's units clears the unit.
   */
  protected chooseUnit(id: string): void {
    const unit = this.edit.productUnitsList().find((one) => one.id === id) ?? null;
    this.changeCustom({ unit });
  }
}
