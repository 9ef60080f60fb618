/*
 * Shows one card for each entry in PRODUCT_TYPES and leads from there into the outlet's category
 * tree. The tree is read on entering the screen, when the company changes and when a failed read
 * is tried again; all three go through readTree. A tapped card uses whatever tree has been read by
 * then: it is entered in the shared ProductCategoryPath, and the category state opens with
 * company, tree and product type. Without a tree the tap ends in a message instead.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { cubeOutline, pricetagOutline } from 'ionicons/icons';
import { ProductLocationsClient } from '../../../../../common/inventory/product-locations.service';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { ProductCategoryPath } from './product-category-path';

addIcons({ cubeOutline, pricetagOutline });

/**
 * The name is more than a label: it tracks the row and is passed on as the productType parameter,
 * so rewording it changes what the category screen receives. An icon named here needs its drawing
 * registered with addIcons above.
 */
const PRODUCT_TYPES = [
  {
    name: 'EPOS',
    icon: 'pricetag-outline',
    text: 'These items are what you sell on your EPOS (i.e. your products for sale). EPOS items are linked to inventory items via recipes.',
  },
  {
    name: 'Inventory',
    icon: 'cube-outline',
    text: 'These items are what your purchase and hold in stock. Typically inventory items are used to produce your EPOS sales products.',
  },
];

/** Where the set-up of an outlet's products begins. */
@Component({
  selector: 'product-setup',
  imports: [FrameTitle, IonContent, IonIcon, LoadState],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Types of Products</ng-container>
    <ion-content>
      <div class="column">
        <load-state
          onlyFailure
          what="The categories"
          [of]="tree"
          (again)="readTree(outlets.current())"
        />
        @for (type of productTypes; track type.name) {
          <button type="button" (click)="goToCategoriesProducts(type.name)">
            <ion-icon aria-hidden="true" [name]="type.icon" />
            <span>
              <b>{{ type.name }} Products</b>
              {{ type.text }}
            </span>
          </button>
        }
      </div>
    </ion-content>
  `,
  styles: `
    button {
      display: flex;
      gap: var(--space-4);
      align-items: flex-start;
      padding: var(--space-4);
      font: inherit;
      line-height: 1.4;
      color: inherit;
      text-align: start;
      background: var(--surface);
      border: 1px solid var(--line);
      border-radius: var(--radius);
    }
    ion-icon {
      flex: none;
      font-size: 2rem;
      color: var(--accent);
    }
    b {
      display: block;
      margin-bottom: var(--space-1);
      font-size: var(--text-large);
      font-weight: 650;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSetupCtrl implements ScreenMoments {
  private readonly client = inject(ProductLocationsClient);
  private readonly path = inject(ProductCategoryPath);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  private companyId = '';

  protected readonly outlets = inject(OutletChoice);
  /**
   * Three cases are told apart here: no record while the tree is unknown, a record with a null id
   * when the outlet has no tree, and a record with an id when there is one.
   */
  protected readonly tree = new LoadedRecord<{ id: string | null }>();
  protected readonly productTypes = PRODUCT_TYPES;

  constructor() {
    listen('companyChanged', (companyId) => void this.readTree(companyId));
  }

  beforeEnter(): void {
    void this.readTree(this.outlets.current());
  }

  protected async readTree(companyId: string | null): Promise<void> {
    this.companyId = companyId ?? '';
    // An empty answer becomes a record with a null id, so that "read, but there is none" does not
    // look like "not read yet" to goToCategoriesProducts.
    const read = async () => (await this.client.categoryTree(this.companyId)) ?? { id: null };
    await this.work.cover(() => this.tree.load(this.companyId, read));
  }

  protected goToCategoriesProducts(productType: string): void {
    const { companyId } = this;
    const tree = this.tree.record();
    if (!tree?.id) {
      const text = tree
        ? 'There is no tree of product categories here.'
        : 'The product categories are not known yet. Please try again.';
      return void this.dialogs.alert(errorPopup(text));
    }
    // The id is written out again because the check above narrows tree.id to a string but leaves
    // the type of tree as it was. Entering the tree that is already open keeps the levels walked
    // so far, which lets a user switch from EPOS to Inventory without losing the place.
    this.path.enter({ ...tree, id: tree.id });
    // treeId must go along, since the category state sends a visitor without one back to this
    // screen.
    void this.states.go('tab.productCategorySetup', { companyId, treeId: tree.id, productType });
  }
}
