/*
 * Shows a form for a new product and stores it in the category given in the screen's params. The
 * draft signal is filled by the fields component; done turns it into typed values with
 * enteredFields, adds the company and the item flag, and passes the result to add() inside
 * FormSaving, with the way back to the categories as the follow-up. AddOnce decides between create
 * and update, with the category's products as the list to look in.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  type FoundProduct,
  InventoryProductService,
  type ProductSetUp,
} from '../../../../../common/inventory/inventory-product.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { AddOnce } from '../../../../core/server/add-once';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { Units } from '../units';
import { ProductSetupPlace } from './product-category-path';
import { EMPTY_PRODUCT, enteredFields, ProductFields } from './product-fields';

@Component({
  selector: 'add-product-setup',
  imports: [DoneButton, FrameEnd, FrameTitle, IonContent, ProductFields],
  providers: [FormSaving, ProductSetupPlace, ScreenWork, Units],
  template: `
    <ng-container *frameTitle>Add New Product</ng-container>
    <done-button *frameEnd (done)="addNewProductToCategory()" />
    <ion-content>
      <div class="column">
        <p>
          This will be a new {{ place.productType }} product in {{ place.params['parentName'] }}.
        </p>
        <product-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
      </div>
    </ion-content>
  `,
  styleUrl: '../setup-form.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewProductSetupCtrl implements ScreenMoments {
  private readonly client = inject(InventoryProductService);
  private readonly units = inject(Units);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(ProductSetupPlace);
  /**
   * Read while the fields are being initialised, so it has to stand after place and before adding,
   * which puts it in its label.
   */
  private readonly category = this.place.params['parentId'];
  /**
   * The list is narrowed to this company, to stock items and to this category, so a product with
   * the same description in another category does not come into it.
   */
  private readonly adding = new AddOnce<{ description: string }, FoundProduct>(
    `product in category ${this.category}`,
    () =>
      this.client.getProductsByCompany(this.place.companyId, {
        view: 'STOCK_BASIC',
        stockItem: true,
        category: this.category,
      }),
  );
  /**
   * The shared constant can serve as the start value because an edit puts a new object into the
   * signal and leaves this one as it was.
   */
  protected readonly draft = signal(EMPTY_PRODUCT);

  constructor() {
    askAboutChanges(() => this.draft());
  }

  beforeEnter(): void {
    // Not awaited, so entering the screen does not wait for the units.
    void this.units.load();
  }

  protected async addNewProductToCategory(): Promise<void> {
    // Pack size changes from text to number here, and null means the form cannot be sent yet.
    // Everything after the check works on these values, not on the draft.
    const entered = enteredFields(this.draft());
    if (!entered) return this.form.sayMissing('Error Creating Product');
    const { companyId } = this.place;
    // Whatever the type, the service files it as an inventory item.
    await this.form.save(
      'Error Adding Product',
      () => this.add({ ...entered, companyId, inventoryItem: 'true' }),
      () => this.place.openCategories(),
    );
  }

  /**
   * The type leaves out the id because a new product has none yet; the update branch takes it from
   * the product that was found.
   */
  private async add(product: Omit<ProductSetUp, 'id'>): Promise<void> {
    const { description } = product;
    // A create names the category as an argument of its own, whereas an update sends the product
    // without it.
    await this.adding.add(
      { description },
      (stored) =>
        stored
          ? this.client.updateProduct(stored.id, { id: stored.id, ...product })
          : this.client.createProduct(this.category, product),
      product,
    );
  }
}
