/*
 * Draws the buttons under one line and colours the first by the verdict on its temperature. That
 * button is there only for a line with a temperature limit. A tap hands the whole row to a
 * service; a new temperature comes back through the sheet into the row's line signal, and the
 * values computed from it redraw the button.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { alertCircleOutline, checkmarkOutline, thermometerOutline } from 'ionicons/icons';
import type { OrderRow } from '../order-sheet';
import { hasNewTemperature } from '../submission/receipt-checks';
import { DeliveryTemperatures } from './delivery-temperatures';
import { OrderReceiving } from './order-receiving';

// Ionicons also registers a camel-case key in its dashed form, which is how checkmarkOutline is
// found as checkmark-outline in the template.
addIcons({ alertCircleOutline, checkmarkOutline, thermometerOutline });

/** Below a product that is received: its temperature, batch and use-by date. */
@Component({
  selector: 'delivery-details',
  imports: [IonButton, IonIcon],
  template: `
    @if (line().deliveryTemperatureLimitId) {
      <ion-button
        [fill]="isCompliant() === null ? 'outline' : 'solid'"
        [color]="isCompliant() === false ? 'danger' : undefined"
        [class.compliant]="isCompliant()"
        (click)="temperatures.haccpCheck(row())"
      >
        @switch (isCompliant()) {
          @case (true) {
            <ion-icon name="checkmark-outline" aria-hidden="true" />
            Temperature Compliant
          }
          @case (false) {
            <ion-icon name="alert-circle-outline" aria-hidden="true" />
            Temperature Non-Compliant
          }
          @default {
            <ion-icon name="thermometer-outline" color="danger" aria-hidden="true" />
            Temperature
          }
        }
      </ion-button>
    }
    <ion-button fill="outline" (click)="receiving.additionalInfo(row())"
      >Additional Info</ion-button
    >
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-2);
      align-items: center;
    }
    ion-button {
      --padding-end: var(--space-2);
      --padding-start: var(--space-2);
      min-height: 48px;
      margin: 0;
      font-size: var(--text-small);
    }
    .compliant {
      --background: var(--success-soft);
      --color: var(--success);
    }
    ion-icon {
      margin-right: var(--space-1);
      font-size: 1.25rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryDetails {
  readonly row = input.required<OrderRow>();

  protected readonly temperatures = inject(DeliveryTemperatures);
  protected readonly receiving = inject(OrderReceiving);

  /**
   * Reads two signals, the input and the line within the row. It therefore follows both a row that
   * is replaced by a new listing and a change inside the same row.
   */
  protected readonly line = computed(() => this.row().line());
  /** Null before a temperature of this delivery has been judged. */
  protected readonly isCompliant = computed(() => {
    const line = this.line();
    // A check left from an earlier delivery yields null even if it was compliant. So does a new
    // check without a verdict, such as { temperature: 4 }. The template compares with null and
    // false strictly, so undefined must not get through.
    return hasNewTemperature(line) ? (line.haccpTemperatureCheck?.compliant ?? null) : null;
  });
}
