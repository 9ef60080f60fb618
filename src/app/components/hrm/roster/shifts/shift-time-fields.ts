/*
 * Shows the fields for the start and the end of a shift and hands each input straight to the
 * parent through two-way models. It keeps no state of its own and checks nothing: an emptied field
 * becomes an empty string, and an end before the start is passed on as it is.
 */
import { ChangeDetectionStrategy, Component, model } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';

/** From when to when a shift is, or until closing. Times are such as "09:05", and empty when they are none. */
@Component({
  selector: 'shift-time-fields',
  imports: [IonButton, IonInput],
  template: `
    <ion-input
      type="time"
      step="60"
      fill="outline"
      labelPlacement="stacked"
      label="Start Time *"
      [value]="start()"
      (ionInput)="start.set($event.detail.value ?? '')"
    />
    <div class="end">
      @if (toClose()) {
        <p>End Time *<strong>Until Closing</strong></p>
        <ion-button fill="outline" (click)="toClose.set(false)">Enter Time</ion-button>
      } @else {
        <ion-input
          type="time"
          step="60"
          fill="outline"
          labelPlacement="stacked"
          label="End Time *"
          [value]="end()"
          (ionInput)="end.set($event.detail.value ?? '')"
        />
        <ion-button fill="outline" (click)="toClose.set(true)">Until Closing</ion-button>
      }
    </div>
  `,
  styles: `
    :host,
    .end {
      display: grid;
      gap: var(--space-3);
    }
    .end {
      grid-template-columns: 1fr 148px;
      align-items: center;
    }
    p {
      display: grid;
      gap: var(--space-1);
      align-content: center;
      min-height: 56px;
      padding: 0 var(--space-4);
      margin: 0;
      font-size: var(--text-small);
    }
    strong {
      font-size: var(--text);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftTimeFields {
  readonly start = model.required<string>();
  /**
   * Keeps its value while the shift runs until closing, so the earlier time is back when a time is
   * to be entered again.
   */
  readonly end = model.required<string>();
  /**
   * Decides which of the two is drawn, the text or the field for the end.
   */
  readonly toClose = model.required<boolean>();
}
