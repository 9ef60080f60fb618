/*
 * Shows the line held by AdjustmentLineEdit and passes what people do back to it. The component
 * has no state of its own: the dialog is open as long as edit.line() is not null, so closing it
 * means clearing that signal. A product for sale gets a fixed, read-only unit, others a choice
 * from edit.units(). Input goes straight into the signals of the edit, and the adjustment changes
 * on Save alone.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { EditDialog } from '../../../../core/widgets/edit-dialog';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { AdjustmentLineEdit } from './adjustment-line-edit';

/** The dialog for one product: how much of it goes to waste. */
@Component({
  selector: 'adjustment-line-dialog',
  imports: [ChoiceField, EditDialog, Fault, IonButton, IonInput],
  template: `
    <edit-dialog heading="Edit Product" [isOpen]="!!edit.line()" (closed)="edit.close()">
      @if (edit.line(); as line) {
        <h2>{{ line.lineItemDescription }}</h2>
        @if (edit.isSale()) {
          <ion-input fill="outline" labelPlacement="stacked" label="Unit *" value="Unit" readonly />
        } @else {
          <choice-field
            label="Unit *"
            text="description"
            placeholder="Required"
            [options]="edit.units()"
            [value]="edit.unitId()"
            (chosen)="edit.unitId.set($event)"
          />
        }
        <ion-input
          fill="outline"
          labelPlacement="stacked"
          label="Quantity *"
          placeholder="Required"
          inputmode="decimal"
          [fault]="edit.quantityFault()"
          [value]="edit.quantity()"
          (ionInput)="edit.quantity.set($event.detail.value ?? '')"
          (ionBlur)="edit.touchQuantity()"
        />
        <ion-button expand="block" (click)="edit.save()">Save</ion-button>
        <ion-button expand="block" fill="outline" (click)="edit.close()">Cancel</ion-button>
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
export class AdjustmentLineDialog {
  /**
   * Not provided here, so it has to come from the screen around the dialog.
   * WasteAdjustmentEditCtrl provides it and opens lines on the same instance that this template
   * reads.
   */
  protected readonly edit = inject(AdjustmentLineEdit);
}
