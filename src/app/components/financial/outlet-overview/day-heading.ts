import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { chevronBack, chevronForward } from 'ionicons/icons';
import { ConvertLocalDateToUserLocalePipe } from '../../../core/format/display.pipes';
import { isCalendarDay } from '../../../core/format/local-day';
import { OutletDay } from '../outlet-day';

addIcons({ chevronBack, chevronForward });

/** The outlet and the day on show, with the ways to other days. `<day-heading choosable />` takes any date. */
@Component({
  selector: 'day-heading',
  imports: [ConvertLocalDateToUserLocalePipe, IonButton, IonIcon, IonInput],
  template: `
    <h2>{{ day.outletName() }}</h2>
    <div>
      <ion-button fill="clear" aria-label="Previous day" (click)="day.moveBy(-1)">
        <ion-icon slot="icon-only" name="chevron-back" aria-hidden="true" />
      </ion-button>
      @if (choosable()) {
        <ion-input
          #field
          type="date"
          fill="outline"
          aria-label="Date"
          [value]="day.date()"
          (ionChange)="choose($event.detail.value)"
          (ionBlur)="field.value = day.date()"
        />
      } @else {
        <span>{{ day.date() | convertLocalDateToUserLocale }}</span>
      }
      <ion-button fill="clear" aria-label="Next day" (click)="day.moveBy(1)">
        <ion-icon slot="icon-only" name="chevron-forward" aria-hidden="true" />
      </ion-button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-1);
      text-align: center;
    }
    h2 {
      min-height: 1.3em;
      margin: 0;
      font-size: var(--text-large);
      line-height: 1.3;
    }
    div {
      display: grid;
      grid-template-columns: 48px minmax(0, 180px) 48px;
      gap: var(--space-2);
      align-items: center;
      justify-content: center;
      min-height: 56px;
    }
    ion-button {
      width: 48px;
      height: 48px;
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayHeading {
  protected readonly day = inject(OutletDay);
  readonly choosable = input(false, { transform: booleanAttribute });

  /** An emptied field changes nothing, and shows the day again once it is left. */
  protected choose(date: unknown): void {
    if (isCalendarDay(date) && date !== this.day.date()) this.day.moveTo(date);
  }
}
