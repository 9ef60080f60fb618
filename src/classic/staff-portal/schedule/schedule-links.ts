/*
 * Shows a fixed menu of schedule pages; PortalLinks draws the rows and the addresses do the rest.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../app/core/frame/title-bar';
import { PortalLinks } from '../portal-links';

@Component({
  selector: 'schedule-links',
  imports: [FrameTitle, IonContent, PortalLinks],
  template: `
    <ng-container *frameTitle>Schedule</ng-container>
    <ion-content>
      <div class="column"><portal-links [links]="links" /></div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleLinks {
  /**
   * Each entry needs its own title, by which PortalLinks tracks the rows, and an address, without
   * which its row would be disabled.
   */
  protected readonly links = [
    { title: 'Calendar', to: '#/staffportal/calendar' },
    { title: 'My Courses', to: '#/staffportal/schedule-day' },
    { title: 'Week View', to: '#/staffportal/weekView' },
  ];
}
