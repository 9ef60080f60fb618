import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FrameTitle } from '../../../app/core/frame/title-bar';

/** Nobody receives the reason, so none can be entered. */
@Component({
  selector: 'schedule-release',
  imports: [FrameTitle, IonButton, IonContent, IonTextarea],
  template: `
    <ng-container *frameTitle>Schedule</ng-container>
    <ion-content>
      <div class="column">
        <ion-textarea
          disabled
          fill="outline"
          label="Reason for release:"
          labelPlacement="stacked"
          placeholder="Your Message"
          [rows]="4"
        />
        <ion-button disabled>Submit</ion-button>
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScheduleRelease {}
