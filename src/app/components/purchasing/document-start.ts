import { ChangeDetectionStrategy, Component, input, model, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { Supplier } from '../../../common/transactions/suppliers.service';

addIcons({ addOutline });

/** Begins an order or another document for a chosen supplier or outlet. */
@Component({
  selector: 'document-start',
  imports: [IonButton, IonIcon, IonSelect, IonSelectOption],
  template: `
    <ion-select
      interface="popover"
      fill="outline"
      labelPlacement="stacked"
      [label]="label()"
      [placeholder]="placeholder()"
      [value]="partnerId()"
      (ionChange)="partnerId.set($event.detail.value)"
    >
      @for (partner of partners(); track partner.id) {
        <ion-select-option [value]="partner.id">{{ partner.name }}</ion-select-option>
      }
    </ion-select>
    <ion-button [disabled]="!partnerId() || !isAllowed()" (click)="begun.emit(partnerId()!)">
      <ion-icon slot="start" name="add-outline" aria-hidden="true" />
      {{ document() }}
    </ion-button>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: var(--space-3);
      align-items: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentStart {
  /** What is begun, as the button says it. */
  readonly document = input.required<string>();
  readonly partners = input.required<readonly Pick<Supplier, 'id' | 'name'>[] | null>();
  readonly partnerId = model.required<string | null>();
  readonly isAllowed = input.required<boolean>();
  readonly label = input('Supplier');
  readonly placeholder = input('Select Supplier');
  /** Emits the partner's id. */
  readonly begun = output<string>();
}
