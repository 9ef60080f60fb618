import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, removeCircleOutline, reorderThreeOutline } from 'ionicons/icons';
import {
  type PlacedProduct,
  ProductLocationsClient,
} from '../../../../../common/inventory/product-locations.service';
import { ProductLocationsProductsService } from '../../../../../common/resources';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { PassDataService } from '../../../../core/navigation/hand-over';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import {
  HoldToReorder,
  type MovedItem,
  reorderedList,
} from '../../../../core/widgets/reorder/hold-to-reorder';
import { handLocation } from './handed-location';
import { LocationName } from './location-name';

addIcons({ addOutline, removeCircleOutline, reorderThreeOutline });

/** The products of a stock location in the order of its shelf, which stock counts follow. */
@Component({
  selector: 'inventory-setup',
  imports: [
    FrameEnd,
    FrameTitle,
    HoldToReorder,
    IonButton,
    IonContent,
    IonIcon,
    LongList,
    NotLoaded,
  ],
  providers: [LocationName, ScreenWork],
  templateUrl: './inventory-setup.view.html',
  styleUrls: ['../setup-lists.css', './inventory-setup.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventorySetupCtrl implements ScreenMoments {
  private readonly client = inject(ProductLocationsClient);
  private readonly resource = inject(ProductLocationsProductsService);
  private readonly handOver = inject(PassDataService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly locationId = String(this.params['locationId']);

  protected readonly locationName = inject(LocationName);
  protected readonly list = new LoadedList<PlacedProduct>();
  /** Places count on the shelf as the service has it: one change waits for the other. */
  private lastChange: Promise<unknown> = Promise.resolve();

  beforeEnter(): void {
    void this.locationName.find();
    void this.refreshInventory();
  }

  protected async refreshInventory(): Promise<void> {
    const read = async () => inShelfOrder(await this.client.placedProducts(this.locationId));
    await this.work.read(() => this.list.load(this.locationId, read));
  }

  protected async moveItem(move: MovedItem): Promise<void> {
    const before = this.list.entries() ?? [];
    const placed = before[move.fromIndex];
    this.show(reorderedList(before, move));
    const isMoved = await this.work.cover(() =>
      this.change(async () => {
        const shelf = await this.client.movePlacement(this.locationId, placed, move.toIndex);
        if (shelf) this.list.entries.set(inShelfOrder(shelf));
      }),
    );
    if (isMoved) return;
    await this.sayUnless(
      (shelf) => shelf[move.toIndex]?.id === placed.id,
      'The product could not be moved. Please try again.',
    );
  }

  protected async deleteProduct({ id, product }: PlacedProduct): Promise<void> {
    // The next row comes under the finger.
    guardFromDoubleTap();
    this.show((this.list.entries() ?? []).filter((placed) => placed.id !== id));
    const { locationId } = this;
    const isRemoved = await this.change(() => this.resource.delete({ locationId, id }));
    if (isRemoved) return;
    await this.sayUnless(
      (shelf) => !shelf.some((placed) => placed.id === id),
      `"${product.description}" could not be removed. Please try again.`,
    );
  }

  protected goToAddProducts(): void {
    const { locationId } = this;
    const { companyId } = this.params;
    handLocation(this.handOver, { id: locationId, name: this.locationName.shown() });
    void this.states.go('tab.locationProductSetup', { companyId, locationId });
  }

  /** Numbers the rows anew. */
  private show(shelf: readonly PlacedProduct[]): void {
    this.list.entries.set(shelf.map((placed, itemOrder) => ({ ...placed, itemOrder })));
  }

  private change(work: () => Promise<void>): Promise<boolean> {
    const change = this.work.readsWaitFor(
      this.lastChange.then(work).then(
        () => true,
        () => false,
      ),
    );
    this.lastChange = change;
    return change;
  }

  /** The change may have come through, and only its answer not: the shelf is read again first. */
  private async sayUnless(
    isDone: (shelf: readonly PlacedProduct[]) => boolean,
    failure: string,
  ): Promise<void> {
    await this.refreshInventory();
    if (!this.list.failed() && isDone(this.list.entries() ?? [])) return;
    await this.dialogs.alert(errorPopup(failure));
  }
}

function inShelfOrder(shelf: readonly PlacedProduct[]): PlacedProduct[] {
  return shelf.toSorted((a, b) => a.itemOrder - b.itemOrder);
}
