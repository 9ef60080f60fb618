import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { alertCircleOutline } from 'ionicons/icons';
import { amountIn } from '../../../../../core/format/amounts';
import { OrderCopy } from '../order-copy';
import { OrderInHand } from '../order-in-hand';
import type { OrderHeader } from '../order-records';

addIcons({ alertCircleOutline });

type Total = 'partnerNetTransactionTotal' | 'partnerTaxTransactionTotal';

/** The reference and the totals of the document that the supplier sent with the goods. */
@Component({
  selector: 'partner-document',
  imports: [IonIcon, IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      [label]="inHand.requiresPartnerReference() ? 'Partner Ref *' : 'Partner Ref'"
      [placeholder]="inHand.requiresPartnerReference() ? 'required' : ''"
      [value]="header.yourRef"
      (ionInput)="change({ yourRef: $event.detail.value ?? '' })"
    />
    @for (total of totals; track total.field) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        inputmode="decimal"
        [label]="total.label"
        [value]="header[total.field]"
        (ionInput)="changeTotal(total.field, $event.detail.value ?? '')"
      >
        @if (unreadable().includes(total.field)) {
          <ion-icon
            slot="end"
            name="alert-circle-outline"
            color="danger"
            aria-label="Not a number"
          />
        }
      </ion-input>
    }
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      label="System Ref"
      readonly
      [value]="header.ourRef"
    />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: var(--space-3);
    }
    @media (min-width: 640px) {
      :host {
        grid-template-columns: repeat(4, 1fr);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerDocument {
  private readonly copy = inject(OrderCopy);
  protected readonly inHand = inject(OrderInHand);
  /** As the fields begin; from then on they hold what is typed, "12." too. */
  protected readonly header = this.inHand.header()!;

  protected readonly totals: { label: string; field: Total }[] = [
    { label: 'Partner Net', field: 'partnerNetTransactionTotal' },
    { label: 'Partner Tax', field: 'partnerTaxTransactionTotal' },
  ];
  /** Such a total does not reach the service. */
  protected readonly unreadable = signal<readonly Total[]>([]);

  protected changeTotal(field: Total, text: string): void {
    const total = text.trim() ? amountIn(text) : null;
    const others = this.unreadable().filter((its) => its !== field);
    this.unreadable.set(text.trim() && total === null ? [...others, field] : others);
    this.change({ [field]: total });
  }

  protected change(changes: Partial<Pick<OrderHeader, Total | 'yourRef'>>): void {
    this.inHand.header.update((header) => header && { ...header, ...changes });
    this.copy.storeHeader(this.inHand.localId, changes).catch(console.error);
  }
}
