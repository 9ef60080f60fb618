/*
 * Asks for the date of a merged count. The choice goes straight into a writable signal that the
 * opener provides under `COUNT_DATE`, so the opener reads it there.
 */
import {
  ChangeDetectionStrategy,
  Component,
  inject,
  InjectionToken,
  type WritableSignal,
} from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';

/** The date of the merged count, "yyyy-MM-dd". */
export const COUNT_DATE = new InjectionToken<WritableSignal<string>>('count date');

@Component({
  selector: 'merge-counts-popup',
  imports: [IonInput],
  template: `
    <p>Please select the stock count date</p>
    <ion-input
      type="date"
      fill="outline"
      labelPlacement="stacked"
      label="Count Date:"
      [value]="countDate()"
      (ionChange)="countDate.set($event.detail.value || countDate())"
    />
    <p>Are you sure you want merge these counts?</p>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MergeCountsPopup {
  /**
   * Holds a date throughout: clearing the field gives an empty value, and the template then keeps
   * the former date.
   */
  protected readonly countDate = inject(COUNT_DATE);
}
