/*
 * Walks through the category trees of a corporate and holds the one level that is on screen. Trees
 * are loaded first, then choose sets the tree and clears the way back, and enter and returnBack
 * move down and up. They all end in loadDataForList, which remembers the category and fills items
 * with categories first and products after them. The state lives in this service, so whoever
 * injects the same instance sees the same level.
 */
import { inject, Injectable, signal } from '@angular/core';
import {
  InventoryProductService,
  type ProductType,
} from '../../../../common/inventory/inventory-product.service';
import {
  type CategoryTree,
  ProductMarginAnalysisService,
} from '../../../../common/inventory/product-margin-analysis.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { guardFromDoubleTap } from '../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../core/dialogs/screen-work';

export interface TreeItem {
  id: string;
  description: string;
  /**
   * A 'CATEGORY' row can be entered; any other carries the type of its product.
   */
  type: ProductType | 'CATEGORY';
  parentCategoryId: string;
}

/** The corporate's products in the trees in which they are filed, a level at a time. */
@Injectable()
export class ProductTree {
  private readonly products = inject(InventoryProductService);
  private readonly margins = inject(ProductMarginAnalysisService);
  private readonly work = inject(ScreenWork);
  private readonly corporateId = inject(LocalStorageService).get('currentCorporateId') ?? '';

  readonly trees = new LoadedList<CategoryTree>();
  readonly treeId = signal('');
  readonly items = new LoadedList<TreeItem>();
  /** The parents of the categories that were opened, '' for one at the top. */
  readonly wayBack = signal<readonly string[]>([]);
  /**
   * The category last asked for, '' at the top; again repeats its load, also after a failure.
   */
  private categoryId = '';

  async loadTrees(): Promise<void> {
    await this.work.cover(() =>
      this.trees.load(this.corporateId, () => this.margins.getAllCategories(this.corporateId)),
    );
  }

  /** Begins at the top of the first tree. */
  async open(): Promise<void> {
    // Covers a first load that failed or has not finished; with no tree at all, nothing is chosen.
    if (!this.trees.entries()) await this.loadTrees();
    const first = this.trees.entries()?.at(0);
    if (first) await this.choose(first.id);
  }

  choose(treeId: string): Promise<void> {
    this.treeId.set(treeId);
    this.wayBack.set([]);
    return this.loadDataForList('');
  }

  enter({ id, parentCategoryId }: TreeItem): Promise<void> {
    // Keeps the parent of the entered category, not its own id, as that is where returnBack must
    // lead.
    this.wayBack.update((parents) => [...parents, parentCategoryId]);
    return this.loadDataForList(id);
  }

  returnBack(): Promise<void> {
    const parents = this.wayBack();
    this.wayBack.set(parents.slice(0, -1));
    // After entering A at the top and B within it, the way is ['', 'A']. The first step back loads
    // A and leaves [''], the second loads the top and leaves [].
    return this.loadDataForList(parents.length > 1 ? parents.at(-1)! : '');
  }

  again(): Promise<void> {
    return this.loadDataForList(this.categoryId);
  }

  private async loadDataForList(categoryId: string): Promise<void> {
    // Taken once, so that the key and the request name the same tree even if another is chosen
    // meanwhile.
    const treeId = this.treeId();
    this.categoryId = categoryId;
    await this.work.cover(() =>
      this.items.load(`${treeId} ${categoryId}`, async () => {
        const filter = categoryId ? { categoryIds: [categoryId] } : {};
        const level = await this.products.getProductByCategoryTree(treeId, filter);
        return [
          ...(level.categories ?? []).map((its) => ({
            ...its,
            type: 'CATEGORY' as const,
            parentCategoryId: its.parentCategoryId ?? '',
          })),
          ...(level.products ?? []).map((its) => ({
            ...its,
            type: its.productType,
            parentCategoryId: '',
          })),
        ];
      }),
    );
    // The rows of the level stand where those of the one before did.
    guardFromDoubleTap();
  }
}
