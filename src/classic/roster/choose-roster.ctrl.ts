/*
 * Offers two ways to make a roster, of which only the one from a template responds: its button
 * leads to the state 'tab.createRosterTemplate', while the manual one is always disabled and has
 * no handler.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { StateService } from '@uirouter/core';
import { FrameTitle } from '../../app/core/frame/title-bar';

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
export class ChooseRosterCtrl {
  private readonly states = inject(StateService);

  protected createFromTemplate(): void {
    // The state is named by its text, so it has to match the name in the list of states.
    void this.states.go('tab.createRosterTemplate');
  }
}
