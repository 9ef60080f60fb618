import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { AfterEnter } from '../../app/core/navigation/after-enter';
import type { ScreenMoments } from '../../app/core/navigation/screen-state';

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
export class EmployeeReportsCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}
