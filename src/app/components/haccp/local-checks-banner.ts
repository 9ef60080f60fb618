import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { cloudUploadOutline } from 'ionicons/icons';

/** Says that checks wait on the device, and offers to send them. */
@Component({
  selector: 'local-checks-banner',
  imports: [IonButton, IonIcon],
  template: `
    <p>There are local checks that need to be uploaded.</p>
    <ion-button fill="outline" (click)="upload.emit()">
      <ion-icon slot="start" name="cloud-upload-outline" aria-hidden="true" />
      Upload
    </ion-button>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--space-3);
      align-items: center;
      justify-content: space-between;
      padding: var(--space-3) var(--space-4);
      background: var(--info-soft);
      border-radius: var(--radius);
    }
    p {
      flex: 1 1 200px;
      margin: 0;
    }
    ion-button {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocalChecksBanner {
  readonly upload = output();

  constructor() {
    addIcons({ cloudUploadOutline });
  }
}
