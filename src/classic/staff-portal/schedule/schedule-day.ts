/*
 * Shows the shift that ScheduleService holds as the current event, with links to release or swap
 * it. This screen takes no id from its address, so the choice must be made before it opens.
 * Without one it shows a note and a link to the calendar instead.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonList } from '@ionic/angular/ion-list';
import { ShiftRow } from '../../../app/components/hrm/own-schedule/shift-row';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { PortalLinks } from '../portal-links';
import { ScheduleService } from './schedule.service';

/** The shift that was tapped in the calendar. */
@Component({
  selector: 'schedule-day',
  imports: [FrameTitle, IonContent, IonList, PortalLinks, ShiftRow],
  template: `
    <ng-container *frameTitle>Schedule</ng-container>
    <ion-content>
      <div class="column">
        @if (schedule.getCurrentEvent(); as shift) {
          <ion-list lines="none">
            <shift-row [date]="shift.date" [time]="shift.time" [place]="shift.title" />
          </ion-list>
          <portal-links [links]="links" />
        } @else {
          <p class="empty-note">No shift is chosen. Tap one in the calendar.</p>
          <portal-links [links]="[{ title: 'Calendar', to: '#/staffportal/calendar' }]" />
        }
      </div>
    </ion-content>
  `,
  styleUrl: '../portal-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleDay {
  /**
   * Reached from the template, which asks for the current event once and uses the result as
   * "shift" for date, time and place.
   */
  protected readonly schedule = inject(ScheduleService);
  /**
   * Offered only in the branch that has a shift.
   */
  protected readonly links = [
    { title: 'Release This Shift', to: '#/staffportal/schedule-release' },
    { title: 'Swap This Shift', to: '#/staffportal/schedule-swap' },
  ];
}
