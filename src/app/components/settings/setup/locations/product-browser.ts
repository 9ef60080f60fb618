/*
 * Holds the state of a product search: a path of categories, the categories and products at its
 * end, and the products found by a text. A search for categories empties the path and asks the
 * whole tree; opening a category lengthens the path and loads its level, and stepping back
 * shortens it or, at the root, repeats the search. Category lookups need the id of the tree, which
 * is requested once and shared as a promise until it fails or is read anew.
 */
import { inject, Injectable, signal } from '@angular/core';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../../common/inventory/inventory-product.service';
import {
  ProductCategoriesClient,
  type ProductCategory,
} from '../../../../../common/inventory/product-categories.service';
import { ProductLocationsClient } from '../../../../../common/inventory/product-locations.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { pathBackTo, pathInto } from '../root-category';

/**
 * Limits both product queries alike. A search also asks for discontinued: false, whereas a level
 * does not, so its list may hold discontinued products.
 */
const STOCK = { view: 'STOCK_BASIC', stockItem: true };

/** Finds an outlet's products by a text, or by walking down the tree of its categories. */
@Injectable()
export class ProductBrowser {
  private readonly locations = inject(ProductLocationsClient);
  private readonly tree = inject(ProductCategoriesClient);
  private readonly client = inject(InventoryProductService);
  private readonly companyId = String(inject(CURRENT_SCREEN).params['companyId']);
  private treeId: Promise<string | null> | null = null;
  private searchedText = '';

  /** Those that a search has found, or that lie below the last category of the path. */
  readonly categories = new LoadedList<ProductCategory>();
  /** Of the last search, wherever somebody has walked since. */
  readonly categoryCount = signal(0);
  readonly path = signal<readonly ProductCategory[]>([]);
  readonly levelProducts = new LoadedList<FoundProduct>();
  readonly foundProducts = new LoadedList<FoundProduct>();

  readTree(): Promise<string | null> {
    const treeId = this.locations.categoryTree(this.companyId).then((tree) => tree?.id ?? null);
    // Stored before it settles, so lookups that start meanwhile wait for the same request. The
    // catch below merely forgets the failed promise; the caller still gets the rejection from the
    // returned one.
    this.treeId = treeId;
    // Whoever searches next asks again.
    treeId.catch(() => (this.treeId = null));
    return treeId;
  }

  async searchAll(text: string): Promise<void> {
    await Promise.all([this.searchCategories(text), this.searchProducts(text)]);
  }

  async searchCategories(description: string): Promise<void> {
    this.searchedText = description;
    this.path.set([]);
    this.categories.clear();
    this.levelProducts.clear();
    this.categoryCount.set(0);
    await this.categories.load('search', async () => {
      const found = await this.find({ description });
      // Nobody has walked on or searched anew meanwhile.
      if (!this.path().length && this.searchedText === description) {
        this.categoryCount.set(found.length);
      }
      return found;
    });
  }

  async searchProducts(description: string): Promise<void> {
    this.foundProducts.clear();
    await this.foundProducts.load('search', () =>
      this.client.getProductsByCompany(this.companyId, {
        ...STOCK,
        discontinued: false,
        description,
      }),
    );
  }

  async open(category: ProductCategory): Promise<void> {
    this.path.update((path) => pathInto(path, category));
    await this.loadLevel();
  }

  /** Steps back on the path; its root repeats the search. */
  async goBackTo(entry: ProductCategory, text: string): Promise<void> {
    const path = pathBackTo(this.path(), entry);
    if (!path.length) return this.searchCategories(text);
    this.path.set(path);
    await this.loadLevel();
  }

  /** What the list of categories shows. */
  async reloadCategories(): Promise<void> {
    // An empty path means that a search is shown, so the last searched text is used again.
    await (this.path().length ? this.loadLevel() : this.searchCategories(this.searchedText));
  }

  async loadLevel(): Promise<void> {
    // Needs a path that is not empty, which open, goBackTo and reloadCategories ensure before they
    // call.
    const { id } = this.path().at(-1)!;
    await Promise.all([
      this.categories.load(id, () => this.find({ parent: id })),
      this.levelProducts.load(id, () =>
        this.client.getProductsByCompany(this.companyId, { ...STOCK, category: id }),
      ),
    ]);
  }

  private async find(query: { parent?: string; description?: string }): Promise<ProductCategory[]> {
    const treeId = await (this.treeId ?? this.readTree());
    // An outlet without a tree has no categories: the list is empty and no error arises.
    return treeId ? this.tree.find(treeId, query) : [];
  }
}
