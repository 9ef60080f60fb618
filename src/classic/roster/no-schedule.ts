import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { CalendarShift } from './calendar-shift';

/** In place of a shift that the calendar has not opened, such as after a reload. */
@Component({
  selector: 'no-schedule',
  imports: [IonButton],
  template: `
    <p class="empty-note">This shift can be opened from the schedule</p>
    <ion-button expand="block" (click)="calendar.openCalendar()">Open Schedule</ion-button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoSchedule {
  protected readonly calendar = inject(CalendarShift);
}
