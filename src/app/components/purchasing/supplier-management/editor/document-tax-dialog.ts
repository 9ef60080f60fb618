/*
 * Shows the amount of one tax line for editing while DocumentTax has a current tax. Typing goes
 * straight into its amount signal, and Save stays disabled while typedAmount is null.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { EditDialog } from '../../../../core/widgets/edit-dialog';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { DocumentTax } from './document-tax';

@Component({
  selector: 'document-tax-dialog',
  imports: [AmountField, EditDialog, IonButton],
  template: `
    <edit-dialog heading="Edit Tax" [isOpen]="!!tax.currentTax()" (closed)="tax.close()">
      @if (tax.currentTax(); as line) {
        <h2>{{ line.lineItemDescription }}</h2>
        <amount-field
          label="Amount *"
          placeholder="Required"
          [amount]="tax.amount()"
          (entered)="tax.amount.set($event)"
        />
        <ion-button expand="block" [disabled]="tax.typedAmount === null" (click)="tax.save()">
          Save
        </ion-button>
        <ion-button expand="block" fill="outline" (click)="tax.close()">Cancel</ion-button>
      }
    </edit-dialog>
  `,
  styles: `
    h2 {
      margin: 0;
      font-size: var(--text-large);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentTaxDialog {
  /**
   * Holds the whole state of the dialog. DocumentTax is not provided in root, so an injector above
   * has to provide it, and whoever opens the dialog must get the same instance.
   */
  protected readonly tax = inject(DocumentTax);
}
