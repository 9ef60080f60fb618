/*
 * Takes the details of a new supplier, insists on a name and stores the record through AddOnce,
 * then returns to the list of suppliers. The draft signal is shared with the fields in the
 * template and is read again when Done is tapped.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import {
  type SupplierRecord,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { AddOnce } from '../../../../core/server/add-once';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import {
  EMPTY_SUPPLIER,
  enteredSupplier,
  type SupplierDraft,
  SupplierFields,
} from './supplier-fields';
import { SupplierPlace } from './supplier-place';

const TITLE = 'Error Adding Supplier';
const SUPPLIER_TYPE = 3;

@Component({
  selector: 'add-supplier-setup',
  imports: [DoneButton, FrameEnd, FrameTitle, IonContent, SupplierFields],
  providers: [FormSaving, ScreenWork, SupplierPlace],
  template: `
    <ng-container *frameTitle>Add New Supplier</ng-container>
    <done-button *frameEnd (done)="addNewSupplier()" />
    <ion-content>
      <div class="column">
        <supplier-fields [(draft)]="draft" [showsMissing]="form.showsMissing()" />
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSupplierSetupCtrl {
  private readonly client = inject(SupplierRecordsClient);
  private readonly place = inject(SupplierPlace);

  /**
   * Built from place, which must therefore be declared above it. The suppliers already stored are
   * read only when AddOnce calls the function.
   */
  private readonly adding = new AddOnce<{ name: string }, SupplierRecord>(
    `supplier of ${this.place.companyId}`,
    () => this.client.suppliers(this.place.companyId),
  );
  protected readonly form = inject(FormSaving);
  protected readonly draft = signal<SupplierDraft>(EMPTY_SUPPLIER);

  constructor() {
    // The draft is read inside a function, so that its value at the time of asking counts and not
    // the one at construction.
    askAboutChanges(() => this.draft());
  }

  protected async addNewSupplier(): Promise<void> {
    const { companyId } = this.place;
    // A missing name becomes an empty one, so the next line refuses both alike. The other fields
    // are passed on without a check here.
    const { name = '', ...others } = enteredSupplier(this.draft());
    if (!name) return this.form.sayMissing(TITLE, 'Please fill out all required fields.');
    // The two fixed values come after the entered ones and would win over fields of the same name.
    const supplier = { name, ...others, discontinued: false, typeId: SUPPLIER_TYPE };
    // The name is what AddOnce gets to find the supplier by. If it hands over a stored record, the
    // same details go out as an update with that record's id; if not, they create a supplier.
    await this.form.save(
      TITLE,
      () =>
        this.adding.add(
          { name },
          (stored) =>
            stored
              ? this.client.updateSupplier(companyId, stored.id, { id: stored.id, ...supplier })
              : this.client.createSupplier(companyId, supplier),
          supplier,
        ),
      () => this.place.openSuppliers(),
    );
  }
}
