import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { AfterEnter } from '../../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';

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
export class SafeMngmtTransferCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}
