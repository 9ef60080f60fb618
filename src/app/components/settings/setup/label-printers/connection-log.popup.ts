/*
 * Shows how far an attempt to reach a printer has come: a mark beside each row that has a state,
 * and the outcome below. All of it is read from the object behind `LOG`, and the buttons call back
 * into that object. Until there is a result, the single button is a disabled Okay; a failed
 * attempt offers Cancel and Try Again instead.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { checkmarkOutline, closeOutline } from 'ionicons/icons';
import { LOG, type LogRow } from './connection-steps';

addIcons({ checkmarkOutline, closeOutline });

@Component({
  selector: 'connection-log',
  imports: [IonButton, IonIcon, IonSpinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ul>
      @for (row of rows(); track row.key) {
        <li>
          <span class="state">
            @switch (log.states()[row.key]) {
              @case ('progress') {
                <ion-spinner name="crescent" aria-label="In progress" />
              }
              @case ('success') {
                <ion-icon class="done" name="checkmark-outline" role="img" aria-label="Done" />
              }
              @case ('error') {
                <ion-icon class="failed" name="close-outline" role="img" aria-label="Failed" />
              }
            }
          </span>
          {{ row.text }}
        </li>
      }
    </ul>
    <p role="status">{{ log.result()?.message }}</p>
    <div class="answers">
      @if (log.result()?.isConnected === false) {
        <ion-button fill="clear" (click)="log.close()">Cancel</ion-button>
        <ion-button (click)="log.tryAgain()">Try Again</ion-button>
      } @else {
        <ion-button [disabled]="!log.result()" (click)="log.close()">Okay</ion-button>
      }
    </div>
  `,
  styleUrl: './connection-log.popup.css',
})
export class ConnectionLogPopup {
  /**
   * Holds signals, so the template follows reports that come in after the popup has opened.
   */
  protected readonly log = inject(LOG);
  protected readonly rows = computed((): { key: LogRow; text: string }[] => [
    { key: 'config', text: 'Pull printer config from server' },
    { key: 'ipAddress', text: 'Confirm IP Address is valid' },
    { key: 'socket', text: `Attempt to open socket to ${this.log.address()}:9100` },
    { key: 'wifi', text: 'Completed WiFi handshake' },
    { key: 'bleEnabled', text: 'Bluetooth is enabled' },
    { key: 'bleSearch', text: 'Search for printer over Bluetooth' },
    { key: 'bleAttempt', text: 'Attempt connection over Bluetooth' },
    { key: 'bleConnected', text: 'Connected over Bluetooth' },
  ]);
}
