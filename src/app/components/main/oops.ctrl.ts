/*
 * Gives somebody who ended at an address without a screen a single way on, to the start screen
 * that fits their roles. The roles come from the user record in local storage and are read once,
 * as the screen is built; `back` only hands them on.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { StateService } from '@uirouter/core';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../common/user-info';
import { startScreenFor } from '../../core/navigation/start-screen';

/** Where an address that no screen answers ends; its one way out suits the user. */
@Component({
  selector: 'oops-screen',
  imports: [IonButton, IonContent, IonHeader, IonTitle, IonToolbar],
  templateUrl: './oops-view.html',
  styleUrl: './oops-view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OopsController {
  private readonly states = inject(StateService);
  /**
   * Undefined when nothing is stored or the record names no roles, so `startScreenFor` has to cope
   * with that.
   */
  private readonly userRoles = inject(LocalStorageService).getObject<Partial<UserInfo> | null>(
    'userInfo',
  )?.userRoles;

  protected back(): void {
    void this.states.go(startScreenFor(this.userRoles));
  }
}
