import { ChangeDetectionStrategy, Component, computed, input, model, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { addOutline } from 'ionicons/icons';
import type { Supplier } from '../../../common/transactions/suppliers.service';
import { ChoiceField } from '../../core/widgets/fields/choice-field';

addIcons({ addOutline });

/** Begins an order or another document for a chosen supplier or outlet. */
@Component({
  selector: 'document-start',
  imports: [ChoiceField, IonButton, IonIcon],
  template: `
    <choice-field
      [label]="label()"
      [options]="partners()"
      text="name"
      [placeholder]="isWaiting() ? 'Loading …' : placeholder()"
      [disabled]="isWaiting()"
      [value]="partnerId()"
      (chosen)="partnerId.set($event)"
    />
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
  /** The partners are on their way. */
  readonly isLoading = input(false);
  readonly partnerId = model.required<string | null>();
  readonly isAllowed = input.required<boolean>();
  readonly label = input('Supplier');
  readonly placeholder = input('Select Supplier');
  /** Emits the partner's id. */
  readonly begun = output<string>();

  protected readonly isWaiting = computed(() => this.isLoading() && !this.partners());
}
