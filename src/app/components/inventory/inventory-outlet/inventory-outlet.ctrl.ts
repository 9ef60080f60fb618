import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { BackButton } from '../../../core/frame/back-button';
import { FrameStart, FrameTitle } from '../../../core/frame/title-bar';
import { AfterEnter } from '../../../core/navigation/after-enter';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';
import { OutletList } from '../../../domain/outlets/outlet-list';

addIcons({ arrowBackOutline });

/** Chooses the outlet whose counts, or whose orders, are to be seen. */
@Component({
  selector: 'inventory-outlet',
  imports: [
    FrameStart,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LocalizationTranslatePipe,
    OutletList,
  ],
  templateUrl: './inventory-outlet.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryOutletCtrl implements ScreenMoments {
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly sideMenu = inject(AfterEnter);
  private readonly backButton = inject(BackButton);
  private readonly isForOrders = inject(CURRENT_SCREEN).state.name === 'tab.ordersOutlet';

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }

  protected myGoBack(): void {
    void this.backButton.goBack();
  }

  protected setCurrentCompanyId(outletId: string): void {
    this.outlets.choose(outletId);
    void this.states.go(this.isForOrders ? 'tab.orders' : 'tab.inventoryCount');
  }
}
