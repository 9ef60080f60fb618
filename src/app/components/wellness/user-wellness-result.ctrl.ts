/*
 * Shows the outcome of a questionnaire that was just submitted, and leads back to the dashboard.
 * The outcome is taken once from WellnessDataService as the screen is created, so it has to be
 * stored before the navigation here.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkCircle, closeCircle } from 'ionicons/icons';
import { FrameStart, FrameTitle } from '../../core/frame/title-bar';
import { WellnessDataService } from './wellness-data.service';

addIcons({ checkmarkCircle, closeCircle });

/** Whether the person may work. */
@Component({
  selector: 'user-wellness-result',
  imports: [FrameStart, FrameTitle, IonButton, IonContent, IonIcon],
  templateUrl: './user-wellness-result.view.html',
  styleUrl: './user-wellness-result.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserWellnessResultController {
  private readonly states = inject(StateService);
  private readonly result = inject(WellnessDataService).getResult();

  /**
   * Compared with true itself, so a missing result or one without a verdict counts as not passed.
   */
  protected readonly hasPassed = this.result?.checkPassed === true;
  protected readonly reason = this.result?.reason;

  protected goToWellnessDashboard(): void {
    void this.states.go('tab.wellness-dashboard');
  }
}
