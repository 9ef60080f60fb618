import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  type Signal,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import type {
  OpenShift,
  Roster,
  RosterAbsence,
  RosterEmployee,
  Shift,
} from '../../../../../common/hrm/roster-records';
import { Clock } from '../../../../core/clock';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { listen } from '../../../../core/event-bus';
import { ConvertLocalDateToUserLocalePipe } from '../../../../core/format/display.pipes';
import { shownTimes } from '../../../../core/format/shift-text';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { AppLinks } from '../../../../core/navigation/app-link';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { LongList } from '../../../../core/widgets/long-list';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { AbsenceNotes } from '../../absence-notes';
import { RosterScreen } from '../../roster-screen';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';
import { type StripDay, WeekStrip } from '../../week-strip';
import { ShiftRemoval } from '../shift-removal';
import { ShiftEditor } from '../shifts/shift-editor';
import { DayLocks } from './day-locks';
import { DayShifts } from './day-shifts';
import { absencesOf, departmentGroups, jobGroups, type ShiftRow, warningsOf } from './day-view';
import { GroupHeading } from './group-heading';
import { NewRosters } from './new-rosters';
import { Group, OpenGroups } from './open-groups';
import { RosterMenu } from './roster-menu';

/** The roster of an outlet: a week, and the shifts of one of its days. */
@Component({
  selector: 'outlet-schedule',
  imports: [
    ConvertLocalDateToUserLocalePipe,
    DayShifts,
    FrameEnd,
    FrameTitle,
    Group,
    GroupHeading,
    IonButton,
    IonContent,
    IonSelect,
    IonSelectOption,
    LongList,
    NotLoaded,
    RosterMenu,
    ShiftEditor,
    WeekStrip,
  ],
  providers: [DayLocks, OpenGroups, ShiftRemoval],
  templateUrl: './outlet-schedule.view.html',
  styleUrls: ['../../../../core/widgets/folding-groups.css', './outlet-schedule.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OutletScheduleCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly newRosters = inject(NewRosters);
  private readonly absenceNotes = inject(AbsenceNotes);
  private readonly links = inject(AppLinks);
  private readonly dialogs = inject(Dialogs);
  private readonly clock = inject(Clock);
  private readonly roster = inject(RosterScreen);
  protected readonly outlet = inject(SchedulingOutlet);
  protected readonly week = inject(RosterWeek);
  protected readonly removal = inject(ShiftRemoval);
  protected readonly locks = inject(DayLocks);

  protected readonly type = signal<'department' | 'jobs'>('department');
  /** The shift whose editor is open. */
  protected readonly edited = signal<Shift | null>(null);

  protected readonly isSelectedDayLocked = computed(() =>
    this.week.isLocked(this.week.selectedDate()),
  );
  protected readonly days = computed(() => this.week.days().map(({ date }) => this.stripDay(date)));

  protected readonly departments = this.ofDay((roster, date) =>
    departmentGroups(roster, this.week.departmentSections.entries() ?? [], date),
  );
  protected readonly jobs = this.ofDay((roster, date) =>
    jobGroups(roster, this.week.jobSections.entries() ?? [], date),
  );
  protected readonly warnings = this.ofDay((roster, date) =>
    warningsOf(roster, this.week.departmentSections.entries() ?? [], date),
  );
  protected readonly absences = this.ofDay(absencesOf);
  protected readonly shownTimes = shownTimes;

  constructor() {
    void this.locks.askPermissions();
    void this.week.load((this.here.params['selectedDate'] as string) ?? this.clock.today());
    listen('companyChanged', (outletId) => {
      this.outlet.choose(outletId);
      this.edited.set(null);
      void this.locks.askPermissions();
      void this.week.load();
    });
  }

  protected async createRoster(): Promise<void> {
    if (this.dialogs.busy()) return;
    const hideLoading = this.dialogs.showLoading('Creating Roster\n\nPlease wait...');
    const shownWeek = this.week.days()[0]?.date ?? '';
    // Where somebody else has created it since, the service would go on with the next week.
    await this.week.refresh();
    const created =
      !this.week.rosterId() &&
      (await this.newRosters.create(this.outlet.selectedCompanyId(), shownWeek).catch(() => null));
    await this.week.load();
    hideLoading();
    // The answer may have been lost, and the roster is there.
    if (this.week.rosterId()) return;
    if (!created) void this.dialogs.alert(NOT_CREATED);
    else if (this.week.roster()) void this.dialogs.alert(createdFor(created));
  }

  protected async edit({ shift }: ShiftRow): Promise<void> {
    if (this.dialogs.busy()) return;
    this.edited.set(await this.week.latest(shift, this.here));
  }

  protected tapPadlock(date: string): void {
    this.week.selectedDate.set(date);
    void this.locks.change(date);
  }

  protected assignOpenShift(openShift: OpenShift): void {
    this.week.assignShift.set(openShift);
    this.links.open('tab.assignOpenShift');
  }

  protected viewNotes(absence: RosterAbsence & Pick<RosterEmployee, 'displayName'>): void {
    void this.absenceNotes.show(absence.displayName ?? '', absence, absence.approvalMessage);
  }

  protected saved(): void {
    this.edited.set(null);
    void this.roster.open();
  }

  private stripDay(date: string): StripDay {
    const { employees = [], openShifts = {} } = this.week.roster() ?? {};
    const hasShifts = employees.some(({ shifts }) => shifts[date]?.length);
    return {
      date,
      locked: this.week.isLocked(date),
      padlock: this.locks.canChange(date),
      marks: [
        ...(hasShifts ? (['shifts'] as const) : []),
        ...(openShifts[date] ? (['open shifts'] as const) : []),
      ],
    };
  }

  /** Part of the selected day; empty while there is no roster. */
  private ofDay<T>(part: (roster: Roster, date: string) => T[]): Signal<T[]> {
    return computed(() => {
      const roster = this.week.roster();
      return roster?.id ? part(roster, this.week.selectedDate()) : [];
    });
  }
}

const NOT_CREATED = errorPopup('The roster could not be created. Please try again.');

/** Without a word, every further tap would create one more. */
function createdFor(week: string): PopupOptions {
  return {
    title: 'Roster Created',
    text: `Rosters are created one week after the other. The new one is for ${week}, not for the week on the screen.`,
  };
}
