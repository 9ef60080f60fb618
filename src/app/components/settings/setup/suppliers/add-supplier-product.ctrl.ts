/*
 * Adds an inventory product to a supplier's range. The user searches the company's products, picks
 * one of those found and fills in the terms; saving then checks both parts, stores the product
 * through AddOnce and returns to the supplier's products. The choice and the terms are held in
 * separate signals and are joined only for the question about unsaved changes and for the request.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { addIcons } from 'ionicons';
import { searchOutline } from 'ionicons/icons';
import {
  type FoundProduct,
  InventoryProductService,
} from '../../../../../common/inventory/inventory-product.service';
import {
  type SupplierProduct,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { AddOnce } from '../../../../core/server/add-once';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { Units } from '../units';
import { SupplierPlace } from './supplier-place';
import { EMPTY_TERMS, enteredTerms, SupplierProductFields } from './supplier-product-fields';

addIcons({ searchOutline });

const TITLE = 'Error Adding Supplier Product';

@Component({
  selector: 'add-supplier-product',
  imports: [
    ChoiceField,
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonSearchbar,
    SupplierProductFields,
  ],
  providers: [FormSaving, ScreenWork, SupplierPlace, Units],
  templateUrl: './add-supplier-product.view.html',
  styleUrls: ['../search-line.css', '../setup-form.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSupplierProductSetupCtrl implements ScreenMoments {
  private readonly client = inject(SupplierRecordsClient);
  private readonly products = inject(InventoryProductService);
  private readonly units = inject(Units);
  private readonly work = inject(ScreenWork);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(SupplierPlace);
  /**
   * Has to stand below place, because the label reads place.supplierId as soon as the field is set
   * up. The list is fetched by a function and therefore only when AddOnce asks for it.
   */
  private readonly adding = new AddOnce<{ productId: string }, SupplierProduct>(
    `product of supplier ${this.place.supplierId}`,
    () => this.client.products(this.place.companyId, this.place.supplierId),
  );
  /** Undefined until somebody has typed. */
  protected readonly searchText = signal<string | undefined>(undefined);
  protected readonly found = signal<readonly FoundProduct[]>([]);
  protected readonly productId = signal('');
  protected readonly draft = signal(EMPTY_TERMS);

  constructor() {
    // The chosen product counts as a change just as the terms do. The search text is left out, so
    // merely searching is not work that could be lost.
    askAboutChanges(() => ({ ...this.draft(), product: this.productId() }));
  }

  beforeEnter(): void {
    void this.work.cover(() => this.units.load());
  }

  protected async getInventoryProductList(): Promise<void> {
    // Spaces around the text are dropped, so ' gin ' searches for 'gin'. Before anything is typed
    // the description is undefined.
    const query = { view: 'BASIC', description: this.searchText()?.trim() };
    try {
      const found = await this.work.cover(() =>
        this.products.getProductsByCompany(this.place.companyId, query),
      );
      // What was chosen before may not be among them.
      this.productId.set('');
      // toSorted returns a new array and leaves the answer itself in its order.
      this.found.set(found.toSorted(inOrderOf(({ description }) => description)));
    } catch {
      // Both signals are set only after a successful answer, so a failed search leaves the former
      // list and choice in place.
      this.work.say({ title: 'Error Loading List of Products', text: 'Please try again.' });
    }
  }

  protected async addNewSupplierProduct(): Promise<void> {
    const { companyId, supplierId } = this.place;
    const productId = this.productId();
    const terms = enteredTerms(this.draft());
    // productId is empty until a product is picked and again after each successful search, so
    // searching once more means choosing once more.
    if (!productId || !terms) return this.form.sayMissing(TITLE);
    // The companyId inside the record is the supplier's id. The user's own company goes
    // separately, as the first argument of the client's calls.
    const product = { productId, companyId: supplierId, ...terms };
    // When AddOnce hands over a stored record, that one is updated under its own id; otherwise a
    // new one is created. A repeated attempt can therefore end in an update instead of a second
    // entry.
    await this.form.save(
      TITLE,
      () =>
        this.adding.add(
          { productId },
          (stored) =>
            stored
              ? this.client.updateProduct(companyId, supplierId, stored.id, {
                  id: stored.id,
                  ...product,
                })
              : this.client.createProduct(companyId, supplierId, product),
          product,
        ),
      () => this.place.openProducts(),
    );
  }
}
