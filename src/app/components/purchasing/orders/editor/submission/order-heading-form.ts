/*
 * Offers the due date as a date field, locked in view mode, and hands a changed value to
 * `OrderHeading`, which checks and stores it. The header signal feeds the field, so a date that is
 * turned down there disappears here too.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { DeviceFacts } from '../../../../../../platform/ports';
import { Clock } from '../../../../../core/clock';
import { OrderInHand } from '../order-in-hand';
import { OrderHeading } from './order-heading';

/** The order's due date. */
@Component({
  selector: 'order-heading-form',
  imports: [IonInput],
  template: `
    <ion-input
      type="date"
      fill="outline"
      labelPlacement="stacked"
      label="Due Date"
      [min]="isAndroid ? clock.today() : undefined"
      [disabled]="inHand.mode() === 'view'"
      [value]="inHand.header()?.dueDate ?? ''"
      (ionChange)="isAndroid && changed($event.target)"
      (ionBlur)="changed($event.target)"
    />
  `,
  styles: `
    ion-input {
      text-align: start;
    }
    /* It is still there to be read. */
    ion-input.input-disabled {
      opacity: 1;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderHeadingForm {
  private readonly heading = inject(OrderHeading);
  protected readonly inHand = inject(OrderInHand);
  protected readonly clock = inject(Clock);
  /** Elsewhere the field tells every turn of its wheel and every digit, so that only its last value counts. */
  protected readonly isAndroid = inject(DeviceFacts).platform === 'android';

  /**
   * On Android both change and blur arrive here. After 2027-01-04 is picked, `updateDueDate` puts
   * it in the header before its first wait, so the blur finds the same value and does nothing. A
   * cleared field and a null due date both compare as empty text.
   */
  protected changed({ value }: HTMLIonInputElement): void {
    const dueDate = String(value ?? '');
    if (dueDate !== (this.inHand.header()?.dueDate ?? '')) void this.heading.updateDueDate(dueDate);
  }
}
