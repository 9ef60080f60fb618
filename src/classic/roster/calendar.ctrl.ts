/*
 * Loads an outlet's departments and its roster side by side and combines them into one Schedule
 * for the template. The outlet is read from storage on each entry, so a change made on another
 * screen leads to a fresh load. Opening a shift hands the same Schedule object to the next screen;
 * a change made there marks it as outdated, and this screen then fetches the roster again when it
 * is next entered.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonBadge } from '@ionic/angular/ion-badge';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemDivider } from '@ionic/angular/ion-item-divider';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { chevronBack, chevronForward, peopleOutline } from 'ionicons/icons';
import { LatestRun } from '../../app/core/async/latest-run';
import { LoadedList } from '../../app/core/async/loaded-list';
import { Clock, calendarDay } from '../../app/core/clock';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { MomentFormatPipe } from '../../app/core/format/display.pipes';
import { SQLDateParser } from '../../app/core/format/sql-date-parser';
import { FrameEnd, FrameTitle } from '../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { PassData } from '../../app/core/navigation/hand-over';
import type { ScreenMoments } from '../../app/core/navigation/screen-state';
import { NotLoaded } from '../../app/core/widgets/not-loaded';
import { PersonPhoto } from '../../app/domain/employees/person-photo';
import { RosterEditorV2Service } from '../../common/hrm/roster-editor-v2.service';
import type { Department, Roster } from '../../common/hrm/roster-records';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { Schedule } from './schedule';
import { SelectDay } from './selectday';

addIcons({ chevronBack, chevronForward, peopleOutline });

/** The earlier view of an outlet's roster: a week, and the shifts of one of its days. */
@Component({
  selector: 'schedule-calendar',
  imports: [
    FrameEnd,
    FrameTitle,
    IonBadge,
    IonButton,
    IonContent,
    IonIcon,
    IonItem,
    IonItemDivider,
    IonLabel,
    IonList,
    MomentFormatPipe,
    NotLoaded,
    PersonPhoto,
    SelectDay,
  ],
  providers: [ScreenWork],
  templateUrl: './calendar.view.html',
  styleUrl: './calendar.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CalendarCtrl implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly work = inject(ScreenWork);
  private readonly passData = inject(PassData);
  private readonly states = inject(StateService);
  private readonly storage = inject(LocalStorageService);
  /**
   * Null until the first load. It differs even from the '' that stands for no stored outlet, so
   * the first entry loads in either case.
   */
  private companyId: string | null = null;
  /**
   * Numbers of quick week changes can overlap; this tells a late answer from the current one.
   */
  private readonly loads = new LatestRun();

  protected readonly selectedDate = signal(inject(Clock).today());
  protected readonly departments = new LoadedList<Department>();
  protected readonly roster = signal<Roster | null>(null);
  protected readonly failed = signal(false);
  /** Its sections are folded away. */
  protected readonly chosenDepartmentId = signal<string | null>(null);

  /**
   * Null until both parts are there. The result is cached, so the template and the next screen
   * share one object and a mark set on it is seen here; a newly loaded roster brings a new
   * Schedule.
   */
  protected readonly theSchedule = computed(() => {
    const [departments, roster] = [this.departments.entries(), this.roster()];
    if (!departments || !roster) return null;
    const schedule = new Schedule(departments);
    schedule.parseShiftData(roster);
    return schedule;
  });

  /**
   * A changed outlet reloads departments and roster, an outdated schedule only the roster, and
   * otherwise the screen keeps what it has.
   */
  beforeEnter(): void {
    // Another screen may have changed the outlet.
    if (this.companyId !== this.currentOutlet()) this.load();
    else if (this.theSchedule()?.isOutdated) void this.loadRoster();
  }

  protected load(): void {
    const companyId = this.currentOutlet();
    // Takes the former outlet's shifts off the page at once. Loading the same outlet again leaves
    // the roster in place until the answer comes.
    if (companyId !== this.companyId) this.roster.set(null);
    // Must be set before loadRoster runs, which takes the outlet from this field.
    this.companyId = companyId;
    void this.work.cover(() =>
      this.departments.load(companyId, () => this.rosters.getDepartmentSectionMap(companyId)),
    );
    void this.loadRoster();
  }

  protected moveWeek(days: 7 | -7): void {
    const day = SQLDateParser.getDate(this.selectedDate());
    // setDate carries over the end of a month: from 28 January, 7 days on is day 35, which becomes
    // 4 February.
    day.setDate(day.getDate() + days);
    this.selectedDate.set(calendarDay(day));
    // Emptied first, so that the shifts of the old week never stand under the new date.
    this.roster.set(null);
    void this.loadRoster();
  }

  protected open(screen: 'tab.viewShift' | 'tab.viewOpenShift', id: string): void {
    // Handed over before the navigation starts, because the next screen picks it up while it is
    // being built.
    this.passData.addData(this.theSchedule());
    void this.states.go(screen, { id });
  }

  private currentOutlet(): string {
    return this.storage.get('currentCompanyId') ?? '';
  }

  private async loadRoster(): Promise<void> {
    // Started before anything is awaited, so that calls are ranked in the order they were made and
    // not in the order of their answers.
    const isLatest = this.loads.start();
    this.failed.set(false);
    try {
      const date = this.selectedDate();
      const companyId = this.companyId ?? '';
      const roster = await this.work.cover(() => this.rosters.getRoster(companyId, date));
      if (isLatest()) this.roster.set(roster);
    } catch {
      // A late failure is dropped, or it would wipe out the roster of a newer request.
      if (!isLatest()) return;
      this.roster.set(null);
      this.failed.set(true);
      // Someone who has already gone to another screen is not pulled away from it by this failure.
      if (this.here.shown()) void this.states.go('tab.chooseRoster');
    }
  }
}
