import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { FrameTitle } from '../../../core/frame/title-bar';
import { NavigationService } from '../../../core/menu/navigation.service';
import { AreaTiles } from '../../../core/widgets/action-tiles/area-tiles';

/** The start screen of the stock area: a tile for each stock action of the person. */
@Component({
  selector: 'inventory-home',
  imports: [AreaTiles, FrameTitle, IonContent],
  templateUrl: './inventory-home.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryCtrl {
  private readonly navigation = inject(NavigationService);

  protected readonly rows = computed(() => this.navigation.stockNav() ?? []);
}
