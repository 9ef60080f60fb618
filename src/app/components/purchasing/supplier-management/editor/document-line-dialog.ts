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
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DocumentInHand } from './document-in-hand';
import { CUSTOM, DocumentLineEdit } from './document-line-edit';
import type { CustomSize } from './document-sizes';

addIcons({ closeOutline });

/** The dialog for one product: its size, cost and quantity. */
@Component({
  selector: 'document-line-dialog',
  imports: [
    AmountField,
    ChoiceField,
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
  protected readonly customText = CUSTOM;

  protected changeCustom(changes: Partial<CustomSize>): void {
    this.edit.custom.update((size) => ({ ...size, ...changes }));
  }

  protected chooseUnit(id: string): void {
    const unit = this.edit.productUnitsList().find((one) => one.id === id) ?? null;
    this.changeCustom({ unit });
  }
}
