import { computed, inject, Injectable, signal } from '@angular/core';
import type { CountableProduct } from '../../../../../common/inventory/count-records';
import { InventoryCountClient } from '../../../../../common/inventory/inventory-count.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { TrackService } from '../../../../core/log/track.service';
import { ServerService } from '../../../../core/server/server.service';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { codedFailure, failureText, GOOD_CONNECTION, LOG_PAGE } from '../count-failures';
import { CountInHand } from './count-in-hand';
import { isStored } from './count-location-choice';
import { CountLocations } from './count-locations';
import { CountSheet } from './count-sheet';
import { inOrderOf } from '../../../../core/format/in-order-of';

const NOT_CONNECTED = {
  title: 'Cannot Connect To Server',
  text: 'There is an error with internet connection.\nPlease make sure that you have connection and try again.',
};
const NO_SEARCH_TERM = { text: 'Please enter a search term\n(e.g., bread, apple juice)' };

/** Adds products on the way: to the chosen stock location and to the count in hand. */
@Injectable()
export class CountProducts {
  private readonly dialogs = inject(Dialogs);
  private readonly track = inject(TrackService);
  private readonly server = inject(ServerService);
  private readonly client = inject(InventoryCountClient);
  private readonly store = inject(StockTakes);
  private readonly inHand = inject(CountInHand);
  private readonly locations = inject(CountLocations);
  private readonly sheet = inject(CountSheet);

  /** The dialog shows. */
  readonly isOpen = signal(false);
  /** What the last search found; null before one. */
  readonly productsList = signal<readonly CountableProduct[] | null>(null);
  /** How often each product found is listed in the chosen location. */
  readonly inventoryProductCounts = computed(() => {
    const listed = new Map<string, number>();
    for (const line of this.sheet.inventoryCountLines()) {
      const productId = ('productId' in line && line.productId) || '';
      listed.set(productId, (listed.get(productId) ?? 0) + 1);
    }
    return new Map(this.productsList()?.map(({ id }) => [id, listed.get(id) ?? 0]));
  });

  async showAddProductModal(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    const { connected, connectionScore } = await this.server.checkConnection();
    hideLoading();
    if (!connected) {
      await this.dialogs.alert(NOT_CONNECTED);
    } else if (connectionScore < GOOD_CONNECTION) {
      this.tellOfPoorConnection();
    } else {
      this.productsList.set(null);
      this.isOpen.set(true);
    }
  }

  private tellOfPoorConnection(): void {
    this.dialogs.open({
      title: 'Poor Connection',
      text: 'Your connection is poor and may affect your search.',
      buttons: [
        { text: 'Cancel' },
        { text: 'Retry', main: true, tapped: () => void this.showAddProductModal() },
      ],
    });
  }

  /** Leaves the screen's list as it was before the dialog. */
  closeAddProductModal(): void {
    this.isOpen.set(false);
    this.sheet.clearSearch();
  }

  async getProductsList(): Promise<void> {
    const searchTerm = this.sheet.searchText().trim();
    if (!searchTerm) return this.dialogs.alert(NO_SEARCH_TERM);
    const { typeId: stockCountType, companyId } = this.inHand.count()!;
    const hideLoading = this.dialogs.showLoading();
    try {
      const products = await this.client
        .countableProducts({ stockCountType, companyId, searchTerm })
        .catch(() => this.client.stockItems(companyId, searchTerm));
      this.productsList.set(products.sort(inOrderOf(({ description }) => description)));
    } catch (error) {
      this.log('Error code: 107, error downloading count!', error, '514');
      void this.dialogs.alert(codedFailure('Error Downloading Products', 107));
    } finally {
      hideLoading();
    }
    this.sheet.searchShown.set(true);
  }

  async addProductToLocation(product: CountableProduct): Promise<void> {
    const location = this.locations.selectedLocation();
    if (!this.isOpen() || !isStored(location)) return;
    this.isOpen.set(false);
    const { companyId } = this.inHand.count()!;
    const locationId = location.id;
    const place = { companyId, locationId, productId: product.id };
    const hideLoading = this.dialogs.showLoading();
    try {
      const productLocationId = await this.client.placeProduct(place);
      const placed = productLocationId ? { productLocationId } : place;
      await this.addLine(placed, locationId).catch((error) => {
        console.error(error);
        const text = `${product.description} is now in ${location.locationName}, but not in this count. Please add it again.`;
        void this.dialogs.alert({ title: 'Product Not Added', text });
      });
    } catch (error) {
      this.log('Error code: 108, Error Saving Product Location!', error, '565');
      void this.dialogs.alert(codedFailure('Error Saving Product Location', 108));
    } finally {
      hideLoading();
    }
  }

  private async addLine(
    place: Parameters<InventoryCountClient['countLine']>[0],
    locationId: string,
  ): Promise<void> {
    const { id: stockTakeId, typeId } = this.inHand.count()!;
    const line = await this.client.countLine(place);
    const [{ 'COUNT(*)': lines }] = await this.store.getTotalStockTakeLineCount();
    await this.store.addNewStockTakeLine({
      ...line,
      id: `${typeId}${lines + 1}`,
      stockTakeId,
      itemOrder: line.itemOrder ?? 0,
      stockUnitSize: line.stockUnitSize || 1,
      stockUnitId: line.stockUnitId ?? '',
      packCountSize: line.packCountSize || '',
      packDescription: line.packDescription ?? '',
      packCountQuantity: null,
      newProduct: true,
    });
    await this.sheet.showNewLine(locationId);
  }

  private log(description: string, error: unknown, line: string): void {
    this.track.error(LOG_PAGE, description, failureText(error), line);
  }
}
