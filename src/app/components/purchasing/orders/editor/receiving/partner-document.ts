import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { AmountField } from '../../../../../core/widgets/fields/amount-field';
import { OrderCopy } from '../order-copy';
import { OrderInHand } from '../order-in-hand';
import { type OrderHeader, PARTNER_TOTALS } from '../order-records';

type Total = (typeof PARTNER_TOTALS)[number]['field'];

/** The reference and the totals of the document that the supplier sent with the goods. */
@Component({
  selector: 'partner-document',
  imports: [AmountField, IonInput],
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
      <amount-field
        [label]="total.label"
        [amount]="header[total.field]"
        (entered)="changeTotal(total.field, $event)"
      />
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
      grid-template-columns: repeat(auto-fit, minmax(140px, 1fr));
      gap: var(--space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerDocument {
  private readonly copy = inject(OrderCopy);
  protected readonly inHand = inject(OrderInHand);
  /** As the fields begin; from then on they hold what is typed, "12." too. */
  protected readonly header = this.inHand.header()!;

  protected readonly totals = PARTNER_TOTALS;

  /** What is no amount stays one that somebody has to mend, over a restart too. */
  protected changeTotal(field: Total, total: number | null): void {
    this.change({ [field]: total }, { [field]: Number.isNaN(total) ? 'NaN' : total });
  }

  protected change(
    changes: Partial<Pick<OrderHeader, Total | 'yourRef'>>,
    held: Partial<Record<Total | 'yourRef', string | number | null>> = changes,
  ): void {
    this.inHand.header.update((header) => header && { ...header, ...changes });
    this.copy.storeHeader(this.inHand.localId, held).catch(console.error);
  }
}
