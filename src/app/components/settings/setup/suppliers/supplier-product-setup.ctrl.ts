/*
 * Shows what one supplier sells to one outlet, opens the forms to add or edit a product, and
 * deletes products. Both ids come from the screen's parameters through SupplierPlace, which also
 * hands them on to the next screen. The list is read on entering and again after a deletion, and
 * products sorts whatever the list holds. ScreenWork and SupplierPlace are provided here, so they
 * belong to this component and not to the whole app.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { addIcons } from 'ionicons';
import { addOutline, cubeOutline } from 'ionicons/icons';
import {
  type SupplierProduct,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { Listed, LineList } from '../../../../core/widgets/line-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { SupplierPlace } from './supplier-place';

addIcons({ addOutline, cubeOutline });

/** What a supplier sells to an outlet. */
@Component({
  selector: 'supplier-product-setup',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LineList,
    Listed,
    NotLoaded,
    RowAction,
  ],
  providers: [ScreenWork, SupplierPlace],
  templateUrl: './supplier-product-setup.view.html',
  styleUrls: ['../setup-lists.css', './supplier-product-setup.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierProductSetupCtrl implements ScreenMoments {
  private readonly client = inject(SupplierRecordsClient);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);

  protected readonly place = inject(SupplierPlace);
  protected readonly list = new LoadedList<SupplierProduct>();
  /**
   * Stays undefined while the list has no entries to give, which is not the same as an empty
   * array. toSorted makes a copy, so the loaded array keeps its order.
   */
  protected readonly products = computed(() =>
    this.list.entries()?.toSorted(inOrderOf(({ productDescription }) => productDescription)),
  );

  beforeEnter(): void {
    void this.loadSupplierProducts();
  }

  /**
   * The supplier's id goes to the list together with the read. A falsy result from work.read leads
   * to the message below, so this method has no catch of its own.
   */
  protected async loadSupplierProducts(): Promise<void> {
    const { companyId, supplierId } = this.place;
    const isLoaded = await this.work.read(() =>
      this.list.load(supplierId, () => this.client.products(companyId, supplierId)),
    );
    if (isLoaded) return;
    this.work.say({ title: 'Error Loading Supplier Products', text: 'Please try again.' });
  }

  protected goToAddSupplierProducts(): void {
    this.place.open('tab.addSupplierProductSetup');
  }

  protected goToEditSupplierProductDetail({ id, productDescription }: SupplierProduct): void {
    // A product may come without a description, but the parameters are strings, hence ''.
    const params = { productId: id, productTitle: productDescription ?? '' };
    this.place.open('tab.editSupplierProductSetup', params);
  }

  protected async deleteSupplierProductRecord({
    id,
    productDescription,
  }: SupplierProduct): Promise<void> {
    const { companyId, supplierId } = this.place;
    const text = `Are you sure you want to delete product ${productDescription ?? ''}?`;
    const question = { title: 'Deleting Product', text, closesWithScreen: true };
    // Waits for the answer; anything but a yes ends here, before a request is made.
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'OK', destructive: true })))
      return;
    // A function and not a result: nothing is read at this point, and deleteOrMiss gets the means
    // to look the product up in the supplier's list.
    const list = () => this.client.products(companyId, supplierId);
    // The request is made inside the callback, so it starts when work.change runs it and not
    // before.
    const isDeleted = await this.work.change(
      () => deleteOrMiss(this.client.deleteProduct(companyId, supplierId, id), id, list),
      { title: 'Error Deleting Supplier Product', text: 'Please try again.' },
    );
    // The row is not taken out by hand; it goes when the list is read anew. After a failure the
    // list stays as it was.
    if (isDeleted) await this.loadSupplierProducts();
  }
}
