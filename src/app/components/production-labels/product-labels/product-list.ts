import { inject, Injectable, signal } from '@angular/core';
import { InventoryCategoryService } from '../../../../common/printing/inventory-category.service';
import type { LabelProduct } from '../../../../common/printing/label-products';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { CompanySettings } from '../../../core/server/company-settings.service';
import { productsFound, productsOfCategory } from './listed-products';

/** The products on show: those of the screen's category, or of a search. */
@Injectable()
export class ProductList extends LoadedList<LabelProduct> {
  private readonly client = inject(InventoryCategoryService);
  private readonly settings = inject(CompanySettings);
  private readonly storage = inject(LocalStorageService);

  /** Null on a screen that was opened to search. */
  readonly categoryId = String(inject(CURRENT_SCREEN).params['categoryId'] ?? '') || null;
  /** The outlet also labels goods from stock. */
  withInventory = false;
  readonly isSearchResult = signal(false);

  async loadCategory(companyId: string): Promise<void> {
    this.isSearchResult.set(false);
    await this.load(companyId, async () => {
      const { data } = await this.client.getProductsByCompanyIdAndCategoryId(
        companyId,
        this.categoryId,
        this.withInventory,
      );
      return productsOfCategory(data ?? []);
    });
  }

  /** The tree of categories that the outlet searches; empty when it has none. */
  async searchedTree(companyId: string): Promise<string> {
    const known = this.storage.get('label_tree_id');
    if (known) return known;
    // The outlet has changed since the categories were read, or its setting could not be read then.
    const setting = await this.settings.getSettingPromise(companyId, 'STOCK_LABEL_TREE_ID');
    return String(setting?.value ?? '');
  }

  async search(treeId: string, text: string): Promise<void> {
    const everywhere = this.storage.get('labels_allow_search_of_all_products') ?? '';
    const searchesAll = everywhere !== '' && everywhere !== 'false';
    this.clear();
    this.isSearchResult.set(true);
    await this.load('search', async () => {
      const found = await this.client.getProductByCategoryTree(treeId, [text], searchesAll);
      return productsFound(found?.products ?? [], this.withInventory);
    });
  }
}
