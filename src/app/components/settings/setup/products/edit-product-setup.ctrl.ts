/*
 * Loads one product, lets its fields be edited, and saves without undoing what others changed
 * meanwhile. load() fills the draft from the record; saving turns the draft into typed values and
 * notes which fields differ from the record. Just before sending, the product is fetched again,
 * and its current values are used for the fields not edited here. The set of edited fields lives
 * as long as the screen, so it spans several tries.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  InventoryProductService,
  type ProductSetUp,
} from '../../../../../common/inventory/inventory-product.service';
import { onlyFields, sentAsText } from '../../../../../common/record-json';
import { inTime } from '../../../../core/async/in-time';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { Units } from '../units';
import { ProductSetupPlace } from './product-category-path';
import { EMPTY_PRODUCT, enteredFields, ProductFields } from './product-fields';

const TITLE = 'Error Updating Product';
/**
 * Serves three purposes: it limits what is sent, lists the fields compared for changes, and is the
 * pool from which the fields to refresh are taken.
 */
const SENT = [
  ...(['id', 'stockCode', 'description', 'companyId'] as const),
  ...(['unitId', 'inventoryUnitPackSize', 'inventoryItem'] as const),
];

@Component({
  selector: 'edit-product-setup',
  imports: [DoneButton, FrameEnd, FrameTitle, IonContent, LoadState, ProductFields],
  providers: [FormSaving, ProductSetupPlace, ScreenWork, Units],
  template: `
    <ng-container *frameTitle>Edit Product {{ place.params['productTitle'] }}</ng-container>
    <done-button *frameEnd [disabled]="!product.record()" (done)="saveProductDetails()" />
    <ion-content>
      <div class="column">
        <load-state onlyFailure what="The product" [of]="product" (again)="load()" />
        @if (product.record()) {
          <product-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
        }
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductDetailSetupCtrl implements ScreenMoments {
  private readonly client = inject(InventoryProductService);
  private readonly units = inject(Units);
  private readonly work = inject(ScreenWork);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(ProductSetupPlace);
  protected readonly product = new LoadedRecord<ProductSetUp>();
  protected readonly draft = signal(EMPTY_PRODUCT);
  /** Fields that were sent with another value, also when they have their first one again: a try may have stored it. */
  private readonly changed = new Set<string>();

  constructor() {
    askAboutChanges(() => this.product.record() && this.draft());
  }

  /**
   * The two loads run side by side, and neither holds up the entry or waits for the other.
   */
  beforeEnter(): void {
    void this.units.load();
    void this.load();
  }

  protected async load(): Promise<void> {
    const { productId } = this.place.params;
    await this.work.read(() =>
      this.product.load(productId, () => this.client.getProduct(productId)),
    );
    const product = this.product.record();
    // After a failed load the draft is left as it is.
    if (!product) return;
    // The inputs work on text, so a pack size of 6 becomes '6' and a missing one becomes '' and
    // not 'null' or 'undefined'.
    this.draft.set({
      description: product.description ?? '',
      stockCode: product.stockCode ?? '',
      packSize: String(product.inventoryUnitPackSize ?? ''),
      unitId: product.unitId,
    });
  }

  protected async saveProductDetails(): Promise<void> {
    const stored = this.product.record();
    if (!stored) return;
    const entered = enteredFields(this.draft());
    if (!entered) return this.form.sayMissing(TITLE);
    const { productId } = this.place.params;
    // The unit is split off because it needs its own treatment; the others replace the stored
    // values directly.
    const { unitId, ...others } = entered;
    // An unchanged unit adds nothing, so the stored id goes back in the form in which it came. A
    // newly chosen one passes through sentAsText.
    const unit = unitId === stored.unitId ? {} : sentAsText({ unitId });
    const product = onlyFields({ ...stored, ...others, ...unit }, SENT);
    for (const field of SENT) {
      // The fields id, companyId and inventoryItem are not in the entered values, so they are
      // never marked. The set is added to and not cleared: if a pack size of 12 was sent in vain
      // and 6, the stored one, is typed again, the field stays marked and 6 is sent.
      if (field in entered && entered[field as keyof typeof entered] !== stored[field]) {
        this.changed.add(field);
      }
    }
    // The fetch is part of the work, so each run of save starts from a fresh copy. If it fails or
    // takes too long, latest is null and the product goes out as put together above.
    const save = async () => {
      // Somebody else may have changed the other fields since this form was opened.
      const latest = await inTime(this.client.getProduct(productId)).catch(() => null);
      const kept = SENT.filter((field) => !this.changed.has(field));
      // The later spread wins for unmarked fields. Say the form loaded 'Tea' with pack size 6,
      // somebody else renamed it 'Green tea', and 12 was entered here: the set holds
      // inventoryUnitPackSize, so 'Green tea' comes from latest and 12 from product.
      await this.client.updateProduct(productId, {
        ...product,
        ...(latest && onlyFields(latest, kept)),
      });
    };
    await this.form.save(TITLE, save, () => this.place.openCategories());
  }
}
