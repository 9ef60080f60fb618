import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, informationCircleOutline, syncOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { isTrue, numberIn } from '../../../core/database/rows';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LoadingImage } from '../../../core/widgets/loading/loading-image';
import { LongList } from '../../../core/widgets/long-list';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import { CheckRow } from '../check-row';
import { HaccpCommonService } from '../haccp-common.service';
import { LocalChecksBanner } from '../local-checks-banner';
import { WaitingChecks } from '../waiting-checks';
import { batchIn, type CheckedFood, FoodChecks, NONE } from './food-checks';

addIcons({ addOutline, informationCircleOutline, syncOutline });

/** The foods that the outlet follows, each with its latest temperature. */
@Component({
  selector: 'food-check-list',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    LoadingImage,
    LocalChecksBanner,
    LongList,
    MomentFormatPipe,
    SearchBar,
    SearchButton,
  ],
  templateUrl: './food-check-list.view.html',
  styleUrl: './food-check-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPFoodCheckListCtrl implements ScreenMoments {
  private readonly checks = inject(FoodChecks);
  private readonly common = inject(HaccpCommonService);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly waiting = inject(WaitingChecks);
  protected readonly search = new ListSearch('Search food, date, time, action, etc.');
  protected readonly foodRecords = new LoadedList<CheckedFood>();
  protected readonly found = computed(() =>
    matching(this.foodRecords.entries() ?? [], this.search.text()),
  );

  protected readonly batchIn = batchIn;
  protected readonly isTrue = isTrue;
  protected readonly numberIn = numberIn;

  constructor() {
    listen('companyChanged', () => {
      void this.loadData();
      this.checkSync();
    });
  }

  beforeEnter(): void {
    void this.loadData();
  }

  afterEnter(): void {
    this.checkSync();
  }

  protected syncDataWarning(): void {
    void this.common.syncDataWarning();
  }

  protected uploadAllChecks(): void {
    // From here the service gets the outlet as a number.
    void this.waiting.uploadAllChecks(Number(this.outletId()));
  }

  protected newFoodCheck(prevCheck: CheckedFood | typeof NONE): void {
    void this.states.go('tab.haccpNewFoodCheck', { prevCheck });
  }

  protected viewFoodCheckHistory(record: CheckedFood): void {
    void this.states.go('tab.haccpFoodCheckHistory', {
      foodTypeId: record.food_type_id,
      foodTypeName: record.food_type_name,
      foodTypeBatch: record.batch_no || NONE,
      localFoodRecordId: record.local_food_record_id,
    });
  }

  private async loadData(): Promise<void> {
    const outletId = this.outletId();
    void this.waiting.refresh();
    const isRead = await this.foodRecords.load(outletId, async () => {
      await this.checks.removeOldChecks(outletId).catch(() => undefined);
      return this.checks.getRecords(outletId);
    });
    if (isRead) return;
    void this.dialogs.alert(errorPopup('Error retrieving local checks. Please try again later.'));
  }

  /** Once in a run the outlet's data are looked at. */
  private checkSync(): void {
    if (!this.common.checkSync()) void this.common.prepSync();
  }

  private outletId(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }
}
