/*
 * Searches the corporate's products by text and loads the live stock of the one that is picked.
 * Typing fills the products, and picking one empties that list, puts its description in the search
 * term and hands over to liveInventory. A newer search or a pick outdates the searches before it,
 * so their late answers change nothing. An empty term resets the list, the product and its stock
 * together.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import type { CorporateProduct, LiveStock } from '../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../common/inventory/inventory-count.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { FrameTitle } from '../../../core/frame/title-bar';
import { LocalizationTranslatePipe } from '../../../core/vocabulary/localization-translate.pipe';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { LongList } from '../../../core/widgets/long-list';
import { NotLoaded } from '../../../core/widgets/not-loaded';

/** What every outlet of the corporate should hold of one product now. */
@Component({
  selector: 'inventory-live',
  imports: [
    FrameTitle,
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonSearchbar,
    LoadingImage,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
  ],
  templateUrl: './inventory-live.view.html',
  styleUrls: ['../../../core/widgets/figures.css', './inventory-live.view.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InventoryLiveController {
  private readonly client = inject(InventoryCountClient);
  private readonly storage = inject(LocalStorageService);
  private readonly dialogs = inject(Dialogs);
  private readonly searches = new LatestRun();

  protected readonly searchTerm = signal('');
  /** Null unless a search is being answered. */
  protected readonly products = signal<readonly CorporateProduct[] | null>(null);
  /**
   * Tells a failed search from one that is not answered yet, as products is null in both cases.
   */
  protected readonly searchFailed = signal(false);
  protected readonly selectedProduct = signal<CorporateProduct | null>(null);
  protected readonly liveInventory = new LoadedList<LiveStock>();

  protected async search(searchTerm: string): Promise<void> {
    // Started before the test for an empty term, so that emptying the field also outdates a search
    // that is still running.
    const isLatest = this.searches.start();
    this.searchTerm.set(searchTerm);
    this.searchFailed.set(false);
    // Spaces alone count as empty, but any other term is stored and sent as typed, without
    // trimming.
    if (!searchTerm.trim()) return this.clear();
    const corporateId = this.storage.get('currentCorporateId') ?? '';
    // A failure becomes null, which turns searchFailed on below. An empty array is truthy, so a
    // search without hits does not count as failed.
    const products = await this.client.findProducts(corporateId, searchTerm).catch(() => null);
    if (!isLatest()) return;
    this.products.set(products);
    this.searchFailed.set(!products);
  }

  protected async select(product: CorporateProduct): Promise<void> {
    // Without this, a search still under way would bring its list back after the product was
    // picked.
    this.searches.cancel();
    this.searchTerm.set(product.description);
    this.products.set(null);
    this.selectedProduct.set(product);
    const loaded = await this.liveInventory.load(product.id, () =>
      this.client.liveStock(product.id),
    );
    // A rejected request arrives here as a falsy result of load, so no catch is needed around it.
    if (!loaded) void this.dialogs.alert({ text: 'No Product Data Available' });
  }

  /**
   * Leaves the search term alone, as search has just set it.
   */
  private clear(): void {
    this.products.set(null);
    this.selectedProduct.set(null);
    this.liveInventory.clear();
  }
}
