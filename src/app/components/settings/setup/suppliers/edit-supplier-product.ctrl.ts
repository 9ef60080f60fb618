/*
 * Edits the terms on which a supplier sells a product. The stored record is read first and turned
 * into text for the form; on saving, the entered terms are compared with that text, and only those
 * that differ are laid over the record. Nothing can be saved before the record is there. A
 * successful reading refills the draft, so the record and the draft start out in step.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { onlyFields, sentAsText } from '../../../../../common/record-json';
import {
  type SupplierProduct,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import { Units } from '../units';
import { SupplierPlace } from './supplier-place';
import {
  EMPTY_TERMS,
  enteredTerms,
  SupplierProductFields,
  type TermsDraft,
} from './supplier-product-fields';

const TITLE = 'Error Updating Supplier Product';
/**
 * The fields an update may carry. Whatever else the stored record holds is dropped before sending.
 * The constant assertions keep the names as literal types, which a plain array would widen to
 * string.
 */
const SENT = [
  ...(['id', 'productId', 'companyId', 'unitId'] as const),
  ...(['caseSize', 'packSize', 'cost'] as const),
];

@Component({
  selector: 'edit-supplier-product',
  imports: [DoneButton, FrameEnd, FrameTitle, IonContent, LoadState, SupplierProductFields],
  providers: [FormSaving, ScreenWork, SupplierPlace, Units],
  template: `
    <ng-container *frameTitle>Edit Product {{ place.params['productTitle'] }}</ng-container>
    <done-button *frameEnd [disabled]="!product.record()" (done)="saveSupplierProductDetails()" />
    <ion-content>
      <div class="column">
        <load-state
          onlyFailure
          what="The product"
          [of]="product"
          (again)="getSupplierProductDetails()"
        />
        <supplier-product-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierProductDetailSetupCtrl implements ScreenMoments {
  private readonly client = inject(SupplierRecordsClient);
  private readonly units = inject(Units);
  private readonly work = inject(ScreenWork);

  protected readonly form = inject(FormSaving);
  protected readonly place = inject(SupplierPlace);
  protected readonly product = new LoadedRecord<SupplierProduct>();
  protected readonly draft = signal(EMPTY_TERMS);

  constructor() {
    // Gives nothing to compare until the product has been read, as the empty terms shown before
    // that are not somebody's work.
    askAboutChanges(() => this.product.record() && this.draft());
  }

  beforeEnter(): void {
    // Units and product are requested side by side; neither waits for the other.
    void this.units.load();
    void this.getSupplierProductDetails();
  }

  protected async getSupplierProductDetails(): Promise<void> {
    const { companyId, supplierId, params } = this.place;
    const read = () => this.client.product(companyId, supplierId, params['productId']);
    await this.work.read(() => this.product.load(params['productId'], read));
    const product = this.product.record();
    // After a failed reading there is no record and the draft stays as it was. The message in the
    // template offers to read again.
    if (product) this.draft.set(termsOf(product));
  }

  protected async saveSupplierProductDetails(): Promise<void> {
    const stored = this.product.record();
    // The Done button is disabled in this case too, but the merge below cannot do without the
    // stored record.
    if (!stored) return;
    const { companyId, supplierId, params } = this.place;
    const terms = enteredTerms(this.draft());
    if (!terms) return this.form.sayMissing(TITLE);
    // The order decides: the stored record is the base, the supplier's id replaces its companyId,
    // and the changed terms come last. With a stored cost of 4.5 and 5 entered, only cost differs,
    // while unitId, caseSize and packSize keep their stored values.
    const product = {
      ...stored,
      ...sentAsText({ companyId: supplierId }),
      ...changed(stored, terms),
    };
    await this.form.save(
      TITLE,
      () =>
        this.client.updateProduct(
          companyId,
          supplierId,
          params['productId'],
          onlyFields(product, SENT),
        ),
      () => this.place.openProducts(),
    );
  }
}

/**
 * Null and undefined become empty text, but a zero stays visible as '0', since ?? does not treat 0
 * as missing.
 */
function termsOf({ unitId, caseSize, packSize, cost }: SupplierProduct): TermsDraft {
  return {
    unitId: unitId ?? '',
    caseSize: String(caseSize ?? ''),
    packSize: String(packSize ?? ''),
    cost: String(cost ?? ''),
  };
}

/** What was left alone goes back as it came. */
function changed(stored: SupplierProduct, terms: TermsDraft): Partial<TermsDraft> {
  // Uses the same conversion that filled the form. A stored caseSize of 12 became '12' there, so
  // an unchanged '12' compares equal and is left out; comparing it with the number itself would
  // make every numeric field look changed.
  const before = termsOf(stored);
  const fields = (Object.keys(terms) as (keyof TermsDraft)[]).filter(
    (field) => terms[field] !== before[field],
  );
  return sentAsText(onlyFields(terms, fields));
}
