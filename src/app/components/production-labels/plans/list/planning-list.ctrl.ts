import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { TRANSACTION_TYPE } from '../../../../../common/transactions/transaction-records';
import { LoadedList } from '../../../../core/async/loaded-list';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { listen } from '../../../../core/event-bus';
import { UserLocaleDatePipe } from '../../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
import { deleteOrMiss } from '../../../../core/server/change-or-find';
import { LocalizationTranslatePipe } from '../../../../core/vocabulary/localization-translate.pipe';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { ActionsButton } from '../../../../core/widgets/row-actions/actions-button';
import { RowAction } from '../../../../core/widgets/row-actions/row-action';
import { ListSearch } from '../../../../core/widgets/search-bar/list-search';
import { matching } from '../../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../../core/widgets/search-bar/search-button';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { OutletSelect } from '../../../../domain/outlets/outlet-select';
import {
  type ListedPlan,
  PlanRefused,
  ProductionCommonDataService,
} from '../production-common-data.service';
import { ProductionDataService } from '../production-data.service';

addIcons({ informationCircleOutline });

const NOT_DELETED = 'An error occurred while deleting transaction. Please try again later!';

/** The production plans of an outlet, the newest first. */
@Component({
  selector: 'planning-list',
  imports: [
    ActionsButton,
    FrameEnd,
    FrameTitle,
    IonContent,
    IonIcon,
    IonItem,
    IonItemOptions,
    IonItemSliding,
    IonList,
    LocalizationTranslatePipe,
    LongList,
    NotLoaded,
    OutletSelect,
    RowAction,
    SearchBar,
    SearchButton,
    UserLocaleDatePipe,
  ],
  templateUrl: './planning-list.view.html',
  styleUrl: './planning-list.view.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlanningListController implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly data = inject(ProductionCommonDataService);
  private readonly chosen = inject(ProductionDataService);
  private readonly outlets = inject(OutletChoice);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private uncover = () => {};

  protected readonly search = new ListSearch('Search plans...', true);
  protected readonly allowedOutlets = this.outlets.allowed();
  protected readonly outletId = signal(this.outlets.current());
  protected readonly list = new LoadedList<ListedPlan>();
  protected readonly plans = computed(() =>
    matching(this.list.entries() ?? [], this.search.text()).toSorted(newestFirst),
  );
  /** The ids of the plans that show who made them. */
  protected readonly toggled = signal<ReadonlySet<string>>(new Set());

  constructor() {
    listen('companyChanged', () => this.load());
  }

  beforeEnter(): void {
    this.toggled.set(new Set());
    void this.load();
  }

  left(): void {
    this.uncover();
  }

  protected onOutletChange(outletId: string): void {
    this.outlets.choose(outletId);
    void this.load();
  }

  protected async load(): Promise<void> {
    const outletId = this.outlets.current() ?? '';
    this.outletId.set(outletId);
    this.uncover();
    const uncover = (this.uncover = this.dialogs.showLoading());
    await this.list.load(outletId, () =>
      this.data.loadTransactions(outletId, TRANSACTION_TYPE.productionPlan),
    );
    uncover();
  }

  protected toggleProductionPlan({ id }: ListedPlan): void {
    const toggled = new Set(this.toggled());
    if (!toggled.delete(id)) toggled.add(id);
    this.toggled.set(toggled);
  }

  protected openProductionPlan(plan: ListedPlan): void {
    this.chosen.setPlan(plan);
    void this.states.go('tab.productionPlanning');
  }

  protected async deleteProductionPlan(plan: ListedPlan): Promise<void> {
    const isSure = await this.dialogs.confirm(
      { title: 'Warning', text: 'Are you sure you want to delete production plan?' },
      { no: 'No', yes: 'Yes', destructive: true },
    );
    if (!isSure) return;
    const outletId = this.outletId() ?? '';
    try {
      await deleteOrMiss(this.data.deleteTransaction(plan.id), plan.id, () =>
        this.data.loadTransactions(outletId, TRANSACTION_TYPE.productionPlan),
      );
    } catch (error) {
      const reason = error instanceof PlanRefused ? error.message : '';
      return this.dialogs.alert(errorPopup(reason || NOT_DELETED));
    }
    this.list.entries.update((plans) => plans?.filter(({ id }) => id !== plan.id) ?? null);
    // Whoever comes back to the list has it read anew.
    if (this.here.shown()) await this.load();
  }
}

function newestFirst(a: ListedPlan, b: ListedPlan): number {
  return b.id.localeCompare(a.id, 'en', { numeric: true });
}
