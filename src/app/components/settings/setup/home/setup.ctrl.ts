/*
 * Leads from one list to the screens for stock locations, label printers and probes. Its handlers
 * go to their states by name, and the one for printers also passes the outlet, taken from local
 * storage. The right to stock locations is asked for once, when the component is created.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { locationOutline, printOutline, thermometerOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import { FrameTitle } from '../../../../core/frame/title-bar';
import { UserPermission } from '../../../../core/server/user-permission.service';

addIcons({ locationOutline, printOutline, thermometerOutline });

/** What can be set up for the outlet and for this device. */
@Component({
  selector: 'setup-home',
  imports: [FrameTitle, IonContent, IonIcon, IonItem, IonLabel, IonList],
  templateUrl: './setup-home.view.html',
  styleUrl: '../setup-lists.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SetupCtrl {
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);

  /**
   * A refusal and a failed request both leave the locations row out, while the other rows stay.
   */
  protected readonly locationRight = inject(UserPermission).isAllowed('Location Management').value;

  protected openLocations(): void {
    void this.states.go('tab.locationSetup');
  }

  protected openPrinters(): void {
    // Read at each tap, so an outlet chosen after this screen was created still counts.
    const companyId = this.storage.get('currentCompanyId');
    void this.states.go('tab.labelPrintersSetup', { companyId });
  }

  protected openProbes(): void {
    void this.states.go('tab.probes');
  }
}
