import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { FrameTitle } from '../../../core/frame/title-bar';
import { NavigationService } from '../../../core/menu/navigation.service';
import { AfterEnter } from '../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { ActionTiles } from '../../../core/widgets/action-tiles/action-tiles';

addIcons({ informationCircleOutline });

/** The start screen of the stock area: a tile for each stock action of the person. */
@Component({
  selector: 'inventory-home',
  imports: [ActionTiles, FrameTitle, IonContent, IonIcon],
  templateUrl: './inventory-home.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);
  private readonly navigation = inject(NavigationService);

  protected readonly rows = computed(() => this.navigation.stockNav() ?? []);
  protected readonly isEmpty = computed(
    () =>
      this.navigation.navigation() !== null &&
      !this.rows()
        .flat()
        .some((action) => action),
  );

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}
