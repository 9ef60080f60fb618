import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** What was sent has not been taken, or nobody knows. */
@Component({
  selector: 'submission-failed',
  imports: [IonButton],
  template: `
    <p role="status">There seems to be an error with your<br />submission, please try again.</p>
    <ion-button (click)="again.emit()">{{ retry() }}</ion-button>
    <ion-button fill="clear" (click)="cancelled.emit()">Cancel</ion-button>
  `,
  styleUrl: './step.css',
  styles: `
    p {
      margin: var(--space-5) 0;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SubmissionFailed {
  /** What the way to try again is called. */
  readonly retry = input.required<string>();
  readonly again = output();
  readonly cancelled = output();
}
