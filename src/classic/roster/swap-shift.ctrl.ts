/*
 * Shows a fixed example of a swap between two people. Names, dates and positions are written into
 * the template, both buttons are disabled and the class is empty, so the screen neither loads nor
 * sends anything.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { personCircleOutline } from 'ionicons/icons';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { SampleMark } from '../samples/sample-mark';

// Registers the icon when the module loads, before the template can ask for it. The camel-case key
// also makes it known as 'person-circle-outline', the name used below.
addIcons({ personCircleOutline });

/** A picture of how two people would swap their shifts. */
@Component({
  selector: 'swap-shift',
  imports: [FrameTitle, IonButton, IonContent, IonIcon, SampleMark],
  template: `
    <ng-container *frameTitle>Swap Shifts</ng-container>
    <ion-content>
      <div class="column">
        <sample-mark />
        @for (name of ['John Smith', 'Jane Smith']; track name) {
          <section>
            <h2><ion-icon name="person-circle-outline" aria-hidden="true" /> {{ name }}</h2>
            <p>Thursday August 16, 2014<br />10:00AM - 04:00PM</p>
            <p>Department: Front of House<br />Position: Waiter</p>
          </section>
        }
        <ion-button disabled>Approve</ion-button>
        <ion-button disabled fill="outline">Reject</ion-button>
      </div>
    </ion-content>
  `,
  styleUrl: './shift.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SwapShiftCtrl {}
