import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';

/** Who reports to somebody: the service keeps no record of it. */
@Component({
  selector: 'employee-reports',
  imports: [FrameTitle, IonContent],
  template: `
    <ng-container *frameTitle>Direct Reports</ng-container>
    <ion-content>
      <p class="empty-note">Who reports to whom isn't available</p>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmployeeReportsCtrl {}
