import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { Fault } from '../../../../core/widgets/fields/fault';
import { AdjustmentLineEdit } from './adjustment-line-edit';

addIcons({ closeOutline });

/** The dialog for one product: how much of it goes to waste. */
@Component({
  selector: 'adjustment-line-dialog',
  imports: [
    ChoiceField,
    Fault,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonModal,
    IonTitle,
    IonToolbar,
  ],
  template: `
    <ion-modal
      [backdropDismiss]="false"
      [isOpen]="!!edit.line()"
      (ionModalDidDismiss)="edit.close()"
    >
      <ng-template>
        <ion-header>
          <ion-toolbar>
            <ion-title>Edit Product</ion-title>
            <ion-buttons slot="end">
              <ion-button aria-label="Close" (click)="edit.close()">
                <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
              </ion-button>
            </ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          @if (edit.line(); as line) {
            <div class="column">
              <h2>{{ line.lineItemDescription }}</h2>
              @if (edit.isSale()) {
                <ion-input
                  fill="outline"
                  labelPlacement="stacked"
                  label="Unit *"
                  value="Unit"
                  readonly
                />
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
            </div>
          }
        </ion-content>
      </ng-template>
    </ion-modal>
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
  protected readonly edit = inject(AdjustmentLineEdit);
}
