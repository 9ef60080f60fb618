import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { DocumentTax } from './document-tax';

addIcons({ closeOutline });

@Component({
  selector: 'document-tax-dialog',
  imports: [
    AmountField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonModal,
    IonTitle,
    IonToolbar,
  ],
  template: `
    <ion-modal
      [backdropDismiss]="false"
      [isOpen]="!!tax.currentTax()"
      (ionModalDidDismiss)="tax.close()"
    >
      <ng-template>
        <ion-header>
          <ion-toolbar>
            <ion-title>Edit Tax</ion-title>
            <ion-buttons slot="end">
              <ion-button aria-label="Close" (click)="tax.close()">
                <ion-icon slot="icon-only" name="close-outline" aria-hidden="true" />
              </ion-button>
            </ion-buttons>
          </ion-toolbar>
        </ion-header>
        <ion-content>
          <div class="column">
            <h2>{{ tax.currentTax()?.lineItemDescription }}</h2>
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
          </div>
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
export class DocumentTaxDialog {
  protected readonly tax = inject(DocumentTax);
}
