/*
 * Serves two states with one class: showing a supplier and editing one. Both read the record on
 * entry; in the edit state the draft collects only what the user has touched. Saving lays that
 * draft over the stored record, requires a name and returns to the list of suppliers.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { pencilOutline } from 'ionicons/icons';
import { onlyFields } from '../../../../../common/record-json';
import {
  type SupplierRecord,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { DoneButton } from '../../done-button';
import { FormSaving } from '../form-saving';
import {
  EMPTY_SUPPLIER,
  enteredSupplier,
  type SupplierDraft,
  SupplierFields,
} from './supplier-fields';
import { SupplierPlace } from './supplier-place';

addIcons({ pencilOutline });

const TITLE = 'Error Updating Supplier';

/** A supplier to read, and in a state of its own to edit. */
@Component({
  selector: 'supplier-detail-setup',
  imports: [
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    LoadState,
    SupplierFields,
  ],
  providers: [FormSaving, ScreenWork, SupplierPlace],
  templateUrl: './supplier-detail-setup.view.html',
  styleUrl: './supplier-detail-setup.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierDetailSetupCtrl implements ScreenMoments {
  private readonly client = inject(SupplierRecordsClient);
  private readonly work = inject(ScreenWork);

  /**
   * Settled once, when the screen is created. An instance does not turn from reading to editing;
   * goToEditSupplierDetail opens the other state instead.
   */
  protected readonly isEditing = inject(CURRENT_SCREEN).state.name === 'tab.editSupplierSetup';
  protected readonly form = inject(FormSaving);
  protected readonly place = inject(SupplierPlace);
  protected readonly supplier = new LoadedRecord<SupplierRecord>();
  /**
   * Starts without any fields, unlike the form for a new supplier. A field that is absent means
   * "not touched", and editedSupplier relies on that to keep the stored value.
   */
  protected readonly draft = signal<SupplierDraft>({});

  constructor() {
    // The draft lies over the stored record because on its own it says nothing about the untouched
    // fields. Until the supplier has been read there is nothing to compare.
    askAboutChanges(() => {
      const stored = this.supplier.record();
      return stored && { ...stored, ...this.draft() };
    });
  }

  beforeEnter(): void {
    void this.getSupplierDetails();
  }

  protected async getSupplierDetails(): Promise<void> {
    const { companyId, supplierId } = this.place;
    await this.work.read(() =>
      this.supplier.load(supplierId, () => this.client.supplier(companyId, supplierId)),
    );
  }

  /**
   * Takes the record's id and name under the names that the edit state expects as parameters.
   */
  protected goToEditSupplierDetail({ id: supplierId, name: supplierTitle }: SupplierRecord): void {
    this.place.open('tab.editSupplierSetup', { supplierId, supplierTitle });
  }

  protected async saveSupplierDetails(): Promise<void> {
    const stored = this.supplier.record();
    if (!stored) return;
    const { companyId, supplierId } = this.place;
    // The name is checked after merging, so a name nobody has touched passes with its stored
    // value.
    const supplier = editedSupplier(stored, this.draft());
    if (!supplier.name) return this.form.sayMissing(TITLE, 'Please fill out all required fields.');
    await this.form.save(
      TITLE,
      () => this.client.updateSupplier(companyId, supplierId, supplier),
      () => this.place.openSuppliers(),
    );
  }
}

/** What nobody has touched goes back as it came, and so does the address in place of a mistyped one. */
function editedSupplier(stored: SupplierRecord, draft: SupplierDraft): SupplierRecord {
  // The keys of the empty supplier serve as the list of editable fields, so a field added there is
  // also kept or replaced here.
  const fields = Object.keys(EMPTY_SUPPLIER) as (keyof typeof EMPTY_SUPPLIER)[];
  const entered = enteredSupplier(draft);
  // With a draft of just { name: 'Bakery' }, name is entered and the other editable fields are
  // kept from the stored record.
  const kept = fields.filter((field) => entered[field] === undefined);
  // Entered values come after the stored ones and win. A field present in entered with the value
  // undefined would also overwrite what was kept, so untouched fields have to be absent from it.
  // discontinued comes last and is sent as false whatever was stored.
  return {
    ...onlyFields(stored, ['id', 'name', 'typeId', ...kept]),
    ...entered,
    discontinued: false,
  };
}
