import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircleOutline } from 'ionicons/icons';

addIcons({ checkmarkCircleOutline });

/** The service has taken what was sent. */
@Component({
  selector: 'submission-complete',
  imports: [IonButton, IonIcon],
  template: `
    <p class="empty-note" role="status">
      <ion-icon name="checkmark-circle-outline" color="success" aria-hidden="true" />
      Cash counts successfully submitted.
    </p>
    <ion-button (click)="finished.emit()">Finish</ion-button>
  `,
  styleUrl: './step.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionComplete {
  readonly finished = output();
}
