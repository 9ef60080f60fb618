import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { AfterEnter } from '../../app/core/navigation/after-enter';
import type { ScreenMoments } from '../../app/core/navigation/screen-state';

/** Where the calendar leads when there is no roster to show. */
@Component({
  selector: 'choose-roster',
  imports: [FrameTitle, IonButton, IonContent],
  template: `
    <ng-container *frameTitle>Choose Roster Creation</ng-container>
    <ion-content>
      <div class="column">
        <ion-button (click)="createFromTemplate()">Create Roster from Template</ion-button>
        <ion-button disabled fill="outline">Create Schedule Manually</ion-button>
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChooseRosterCtrl implements ScreenMoments {
  private readonly states = inject(StateService);
  private readonly sideMenu = inject(AfterEnter);

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }

  protected createFromTemplate(): void {
    void this.states.go('tab.createRosterTemplate');
  }
}
