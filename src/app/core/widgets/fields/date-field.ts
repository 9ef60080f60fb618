import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { Fault, type FaultText } from './fault';

/**
 * A calendar day as "yyyy-MM-dd"; an emptied field gives ''.
 *
 *     <date-field label="End Date" [value]="endDate()" (changed)="endDate.set($event)" />
 */
@Component({
  selector: 'date-field',
  imports: [Fault, IonInput],
  template: `
    <ion-input
      type="date"
      fill="outline"
      labelPlacement="stacked"
      placeholder="yyyy-MM-dd"
      [label]="label()"
      [fault]="fault()"
      [value]="value()"
      (ionInput)="changed.emit($event.detail.value ?? '')"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DateField {
  readonly label = input.required<string>();
  readonly value = input.required<string | null | undefined>();
  readonly fault = input<FaultText>();
  readonly changed = output<string>();
}
