/*
 * Shows the unposted waste adjustments of one outlet and leads to the editor for adding or
 * changing one. The outlet comes from the address or from the `companyChanged` event; both end in
 * `showOutlet`, which settles the signals first and then loads types and adjustments side by side.
 * The chosen type is kept as an id and looked up among the types on offer, so requests and the
 * editor work with a type that the outlet has. Choosing a type or deleting an adjustment loads the
 * list again.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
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
import { addOutline, informationCircleOutline } from 'ionicons/icons';
import type { CustomerCompany } from '../../../../../common/cash/cash-records';
import { OSDManagerService } from '../../../../../common/cash/osd-manager.service';
import {
  type CommandAnswer,
  isRefused,
  TRANSACTION_TYPE,
  type TransactionHeader,
} from '../../../../../common/transactions/transaction-records';
import { TransactionService } from '../../../../../common/transactions/transaction.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { nameAsMarkup } from '../../../../core/dialogs/name-as-markup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { listen } from '../../../../core/event-bus';
import { MomentFormatPipe } from '../../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { NavigationService } from '../../../../core/menu/navigation.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { LoadState } from '../../../../core/widgets/loading/load-state';
import { LongList } from '../../../../core/widgets/long-list';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';

addIcons({ addOutline, informationCircleOutline });

const NOT_DELETED = 'The waste adjustment could not be deleted. Please try again.';
const CASH_CUSTOMER = 'Cash Customer';

/** What an outlet has written off and not yet booked for good, of every adjustment type or of one. */
@Component({
  selector: 'waste-adjustments',
  imports: [
    ActionsButton,
    ChoiceField,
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
    LoadState,
    LongList,
    MomentFormatPipe,
    OutletSelect,
    RowAction,
  ],
  providers: [ScreenWork],
  templateUrl: './waste-adjustment.view.html',
  styleUrl: './waste-adjustment.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WasteAdjustmentCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly customers = inject(OSDManagerService);
  private readonly transactions = inject(TransactionService);
  private readonly outlets = inject(OutletChoice);
  private readonly navigation = inject(NavigationService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly work = inject(ScreenWork);

  /**
   * Read once at creation; `showOutlet` accepts a wanted outlet only if it is in here.
   */
  protected readonly allowedOutlets = this.outlets.withStock();
  protected readonly outletId = signal('');
  protected readonly types = new LoadedList<CustomerCompany>();
  protected readonly adjustments = new LoadedList<TransactionHeader>();
  /** Sales to cash customers are no waste where there are waste counts. */
  protected readonly adjustmentTypes = computed(() => {
    // The menu may not be loaded yet and its rows may have gaps, hence the optional steps. Being
    // computed, the types narrow by themselves once the menu arrives.
    const hasWasteCounts = this.navigation
      .stockNav()
      ?.flat()
      .some((action) => action?.name === 'Waste');
    const types = this.types.entries() ?? [];
    return hasWasteCounts ? types.filter(({ name }) => name !== CASH_CUSTOMER) : types;
  });
  protected readonly typeChoices = computed(() => {
    const types = this.adjustmentTypes();
    // The entry with the empty id stands for all types: it matches no type, so `type` becomes
    // undefined. Without any types there is no choice at all, not even this entry.
    return types.length ? [{ id: '', name: 'Adjustment Type' }, ...types] : [];
  });
  private readonly chosenTypeId = signal('');
  /** None when the outlet lacks the type that was chosen. */
  protected readonly type = computed(() =>
    this.adjustmentTypes().find(({ id }) => id === this.chosenTypeId()),
  );

  constructor() {
    listen('companyChanged', (outletId) => this.changeOutlet(outletId));
    // An address without an outlet gives an empty id, which is not on offer, so the current outlet
    // with stock is taken. The address is left as it is here.
    void this.showOutlet(String(this.here.params['companyId'] ?? ''));
  }

  protected changeOutlet(wantedId: string): void {
    void this.showOutlet(wantedId);
    // `showOutlet` runs up to its first await before it returns, so `outletId` already holds the
    // outlet that was really taken, which can differ from the wanted one.
    const address = { companyId: this.outletId() };
    // A reload, or a step back to this list, must not show the former outlet.
    void this.states.go('tab.wasteAdjustments', address, { location: 'replace' });
  }

  /** Makes it current for the whole app; one without stock gives way to one that has some. */
  private async showOutlet(wantedId: string): Promise<void> {
    const isOffered = this.allowedOutlets.some(({ id }) => id === wantedId);
    const outletId = (isOffered ? wantedId : this.outlets.currentWithStock()) ?? '';
    this.outlets.choose(outletId);
    // Must come before `outletId` is set, or the two would be equal every time. Showing the same
    // outlet again keeps the chosen type; another outlet starts with all types.
    if (outletId !== this.outletId()) this.chosenTypeId.set('');
    this.outletId.set(outletId);
    // Empties the list before the new load, so that no rows of the former outlet stand under the
    // new one, even if that load fails.
    this.adjustments.clear();
    await Promise.all([this.loadAdjustmentTypes(), this.loadAdjustments()]);
  }

  protected async loadAdjustmentTypes(): Promise<void> {
    const outletId = this.outletId();
    await this.types.load(outletId, () => this.customers.getCustomers(outletId));
  }

  protected chooseType(typeId: string): void {
    this.chosenTypeId.set(typeId);
    void this.loadAdjustments();
  }

  protected async loadAdjustments(): Promise<void> {
    // Outlet and type are read before anything is awaited, so that the request and the key of the
    // load speak of the same choice.
    const companyId = this.outletId();
    const partnerCompanyId = this.type()?.id;
    const params = {
      limit: 20,
      orderBy: 'transaction_date',
      sortOrder: 'DESC',
      companyId,
      partnerCompanyId,
      posted: false,
      transactionTypeId: TRANSACTION_TYPE.wasteAdjustment,
    } as const;
    // The key joins outlet and type: "2 22" for type 22 of outlet 2, and "2 " for all its types,
    // where the undefined partner is also left out of the query.
    await this.work.cover(() =>
      this.adjustments.load(`${companyId} ${partnerCompanyId ?? ''}`, async () => {
        return (await this.transactions.getTransactions({ params })).data ?? [];
      }),
    );
  }

  protected addWasteAdjustment(): void {
    const type = this.type();
    // A new adjustment needs a type, so nothing opens while all types are shown.
    if (type) this.openEditor({ selectedWasteType: type });
  }

  protected editAdjustment({ id }: TransactionHeader): void {
    this.openEditor({ transactionId: id });
  }

  protected async deleteAdjustment({ id, ourRef }: TransactionHeader): Promise<void> {
    const question = {
      title: 'Delete Waste Adjustment',
      markup: `Are you sure you want to delete waste adjustment: <b>${nameAsMarkup(ourRef)}</b>`,
      closesWithScreen: true,
    };
    if (!(await this.dialogs.confirm(question, { no: 'Cancel', yes: 'Delete', destructive: true })))
      return;
    // The wait cannot fail on a rejected delete, because `removeAdjustment` turns that into an
    // answer; the reload below therefore still takes place.
    const answer = await this.work.cover(() => this.removeAdjustment(id!));
    // Without an answer it may be gone all the same: the list tells.
    if (!this.work.isOver) await this.loadAdjustments();
    // The message waits for the reload, so the person reads it over the current list. An answer
    // without a payload, such as that of a failed request, gets the general text.
    if (isRefused(answer)) void this.dialogs.alert(errorPopup(answer?.payload || NOT_DELETED));
  }

  private removeAdjustment(id: string): Promise<CommandAnswer | null> {
    return this.transactions.deleteTransaction(id).catch(() => ({ result: 'ERROR' }));
  }

  private openEditor(what: { transactionId?: string | null; selectedWasteType?: object }): void {
    // `what` is spread last so that it replaces the defaults: editing sets `transactionId` and
    // leaves `selectedWasteType` null, adding does the reverse.
    void this.states.go('tab.wasteAdjustmentsEdit', {
      currentCompanyId: this.outletId(),
      partnerCompanyId: this.type()?.id ?? '',
      transactionId: '',
      selectedWasteType: null,
      ...what,
    });
  }
}
