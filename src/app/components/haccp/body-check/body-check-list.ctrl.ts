import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { addOutline, informationCircleOutline, syncOutline } from 'ionicons/icons';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { inTime } from '../../../core/async/in-time';
import { LoadedList } from '../../../core/async/loaded-list';
import { isTrue, numberIn } from '../../../core/database/rows';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { UserLocaleDatePipe } from '../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { LongList } from '../../../core/widgets/long-list';
import { ListSearch } from '../../../core/widgets/search-bar/list-search';
import { matching } from '../../../core/widgets/search-bar/matching';
import { SearchBar } from '../../../core/widgets/search-bar/search-bar';
import { SearchButton } from '../../../core/widgets/search-bar/search-button';
import type { BodyCheck } from '../../../domain/haccp/body-check-sql.service';
import { CheckRow } from '../check-row';
import { LocalChecksBanner } from '../local-checks-banner';
import { HaccpBodyCheckService } from './haccp-body-check.service';

addIcons({ addOutline, informationCircleOutline, syncOutline });

/** The latest body temperature of each person, as this device knows it. */
@Component({
  selector: 'body-check-list',
  imports: [
    CheckRow,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonList,
    LocalChecksBanner,
    LongList,
    SearchBar,
    SearchButton,
    UserLocaleDatePipe,
  ],
  templateUrl: './body-check-list.view.html',
  styleUrl: './body-check-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HaccpBodyCheckListCtrl implements ScreenMoments {
  private readonly service = inject(HaccpBodyCheckService);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly dialogs = inject(Dialogs);

  protected readonly search = new ListSearch();
  protected readonly bodyRecords = new LoadedList<BodyCheck>();
  protected readonly found = computed(() =>
    matching(this.bodyRecords.entries() ?? [], this.search.text()),
  );
  protected readonly uploadHeaderNotif = this.service.hasLocalDataNotSynced;

  protected readonly isTrue = isTrue;
  protected readonly numberIn = numberIn;

  constructor() {
    listen('companyChanged', () => void this.loadData(true));
    // A check can be saved after its form has been left, and sent later still.
    effect(() => {
      if (this.service.changes()) untracked(() => void this.loadRecords());
    });
  }

  beforeEnter(): void {
    void this.loadData(false);
  }

  protected async syncDataWarning(): Promise<void> {
    if (await this.loadData(true)) return;
    void this.dialogs.alert(errorPopup('Error downloading data. Please try again later.'));
  }

  protected async uploadAllChecks(): Promise<void> {
    const hideLoading = this.dialogs.showLoading();
    await this.service.uploadAllLocalChecks(this.outletId());
    await this.loadRecords();
    hideLoading();
  }

  protected newCheck(prevCheck: BodyCheck | null): void {
    void this.states.go('tab.haccpBodyCheck', { prevCheck });
  }

  protected viewBodyCheckHistory({ employeeId, employeeName }: BodyCheck): void {
    void this.states.go('tab.haccpBodyCheckHistory', { employeeId, employeeName });
  }

  /** All but the checks is for the next one, which may be taken without a network. False when that is missing. */
  private async loadData(reload: boolean): Promise<boolean> {
    const hideLoading = this.dialogs.showLoading('Downloading data...');
    const downloads = Promise.all([
      this.service.getEmployees(this.outletId(), reload),
      this.service.getCorrectiveActions(reload),
    ]).then(
      () => true,
      () => false,
    );
    void this.service.getBodyLimitSettings();
    await this.loadRecords();
    // Who has not asked for them does not wait for long.
    const loaded = await (reload ? downloads : inTime(downloads));
    hideLoading();
    return loaded === true;
  }

  private async loadRecords(): Promise<void> {
    const outletId = this.outletId();
    await this.bodyRecords.load(outletId, async () => {
      await this.service.removeOldBodyChecks(outletId);
      return this.service.getAllBodyRecords(outletId);
    });
  }

  private outletId(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }
}
