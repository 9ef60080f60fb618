import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { addIcons } from 'ionicons';
import {
  addOutline,
  chevronForwardOutline,
  cubeOutline,
  ellipsisVerticalOutline,
  folderOutline,
  informationCircleOutline,
  searchOutline,
  trashOutline,
} from 'ionicons/icons';
import type { FoundProduct } from '../../../../../common/inventory/inventory-product.service';
import type { ProductCategory } from '../../../../../common/inventory/product-categories.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { NgEnter } from '../../../../core/widgets/enter-key.directive';
import { Listed, LineList } from '../../../../core/widgets/line-list';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { CategoryPath } from '../category-path';
import { ChoicesMenu, type MenuChoice } from '../choices-menu';
import { LocationName } from './location-name';
import { LocationPlacements, type PlaceableProduct } from './location-placements';
import { PlaceableRow } from './placeable-row';
import { ProductBrowser } from './product-browser';

addIcons({
  addOutline,
  chevronForwardOutline,
  cubeOutline,
  ellipsisVerticalOutline,
  folderOutline,
  informationCircleOutline,
  searchOutline,
  trashOutline,
});

type Tab = 'categories' | 'products';

const LEVEL_CHOICES: MenuChoice<'add' | 'remove'>[] = [
  { name: 'add', text: 'Add All Products', icon: 'add-outline' },
  { name: 'remove', text: 'Remove All Products', icon: 'trash-outline' },
];

/** Finds products of the outlet, and places them in a stock location. */
@Component({
  selector: 'location-product-setup',
  imports: [
    CategoryPath,
    ChoicesMenu,
    FrameTitle,
    IonButton,
    IonIcon,
    IonItem,
    IonLabel,
    IonList,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    LineList,
    Listed,
    LoadState,
    NgEnter,
    PlaceableRow,
  ],
  providers: [LocationName, LocationPlacements, ProductBrowser, ScreenWork],
  templateUrl: './location-product-setup.view.html',
  styleUrls: ['../setup-lists.css', '../search-line.css', './location-product-setup.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocationProductSetupCtrl implements ScreenMoments {
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);

  protected readonly locationName = inject(LocationName);
  private readonly whichLocation = computed(() => this.locationName.shown() || 'this location');
  protected readonly placements = inject(LocationPlacements);
  protected readonly browser = inject(ProductBrowser);
  protected readonly levelChoices = LEVEL_CHOICES;
  protected readonly searchText = signal('');
  protected readonly tab = signal<Tab>('categories');

  protected readonly categories = computed(() =>
    this.browser.categories.entries()?.toSorted(inOrderOf(({ description }) => description)),
  );
  protected readonly levelProducts = computed(() =>
    (this.browser.levelProducts.entries() ?? []).toSorted(
      inOrderOf(({ description }) => description),
    ),
  );
  protected readonly foundProducts = computed(() =>
    this.browser.foundProducts.entries()?.toSorted(inOrderOf(({ description }) => description)),
  );

  beforeEnter(): void {
    void this.locationName.find();
    void this.work.read(() =>
      Promise.all([this.browser.readTree().catch(() => null), this.placements.load()]),
    );
  }

  protected async searchAll(): Promise<void> {
    void this.placements.load();
    await this.work.cover(() => this.browser.searchAll(this.searchText().trim()));
  }

  protected async getSubCategories(category: ProductCategory): Promise<void> {
    // Other rows come under the finger.
    guardFromDoubleTap();
    void this.placements.load();
    await this.browser.open(category);
  }

  protected async goToLocProdPath(entry: ProductCategory): Promise<void> {
    guardFromDoubleTap();
    void this.placements.load();
    await this.browser.goBackTo(entry, this.searchText().trim());
  }

  /** Each tap gives the product one more place; a double one counts once. */
  protected async checkChanged(product: FoundProduct): Promise<void> {
    guardFromDoubleTap();
    this.sayFailed('added', await this.placements.add([product]));
  }

  protected async addAllLocationProducts(): Promise<void> {
    const text = `You are about to add all products in this category level to ${this.whichLocation()}.\n\nThis will not add any products in its subcategories (if any).`;
    const question = { title: 'Adding All Products', text, closesWithScreen: true };
    const confirmed = await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Add All' });
    const products = this.levelProducts().filter((its) => its['discontinued'] === false);
    if (!confirmed || !products.length) return void this.placements.load();
    const done = signal(0);
    const progress = () => `Adding ${done() + 1} of ${products.length}`;
    const failed = await this.work.cover(
      () => this.placements.add(products, (count) => done.set(count)),
      progress,
    );
    this.sayFailed('added', failed);
  }

  protected async removeAllLocationProducts(): Promise<void> {
    const text = `You are about to remove all products in this category level from ${this.whichLocation()}.\n\nThis will not remove any products in its subcategories (if any).`;
    const question = { title: 'Removing All Products', text, closesWithScreen: true };
    const answers = { no: 'Cancel', yes: 'Remove All', destructive: true };
    if (!(await this.dialogs.confirm(question, answers))) return void this.placements.load();
    const products = this.levelProducts();
    const kept = await this.work.cover(() => this.placements.remove(products));
    if (kept) this.sayFailed('removed', kept);
    else void this.dialogs.alert(errorPopup('The products could not be removed.'));
  }

  private sayFailed(what: 'added' | 'removed', products: readonly PlaceableProduct[]): void {
    if (!products.length) return;
    const names = products.map(({ description }) => description).join('\n');
    void this.dialogs.alert(errorPopup(`These products could not be ${what}:\n\n${names}`));
  }
}
