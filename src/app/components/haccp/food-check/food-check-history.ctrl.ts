import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { searchOutline, timeOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LoadedList } from '../../../core/async/loaded-list';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { listen } from '../../../core/events/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { AfterEnter } from '../../../core/navigation/after-enter';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { matching } from '../../../core/search/matching';
import type { FoodCheck } from '../../../core/stores/haccp-tables';
import { isTrue, numberIn } from '../../../core/stores/rows';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { errorPopup } from '../check-popups';
import { CheckRow } from '../check-row';
import { ListSearch } from '../list-search';
import { batchIn, FoodChecks } from './food-checks';

addIcons({ searchOutline, timeOutline });

/** The temperatures of one food record that this device still holds. */
@Component({
  selector: 'food-check-history',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonItemDivider,
    IonList,
    MomentFormatPipe,
    SearchBar,
  ],
  templateUrl: './food-check-history.view.html',
  styleUrl: './food-check-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HACCPFoodCheckHistoryCtrl implements ScreenMoments {
  private readonly checks = inject(FoodChecks);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);
  private readonly sideMenu = inject(AfterEnter);
  private readonly record = inject(CURRENT_SCREEN).params as {
    foodTypeName: string | null;
    foodTypeBatch: string | null;
    localFoodRecordId: string;
  };

  protected readonly foodCheckTypeName = this.record.foodTypeName;
  protected readonly batch = batchIn(this.record.foodTypeBatch);
  protected readonly search = new ListSearch('Search by date, action, temperature, etc.');
  protected readonly checkHistory = new LoadedList<FoodCheck>();
  protected readonly found = computed(() =>
    matching(this.checkHistory.entries() ?? [], this.search.text()),
  );

  protected readonly isTrue = isTrue;
  protected readonly numberIn = numberIn;

  constructor() {
    void this.load();
    listen('companyChanged', () => void this.load());
  }

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }

  private async load(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const request = () => this.checks.getHistory(outletId, this.record.localFoodRecordId);
    if (await this.checkHistory.load(outletId, request)) return;
    await this.dialogs.alert(errorPopup('Error retrieving check history. Please try again later.'));
    void this.states.go('tab.haccpFoodCheckList', {}, { location: 'replace' });
  }
}
