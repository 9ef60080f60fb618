/*
 * Reads the roster week that holds a date, then the person's shifts in that week, and keeps both
 * in one signal from which the rows and the empty state are computed. The constructor starts with
 * today; the week buttons ask for a day just outside the week on show. The stored dates move only
 * after both requests have answered, so they stay in step with what is displayed. A failure leads
 * to a question and, if wanted, to another try for the same date.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { arrowBackOutline, chevronBackOutline, chevronForwardOutline } from 'ionicons/icons';
import { CLOCKING_PATIENCE } from '../../../common/clocking/clocking.service';
import { RosterEditorV2Service } from '../../../common/hrm/roster-editor-v2.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { inTime } from '../../core/async/in-time';
import { Clock } from '../../core/clock';
import { Dialogs } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { MomentFormatPipe } from '../../core/format/display.pipes';
import { CURRENT_SCREEN } from '../../core/navigation/current-screen';
import { OfflineClockInService } from '../../domain/clocking/offline-clock-in.service';
import { personOfAddress } from './person-of-address';
import { dayAfter, isWithoutShifts, shiftRows, type ShiftWeek } from './shift-week';

addIcons({ arrowBackOutline, chevronBackOutline, chevronForwardOutline });

const NOT_LOADED = errorPopup('The shifts could not be loaded. Please try again.');

/** When one of the staff works, a roster week at a time. */
@Component({
  selector: 'shifts-hours',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    MomentFormatPipe,
  ],
  templateUrl: './shifts-hours.view.html',
  styleUrl: './shifts-hours.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftsHoursCtrl {
  private readonly personId = personOfAddress();
  private readonly here = inject(CURRENT_SCREEN);
  private readonly states = inject(StateService);
  private readonly outletId = inject(LocalStorageService).get('currentCompanyId') ?? '';
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly sections = inject(OfflineClockInService).departmentRosterSection;
  private readonly dialogs = inject(Dialogs);

  /**
   * A provisional week of seven days from today, until the dates of a loaded week replace both
   * fields.
   */
  private startDate = inject(Clock).today();
  private endDate = dayAfter(this.startDate, 6);
  protected readonly week = signal<ShiftWeek | null>(null);
  /**
   * The `!` holds only after a first load. A computed runs when it is read, so the template must
   * not read `rows` or `noShifts` while `week` is null.
   */
  protected readonly rows = computed(() => shiftRows(this.week()!, this.sections()));
  protected readonly noShifts = computed(() => isWithoutShifts(this.week()!));

  constructor() {
    void this.printShiftsHours(this.startDate);
  }

  protected backToStaffList(): void {
    void this.states.go('lockScreen');
  }

  protected previousWeekEmployeeShifts(): void {
    void this.printShiftsHours(dayAfter(this.startDate, -7));
  }

  protected nextWeekEmployeeShifts(): void {
    // With a week from 2027-03-01 to 2027-03-07, forward asks for 2027-03-08 and back for
    // 2027-02-22; `rosterWeek` then finds the bounds.
    void this.printShiftsHours(dayAfter(this.endDate, 1));
  }

  protected printShiftPage(): void {
    void this.dialogs.alert({ text: 'Printing is not available on device' });
  }

  /** Shows the roster week that holds the date; the one on show stays when it cannot be read. */
  private async printShiftsHours(date: string): Promise<void> {
    const uncover = this.dialogs.showLoading();
    try {
      const { start, end } = await this.rosterWeek(date);
      const shifts = await answered(this.rosters.getEmployeeShifts(this.personId, { start, end }));
      this.week.set({ start, end, ...shifts });
      this.startDate = start;
      this.endDate = end;
    } catch {
      // Lifts the loading cover before the question is put, as `finally` runs only once that is
      // answered. It is called again there, so a second call must do no harm.
      uncover();
      // Whoever has left the screen meanwhile is not asked about it.
      if (!this.here.shown()) return;
      const answers = { no: 'Cancel', yes: 'Try Again' };
      if (await this.dialogs.confirm(NOT_LOADED, answers)) await this.printShiftsHours(date);
    } finally {
      uncover();
    }
  }

  private async rosterWeek(date: string): Promise<{ start: string; end: string }> {
    const roster = await answered(this.rosters.getRoster(this.outletId, date));
    const { startDate, endDate } = roster ?? {};
    // Without a roster, or with one that lacks either date, the week begins at the date asked for:
    // 2027-03-03 gives 2027-03-03 to 2027-03-09.
    if (!startDate || !endDate) return { start: date, end: dayAfter(date, 6) };
    return { start: startDate, end: endDate };
  }
}

/** Rejects when it takes too long for somebody who stands at the tablet. */
async function answered<T>(request: Promise<T>): Promise<T> {
  // The answer is wrapped in an object so that an empty one, such as no roster, is not mistaken
  // for a request that ran out of time.
  const inHand = await inTime(
    request.then((answer) => ({ answer })),
    CLOCKING_PATIENCE,
  );
  if (!inHand) throw new Error('The service takes too long');
  return inHand.answer;
}
