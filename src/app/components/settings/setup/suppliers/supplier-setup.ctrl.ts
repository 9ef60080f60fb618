/*
 * Lists the suppliers of the current outlet and leads to their details, their products and the
 * form for a new one. The outlet comes from OutletChoice on entering and from the companyChanged
 * event afterwards; both end in getAllSuppliers, which remembers the id in companyId. Later reads
 * and the parameters of the next screens take it from there, so a load has to come before any
 * navigation.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, cubeOutline, informationCircleOutline, personOutline } from 'ionicons/icons';
import {
  type SupplierRecord,
  SupplierRecordsClient,
} from '../../../../../common/transactions/supplier-records.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';

addIcons({ addOutline, cubeOutline, informationCircleOutline, personOutline });

/** Who supplies an outlet. */
@Component({
  selector: 'supplier-setup',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    LongList,
    NotLoaded,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './supplier-setup.view.html',
  styleUrl: '../setup-lists.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SupplierSetupCtrl implements ScreenMoments {
  private readonly client = inject(SupplierRecordsClient);
  private readonly outlets = inject(OutletChoice);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly states = inject(StateService);
  /**
   * Empty until the first load; getAllSuppliers is the one place that sets it.
   */
  private companyId = '';

  protected readonly list = new LoadedList<SupplierRecord>();
  /**
   * Sorted by name in a copy, and undefined as long as the list has no entries to give.
   */
  protected readonly suppliers = computed(() =>
    this.list.entries()?.toSorted(inOrderOf(({ name }) => name)),
  );

  constructor() {
    // Loads the new outlet's suppliers at once, without waiting for the screen to be entered
    // again.
    listen('companyChanged', (companyId) => void this.getAllSuppliers(companyId));
  }

  beforeEnter(): void {
    void this.getAllSuppliers(this.outlets.current());
  }

  /**
   * Called without an argument it reloads the outlet it already has, since a default applies to
   * undefined. A null from OutletChoice is no such case: it gets past the default and becomes ''
   * below.
   */
  protected async getAllSuppliers(companyId: string | null = this.companyId): Promise<void> {
    this.companyId = companyId ?? '';
    // Takes the id from the field, so the field has to be set first.
    const read = () => this.client.suppliers(this.companyId);
    await this.work.read(() => this.list.load(this.companyId, read));
  }

  protected goToAddSupplier(): void {
    void this.states.go('tab.addSupplierSetup', { companyId: this.companyId });
  }

  protected goToSupplierDetail(supplier: SupplierRecord): void {
    this.open('tab.supplierDetailSetup', supplier);
  }

  protected goToSupplierProducts(supplier: SupplierRecord): void {
    this.open('tab.supplierProductSetup', supplier);
  }

  protected async discontinueSupplier({ id, name }: SupplierRecord): Promise<void> {
    // Kept before the question is asked: companyChanged may set the field to another outlet while
    // the dialog is open, and the deletion must still go to the outlet whose supplier was picked.
    const { companyId } = this;
    const text = `Are you sure you want to discontinue supplier ${name}?`;
    const question = { title: 'Deleting Supplier', text, closesWithScreen: true };
    // No request is made unless somebody says yes.
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'OK', destructive: true })))
      return;
    const list = () => this.client.suppliers(companyId);
    const isDeleted = await this.work.change(
      () => deleteOrMiss(this.client.deleteSupplier(companyId, id), id, list),
      { title: 'Error Deleting Supplier', text: 'Please try again.' },
    );
    // Without an argument, so it reads the outlet that is current by now, even if that is no
    // longer the one deleted from.
    if (isDeleted) await this.getAllSuppliers();
  }

  /**
   * Renames id and name to the parameters that the supplier's screens expect: a supplier 9 called
   * Mill becomes supplierId 9 and supplierTitle "Mill".
   */
  private open(state: string, { id: supplierId, name: supplierTitle }: SupplierRecord): void {
    void this.states.go(state, { companyId: this.companyId, supplierId, supplierTitle });
  }
}
