import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** Holds the place of transfers between safes. */
@Component({
  selector: 'safe-transfer',
  imports: [IonContent],
  template: `
    <ion-content>
      <p class="empty-note">Function not enable yet</p>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SafeMngmtTransferCtrl {}
