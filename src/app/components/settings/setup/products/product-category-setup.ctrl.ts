/*
 * Lets a person walk through a tree of product categories and add, edit or delete categories and
 * products on the way. The current level is kept in ProductCategoryPath, outside this screen, and
 * loadLevel() fills both lists from it; so whatever moves through the tree changes the path first
 * and loads afterwards. Adding and editing hand over to other screens with ids and names as
 * params. Deleting asks first, and reloads the level once the change has gone through.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline, chevronForwardOutline, cubeOutline, folderOutline } from 'ionicons/icons';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../../common/inventory/inventory-product.service';
import {
  ProductCategoriesClient,
  type ProductCategory,
} from '../../../../../common/inventory/product-categories.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { CategoryPath } from '../category-path';
import { ChoicesMenu, type MenuChoice } from '../choices-menu';
import { ProductCategoryPath, ProductSetupPlace } from './product-category-path';

// Runs when the module is loaded, so icon names such as 'folder-outline' are known before the view
// is drawn.
addIcons({ addOutline, chevronForwardOutline, cubeOutline, folderOutline });

const NEW_ENTRIES: MenuChoice<'category' | 'product'>[] = [
  { name: 'category', text: 'New Category', icon: 'folder-outline' },
  { name: 'product', text: 'New Product', icon: 'cube-outline' },
];

/**
 * Stands in for a category where none has been entered. The id '0' is what the form for a new
 * category takes as having no parent, and the description completes its sentence: 'category in the
 * topmost level of categories'.
 */
const TOP = { id: '0', description: 'the topmost level of categories' };

/** One level of an outlet's tree of product categories, with the products that are filed there. */
@Component({
  selector: 'product-category-setup',
  imports: [
    ActionsButton,
    CategoryPath,
    ChoicesMenu,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LoadState,
    LongList,
    RowAction,
  ],
  providers: [ProductSetupPlace, ScreenWork],
  templateUrl: './product-category-setup.view.html',
  styleUrl: '../setup-lists.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductCategorySetupCtrl implements ScreenMoments {
  private readonly tree = inject(ProductCategoriesClient);
  private readonly client = inject(InventoryProductService);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);

  protected readonly newEntries = NEW_ENTRIES;
  protected readonly place = inject(ProductSetupPlace);
  protected readonly path = inject(ProductCategoryPath);
  protected readonly categories = new LoadedList<ProductCategory>();
  protected readonly products = new LoadedList<FoundProduct>();
  /**
   * toSorted returns a new array, so the loaded entries keep their order. While nothing is loaded,
   * the list is simply empty.
   */
  protected readonly sortedCategories = computed(() =>
    (this.categories.entries() ?? []).toSorted(inOrderOf(({ description }) => description)),
  );
  protected readonly sortedProducts = computed(() =>
    (this.products.entries() ?? []).toSorted(inOrderOf(({ description }) => description)),
  );
  /**
   * A list that is not loaded yet has an undefined length here, which is not 0. So the level
   * counts as empty when both lists have arrived without entries, not while one is still on its
   * way.
   */
  protected readonly isEmpty = computed(
    () => this.categories.entries()?.length === 0 && this.products.entries()?.length === 0,
  );

  beforeEnter(): void {
    // Has to come before loading, which reads the level. Coming back to the same tree keeps the
    // level; a tree with another id starts at the top.
    this.path.enter({ id: this.place.treeId });
    void this.work.read(() => this.loadLevel());
  }

  protected async loadLevel(): Promise<void> {
    // No level means the top, where the path is empty.
    const level = this.path.level();
    await (level ? this.loadBelow(level) : this.getCategoriesForProducts());
  }

  protected async getSubCategoriesAndProducts(category: ProductCategory): Promise<void> {
    // Other rows come under the finger.
    guardFromDoubleTap();
    // The path moves before the load. Entering a category with id 7 makes it the level, and
    // loadLevel() then asks for the categories with parent 7 and the products in category 7.
    this.path.walkInto(category);
    await this.loadLevel();
  }

  protected async goToProductCategoryPath(entry: ProductCategory): Promise<void> {
    guardFromDoubleTap();
    // Shortens the path first, for the same reason as when walking in: the load takes its level
    // from there.
    this.path.goBackTo(entry);
    await this.loadLevel();
  }

  protected goToAddCategories(): void {
    // At the top the placeholder supplies both params, so the form gets a parent id and a name on
    // any level.
    const { id: parentId, description: parentName } = this.path.level() ?? TOP;
    this.place.open('tab.addCategorySetup', { parentId, parentName });
  }

  protected goToAddProductsToCategory(): void {
    const level = this.path.level();
    // A product needs a category to be filed in, so at the top an alert takes the place of the
    // form.
    if (level) {
      const { id: parentId, description: parentName } = level;
      return this.place.open('tab.addProductSetup', { parentId, parentName });
    }
    void this.dialogs.alert({
      title: 'Cannot Add Product',
      text: 'This is the topmost level containing all categories. Please create or pick a category before adding products.',
    });
  }

  /**
   * The title travels along with the id because the edit screen puts it in its heading, which does
   * not wait for the record.
   */
  protected editCategory({ id: categoryId, description: categoryTitle }: ProductCategory): void {
    this.place.open('tab.editCatgorySetup', { categoryId, categoryTitle });
  }

  protected editProduct({ id: productId, description: productTitle }: FoundProduct): void {
    this.place.open('tab.editProductSetup', { productId, productTitle });
  }

  protected async deleteCategory({ id, description }: ProductCategory): Promise<void> {
    // Remembered before the question is asked, so the list used for checking is that of the level
    // on which the row was tapped.
    const level = this.path.level();
    await this.delete(
      {
        title: 'Deleting Category',
        text: `Are you sure you want to delete category ${description}?`,
      },
      () => deleteOrMiss(this.tree.delete(id), id, () => this.categoriesOf(level)),
      {
        text: 'Please make sure there are no products or subcategories in categories before deleting them.',
      },
    );
  }

  protected async deleteProductInCategory({ id, description }: FoundProduct): Promise<void> {
    // At the top the list of products is filled with none, so a product that can be deleted stands
    // below a category and the level is not null.
    const level = this.path.level()!;
    await this.delete(
      {
        title: 'Deleting Product',
        text: `Are you sure you want to delete product ${description}?`,
      },
      () => deleteOrMiss(this.client.deleteProduct(id), id, () => this.productsOf(level)),
      { title: 'Error Deleting Product', text: 'Please try again.' },
    );
  }

  /**
   * The shared course of both deletions. The work comes as a function, so the request does not
   * start until the question has been answered with yes.
   */
  private async delete(
    question: { title: string; text: string },
    work: () => Promise<void>,
    failure: { title?: string; text: string },
  ): Promise<void> {
    const answers = { no: 'Cancel', yes: 'OK', destructive: true };
    if (!(await this.dialogs.confirm({ ...question, closesWithScreen: true }, answers))) return;
    // A change that did not succeed leaves the lists as they are, without a reload.
    if (await this.work.change(work, failure)) await this.loadLevel();
  }

  private async getCategoriesForProducts(): Promise<void> {
    // Products are filed in categories alone.
    void this.products.load(TOP.id, async () => []);
    // The products need no request here, so the outcome of the categories alone decides whether
    // the message below appears. The empty product list loaded above also replaces the products of
    // the level just left, and lets isEmpty become true at the top.
    const isLoaded = await this.work.cover(() =>
      this.categories.load(TOP.id, () => this.categoriesOf(null)),
    );
    if (isLoaded) return;
    const title = 'Error Loading Categories and Products';
    this.work.say({ title, text: 'Please try again.' });
  }

  private async loadBelow(level: ProductCategory): Promise<void> {
    // Both requests start at once. Each load is given the level's id along with its request.
    await Promise.all([
      this.categories.load(level.id, () => this.categoriesOf(level)),
      this.products.load(level.id, () => this.productsOf(level)),
    ]);
  }

  private categoriesOf(level: ProductCategory | null): Promise<ProductCategory[]> {
    // Leaving out the parent asks for the topmost categories, the same query that the form for a
    // new category uses for its siblings there.
    return this.tree.find(this.place.treeId, level ? { parent: level.id } : {});
  }

  private productsOf({ id }: ProductCategory): Promise<FoundProduct[]> {
    // The products are searched by company, with the category as a filter; the tree's id plays no
    // part in this query.
    const query = { view: 'BASIC', stockItem: true, category: id };
    return this.client.getProductsByCompany(this.place.companyId, query);
  }
}
