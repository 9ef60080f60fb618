import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { RefresherCustomEvent } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonRefresher } from '@ionic/angular/ion-refresher';
import { IonRefresherContent } from '@ionic/angular/ion-refresher-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { StateService } from '@uirouter/core';
import type { ClockedPerson } from '../../../common/clocking/clock-records';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { MomentFormatPipe } from '../../core/format/display.pipes';
import type { ScreenMoments } from '../../core/navigation/screen-state';
import { CompanySettings } from '../../core/server/company-settings.service';
import { SharedUse } from '../../core/session/shared-use';
import { LongList } from '../../core/widgets/long-list';
import { ClockingStaff } from '../../domain/clocking/clocking-staff';
import { ConnectivityMonitor } from '../../domain/clocking/connectivity-monitor';
import { DailyTokenRefresh } from '../../domain/clocking/daily-token-refresh';
import { KioskDuties } from '../../domain/clocking/kiosk-duties';
import { OfflineCheck } from '../../domain/clocking/offline-check';
import { PersonAtTablet } from '../../domain/clocking/person-at-tablet';
import { PersonPhoto } from '../../domain/employees/person-photo';
import { staffRows } from './staff-rows';

const TAPS_TO_LOG_OUT = 5;
const REFRESH = 30_000;

/** Gives a shared tablet back to its own account, and opens home. */
@Component({
  selector: 'lock-screen',
  imports: [
    IonContent,
    IonItem,
    IonLabel,
    IonList,
    IonRefresher,
    IonRefresherContent,
    IonSearchbar,
    LongList,
    MomentFormatPipe,
    OfflineCheck,
    PersonPhoto,
  ],
  templateUrl: './lock-screen.view.html',
  styleUrl: './lock-screen.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LockScreenCtrl implements ScreenMoments {
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  private readonly settings = inject(CompanySettings);
  private readonly clock = inject(Clock);
  private readonly person = inject(PersonAtTablet);
  private readonly staff = inject(ClockingStaff);
  private readonly tokenRefresh = inject(DailyTokenRefresh);
  private readonly duties = inject(KioskDuties);
  private readonly connectivity = inject(ConnectivityMonitor);
  private readonly dialogs = inject(Dialogs);
  private readonly sharedUse = inject(SharedUse);

  private readonly timers: ReturnType<typeof setInterval>[] = [];
  private isShown = true;
  private taps = 0;

  protected readonly background = backgroundImage(this.storage.get('lockScreenBG'));
  protected readonly now = signal(this.clock.now());
  protected readonly search = signal('');
  protected readonly rows = computed(() => staffRows(this.staff.employees(), this.search()));

  beforeEnter(): void {
    this.timers.push(setInterval(() => this.now.set(this.clock.now()), 1000));
    this.person.handBack();
  }

  afterEnter(): void {
    // Whoever has asked for something else meanwhile, as a link does, gets that.
    if (!this.states.transition) void this.states.go('tab.home');
    void this.tokenRefresh.run();
    this.duties.start();
    void this.refreshWhereWanted();
  }

  left(): void {
    this.isShown = false;
    for (const timer of this.timers) clearInterval(timer);
  }

  protected showsPhotos(): boolean {
    return this.connectivity.isOnline();
  }

  protected openPinEntry({ id }: ClockedPerson): void {
    void this.states.go('pinEntry', { id });
  }

  protected async pulled(pull: RefresherCustomEvent): Promise<void> {
    await this.reload();
    void pull.target.complete();
  }

  protected async headerTapped(): Promise<void> {
    this.taps++;
    if (this.taps < TAPS_TO_LOG_OUT) return;
    this.taps = 0;
    const question = { text: 'Are you sure you want to Log out?' };
    if (await this.dialogs.confirm(question, { no: 'No', yes: 'Yes' })) this.sharedUse.end();
  }

  private async refreshWhereWanted(): Promise<void> {
    const outletId = this.storage.get('currentCompanyId') ?? '';
    const setting = await this.settings
      .getSettingPromise(outletId, 'KQ_APP_CLOCKING_EMPLOYEES_BG_REFRESH', 'SIMPLE')
      .catch(() => null);
    if (setting?.value !== 'true' || !this.isShown) return;
    this.timers.push(setInterval(() => void this.reload(), REFRESH));
  }

  private reload(): Promise<void> {
    this.search.set('');
    return this.duties.reloadStaff(false);
  }
}

function backgroundImage(address: string | null): string | null {
  return address && `url(${JSON.stringify(address)})`;
}
