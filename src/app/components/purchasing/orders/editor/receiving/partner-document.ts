/*
 * Shows the supplier's reference and totals as editable fields, with the system's own reference
 * read-only. The fields are bound to a header read once, while each keystroke goes to the shared
 * header signal and then to the stored copy. Faults are worked out from the signal, so they follow
 * the typing.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { moneyFault } from '../../../../../core/format/amounts';
import { CurrencyLoadService } from '../../../../../core/format/currency-load.service';
import { Fault } from '../../../../../core/widgets/fields/fault';
import { OrderCopy } from '../order-copy';
import { OrderInHand } from '../order-in-hand';
import { PARTNER_TOTALS } from '../order-records';

/**
 * Taken from the entries of `PARTNER_TOTALS`, so the template's loop and the fields `change`
 * accepts stay in step.
 */
type Total = (typeof PARTNER_TOTALS)[number]['field'];

/** The reference and the totals of the document that the supplier sent with the goods. */
@Component({
  selector: 'partner-document',
  imports: [Fault, IonInput],
  template: `
    <ion-input
      fill="outline"
      labelPlacement="stacked"
      [label]="inHand.requiresPartnerReference() ? 'Partner Ref *' : 'Partner Ref'"
      [placeholder]="inHand.requiresPartnerReference() ? 'required' : ''"
      [value]="header.yourRef"
      (ionInput)="change('yourRef', $event.detail.value ?? '')"
    />
    @for (total of totals; track total.field) {
      <ion-input
        fill="outline"
        labelPlacement="stacked"
        inputmode="decimal"
        [label]="total.label"
        [fault]="faultOf(total.field)"
        [value]="header[total.field]"
        (ionInput)="change(total.field, $event.detail.value ?? '')"
      >
        <span slot="start" aria-hidden="true">{{ currency() }}</span>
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
      grid-template-columns: repeat(auto-fit, minmax(140px, 1fr));
      gap: var(--space-3);
    }
    span {
      color: var(--ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PartnerDocument {
  private readonly copy = inject(OrderCopy);
  /**
   * The header must be loaded before this component is created, as the next field reads it without
   * a null check.
   */
  protected readonly inHand = inject(OrderInHand);
  /** As the fields begin; from then on they hold what is typed, "12." too. */
  protected readonly header = this.inHand.header()!;

  protected readonly totals = PARTNER_TOTALS;

  protected readonly currency = inject(CurrencyLoadService).symbol;

  protected faultOf(field: Total): string {
    // Reads the live signal, not `header`, which would keep judging the first value. A missing
    // total is checked as empty text.
    return moneyFault(String(this.inHand.header()?.[field] ?? ''));
  }

  /** What is no amount stays as it was typed until somebody mends it, over a restart too. */
  protected change(field: Total | 'yourRef', text: string): void {
    // Only the field typed in is stored, under its own name: typing "12." in a total gives that
    // one key with the text "12.".
    const changes = { [field]: text };
    // The signal changes before the copy is written, so a failed write is logged and the typed
    // text stays in the order in hand.
    this.inHand.header.update((header) => header && { ...header, ...changes });
    this.copy.storeHeader(this.inHand.localId, changes).catch(console.error);
  }
}
