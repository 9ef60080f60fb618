/*
 * Shows the cashier sessions of the outlet's business day, split into open and closed, and leads
 * on to starting one, ending one or cashing up the outlet. Each load first asks for the business
 * date and then fetches the sessions and the day's cash sheets side by side. It runs at the start,
 * when the outlet changes and when the app is resumed. Loads can overlap, so one that has been
 * overtaken stops once its date arrives.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import type { CashierSession } from '../../../../common/cash/cash-session-records';
import { CashSessionsService } from '../../../../common/cash/cash-sessions.service';
import type { CashSheet } from '../../../../common/cash/cash-sheet-records';
import { OSDManagerService } from '../../../../common/cash/osd-manager.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { LatestRun } from '../../../core/async/latest-run';
import { LoadedList } from '../../../core/async/loaded-list';
import { ScreenWork } from '../../../core/dialogs/screen-work';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { FrameTitle } from '../../../core/frame/title-bar';
import { RollingLogService } from '../../../core/log/rolling-log.service';
import { LoadState } from '../../../core/widgets/loading/load-state';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { BusinessDates } from '../../../domain/outlets/business-dates';
import { OutletChoice } from '../../../domain/outlets/outlet-choice';

/** Who works at the outlet's drawers today, until the day is cashed up. */
@Component({
  selector: 'cashier-sessions',
  imports: [
    FrameTitle,
    IonButton,
    IonContent,
    IonItem,
    IonItemDivider,
    IonLabel,
    IonList,
    LoadState,
    MomentFormatPipe,
    NotLoaded,
  ],
  providers: [ScreenWork],
  templateUrl: './cashier-session-management.view.html',
  styleUrl: './cashier-session-management.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CashierSessionManagementCtrl {
  private readonly client = inject(CashSessionsService);
  private readonly cashUp = inject(OSDManagerService);
  private readonly dates = inject(BusinessDates);
  private readonly outlets = inject(OutletChoice);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  private readonly log = inject(RollingLogService);
  private readonly work = inject(ScreenWork);
  private readonly loads = new LatestRun();

  /**
   * True when the outlet has no business date to list sessions for, which is not the same as a day
   * without sessions.
   */
  protected readonly isWithoutDate = signal(false);
  protected readonly sessions = new LoadedList<CashierSession>();
  /** One says that the day is cashed up. */
  protected readonly cashSheets = new LoadedList<CashSheet>();
  /**
   * Undefined until the sessions are there, which tells "not loaded" from "none open".
   */
  protected readonly open = computed(() =>
    this.sessions.entries()?.filter((its) => !isClosed(its)),
  );
  /**
   * The time field is named per group, so the view can treat both alike: open sessions carry their
   * opening time, closed ones their closing time.
   */
  protected readonly groups = computed(() => [
    { name: 'Open', did: 'Opened', time: 'openTime' as const, sessions: this.open() },
    {
      name: 'Closed',
      did: 'Closed',
      time: 'closeTime' as const,
      sessions: this.sessions.entries()?.filter(isClosed),
    },
  ]);

  constructor() {
    listen('companyChanged', () => {
      // Emptied at once, as otherwise the former outlet's sessions would stand under the new one
      // while its date is awaited. A resume does not empty the lists first.
      this.forget();
      void this.load();
    });
    // Whoever left the app open overnight would close the new day by the sessions of the former one.
    listen('app-resume-event', () => this.load());
    void this.load();
  }

  protected async load(): Promise<void> {
    // Taken before the first wait, so that each load can tell later whether another has begun
    // since.
    const isLatest = this.loads.start();
    const outletId = this.outlets.current() ?? '';
    await this.work.cover(async () => {
      const date = await this.dates.told(outletId);
      // If the outlet changed while the date was awaited, going on would fill the lists with the
      // former outlet's day.
      if (!isLatest()) return;
      this.isWithoutDate.set(date === null);
      // Without a date nothing can be asked for, and lists from an earlier load must not remain.
      if (date === null) return this.forget();
      // Names the load by outlet and date, such as "7 2027-03-06", so a change of either makes it
      // a different one.
      const day = `${outletId} ${date}`;
      this.log.log('[CashierSessionManagementCtrl] Getting All Cashier Sessions For Company');
      const sessions = () => this.client.getCashierSessions(outletId, date);
      this.log.log('[CashierSessionManagementCtrl] Getting Cash Summary For Company');
      const cashSheets = () => this.cashUp.getCashSummary(outletId, date);
      // Both requests are under way by now. The cover lifts when the first one settles, and the
      // other goes on filling its own list.
      await Promise.race([
        this.sessions.load(day, sessions),
        this.cashSheets.load(day, cashSheets),
      ]);
    });
  }

  protected startCashierSession(): void {
    const personId = this.storage.get('currentPersonId');
    void this.states.go('tab.cashierSessionStart', { personId });
  }

  protected openSession({ id }: CashierSession): void {
    void this.states.go('tab.cashierSessionEnd', { sessionId: id });
  }

  protected outletCashup(): void {
    // Needs the sessions to be loaded, as open() has no value before that.
    const open = this.open()!.length;
    // Only with no open session does the cash-up begin; a single open one leads to the message
    // instead.
    if (!open) return void this.states.go('tab.outletCashup');
    this.work.say({
      text: `Warning : There are ${open} \nOpen cashier Sessions - Please close these first`,
    });
  }

  protected goHome(): void {
    void this.states.go('tab.home');
  }

  private forget(): void {
    // Both lists go together, since the sheets tell whether the day of these very sessions is
    // cashed up.
    this.sessions.clear();
    this.cashSheets.clear();
  }
}

function isClosed({ closed }: CashierSession): boolean {
  // A session whose closed field is missing or null counts as open, and so holds up the cash-up.
  return closed === true;
}
