/*
 * Holds the form for a new shift and sends it through NewShifts, for the selected employee or,
 * with none selected, as an open shift. Sections and jobs come from the employee's workable lists
 * or from the whole week accordingly, and a stored choice counts only while it is found in the
 * list in force. Saving waits for lists that could still confirm such a choice, adds the shift,
 * then opens the roster on that day, or reloads the week if the manager has left the form.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline, informationCircleOutline, timeOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { listen } from '../../../../core/event-bus';
import { MomentFormatPipe, ShiftHoursPipe } from '../../../../core/format/display.pipes';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { reasonOf } from '../../../../core/server/refusal';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { hasInvalidLength } from '../../invalid-length';
import { RosterScreen } from '../../roster-screen';
import { RosterWeek } from '../../roster-week';
import { SchedulingOutlet } from '../../scheduling-outlet';
import { Workable, WORKABLE_UNKNOWN } from '../../workable';
import { NewShifts } from './new-shifts';
import { ShiftTimeFields } from './shift-time-fields';
import { clockText, lengthBetween } from './shift-times';

addIcons({ checkmarkOutline, informationCircleOutline, timeOutline });

/** A new shift on the day that the roster showed: for somebody, or an open one. */
@Component({
  selector: 'add-shift',
  imports: [
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    MomentFormatPipe,
    NotLoaded,
    ShiftHoursPipe,
    ShiftTimeFields,
  ],
  providers: [NewShifts],
  templateUrl: './add-shift.view.html',
  styleUrls: ['../../shift-summary.css', './shift-form.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddShiftCtrl {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly outlet = inject(SchedulingOutlet);
  private readonly roster = inject(RosterScreen);
  private readonly newShifts = inject(NewShifts);
  private readonly dialogs = inject(Dialogs);
  private readonly workable = new Workable();
  protected readonly week = inject(RosterWeek);

  protected readonly startTime = signal('09:00');
  protected readonly endTime = signal('17:30');
  protected readonly toClose = signal(false);
  protected readonly employeeId = signal<string | null>(null);
  /** What is chosen for the open shift, and apart from it for that of the employee. */
  private readonly openShiftChoice = signal<Choice>({});
  /**
   * Shared by all employees, so a section chosen for one is offered again for the next, provided
   * that their list has it.
   */
  private readonly shiftChoice = signal<Choice>({});
  /**
   * Yields the signal and not its value, so that choose() can write to the one in force. Reading
   * therefore takes two calls, as in this.choice()().
   */
  private readonly choice = computed(() =>
    this.employeeId() ? this.shiftChoice : this.openShiftChoice,
  );
  /**
   * Set when the server rejects the shift's length, and cleared at the start of the next save.
   */
  private readonly isRefused = signal(false);

  protected readonly employees = computed(() =>
    this.week.allEmployees().toSorted(inOrderOf(({ displayName }) => displayName)),
  );
  protected readonly employeeName = computed(
    () => this.employees().find(({ id }) => id === this.employeeId())?.displayName,
  );
  /**
   * For an employee the list is empty until the workable sections have arrived, and section()
   * finds nothing for that time even if a choice is stored.
   */
  protected readonly sections = computed(() => {
    const all = (this.week.departmentSections.entries() ?? []).flatMap((one) => one.rosterSections);
    return (this.employeeId() ? (this.workable.sections.entries() ?? []) : all).toSorted(
      inOrderOf(({ description }) => description),
    );
  });
  protected readonly jobs = computed(() => {
    const jobs = this.employeeId() ? this.workable.jobs : this.week.jobSections;
    return (jobs.entries() ?? []).toSorted(inOrderOf(({ description }) => description));
  });
  /**
   * An open shift does not depend on these lists, so a failure left from an earlier employee does
   * not matter to it.
   */
  protected readonly isWorkableUnknown = computed(
    () => !!this.employeeId() && (this.workable.sections.failed() || this.workable.jobs.failed()),
  );
  // Another employee may not work what was chosen for the one before.
  protected readonly section = computed(() =>
    this.sections().find(({ id }) => id === this.choice()().rosterSectionId),
  );
  protected readonly job = computed(() =>
    this.jobs().find(({ id }) => id === this.choice()().jobId),
  );
  /**
   * Parts not chosen vanish instead of leaving a separator: a section "Bar" with a job "Cook"
   * gives "Bar | Cook", and the section alone gives "Bar".
   */
  protected readonly place = computed(() =>
    [this.section(), this.job()].flatMap((one) => one?.description ?? []).join(' | '),
  );

  protected readonly length = computed(() => lengthBetween(this.startTime(), this.endTime()));
  /**
   * A shift that runs until closing has no end to measure, so neither an empty length nor a
   * refusal marks it as invalid.
   */
  protected readonly isInvalid = computed(
    () => !this.toClose() && (this.isRefused() || !this.length()),
  );
  /**
   * An end time is needed only when the shift does not run until closing.
   */
  protected readonly canSave = computed(
    () => !!this.week.rosterId() && !!this.startTime() && (this.toClose() || !!this.endTime()),
  );
  protected readonly clockText = clockText;
  /**
   * Both stored choices are watched, not just the one in force, so that what was entered for the
   * open shift still counts while an employee is selected.
   */
  private readonly changes = askAboutChanges(
    () => [
      ...[this.startTime(), this.endTime(), this.toClose(), this.employeeId()],
      ...[this.openShiftChoice(), this.shiftChoice()],
    ],
    { endsWithOutlet: true },
  );

  constructor() {
    void this.week.load();
    listen('companyChanged', (outletId) => {
      // Precedes the load, which fetches the week of the outlet chosen at that time.
      this.outlet.choose(outletId);
      // What is remembered of earlier tries belongs to the outlet just left and must not be
      // matched against the roster of the new one.
      this.newShifts.forget();
      // Those people belong to the other outlet.
      this.employeeId.set(null);
      this.openShiftChoice.set({});
      void this.week.load();
    });
  }

  protected infoPopup(): void {
    const text = 'If employee is not assigned\nthen an open shift will be created!';
    void this.dialogs.alert({ title: 'New Shift Entry', text });
  }

  protected selectedEmployee(employeeId: string): void {
    // Set before the load, since loadWorkable() reads the employee from this signal.
    this.employeeId.set(employeeId);
    this.loadWorkable();
  }

  protected loadWorkable(): void {
    const employeeId = this.employeeId();
    // Does nothing for an open shift, which takes its lists from the week.
    if (employeeId) void this.workable.load(employeeId);
  }

  protected choose(choice: Choice): void {
    // Merges, so that choosing a job keeps the section: { rosterSectionId: '11' } followed by {
    // jobId: '5' } stores both.
    this.choice().update((before) => ({ ...before, ...choice }));
  }

  protected async saveNewShift(): Promise<void> {
    // Roster and date are read once, before the first await. A week loaded or a day selected
    // meanwhile cannot shift the save to another day.
    const roster = this.week.roster();
    // Between this check and showLoading() nothing is awaited, so a second tap cannot slip in
    // between.
    if (!roster?.id || this.dialogs.busy()) return;
    const shiftDate = this.week.selectedDate();
    this.isRefused.set(false);
    const hideLoading = this.dialogs.showLoading();
    try {
      // Has to finish before section() and job() are read below. Read too early, they would be
      // undefined for lists still on their way, and the shift would lose its section without a
      // word.
      if (!(await this.isChoiceKnown())) return void this.dialogs.alert(WORKABLE_UNKNOWN);
      const isAdded = await this.newShifts.add(
        {
          employeeId: this.employeeId(),
          shiftDate,
          startTime: this.startTime(),
          endTime: this.endTime(),
          toClose: this.toClose(),
          rosterSectionId: this.section()?.id,
          jobId: this.job()?.id,
        },
        { companyId: this.outlet.selectedCompanyId(), rosterId: roster.id, roster },
      );
      // A falsy result means that the employee already has such a shift. The form keeps its
      // values, so that saving again can add another one on purpose.
      if (!isAdded) return void this.dialogs.alert(IS_THERE);
      // Comes before the navigation, so that what has just been saved no longer counts as an
      // unsaved change.
      this.changes.settle();
      // Awaited, so that the overlay stays until the roster has opened.
      if (this.here.shown()) return await this.roster.open(shiftDate);
    } catch (failure) {
      this.isRefused.set(hasInvalidLength(failure));
      const reason = reasonOf(failure, NOT_ADDED);
      // A refused length is shown in the form through isInvalid. With toClose set, isInvalid is
      // always false, so the popup is then the only place left for the reason.
      if (!this.isRefused() || this.toClose()) void this.dialogs.alert(errorPopup(reason));
    } finally {
      // Also runs on the early returns above, so no path leaves the overlay standing.
      hideLoading();
    }
    // Reached after a failure, or after a success when the form is no longer in view. A failure
    // without an answer may still have added the shift, so the week is reloaded in that case too
    // if the manager has left.
    this.week.loadIfLeft(!this.here.shown());
  }

  /** What was chosen for somebody else may hold for this employee too: their lists tell, once they are there. */
  private async isChoiceKnown(): Promise<boolean> {
    const employeeId = this.employeeId();
    const { rosterSectionId, jobId } = this.choice()();
    // Open here means undecided: something is stored that the present list does not contain. With
    // section 11 stored and the lists of employee 32 still loading, section() is undefined and
    // this is truthy.
    const isOpen = (rosterSectionId && !this.section()) || (jobId && !this.job());
    // Waits for the lists only when they can change the outcome. Once they are known, a choice
    // missing from them is simply left out of the shift.
    return !employeeId || !isOpen || this.workable.isKnown(employeeId);
  }
}

/**
 * Each field is absent until something is chosen, and both may be absent when the shift is saved.
 */
interface Choice {
  rosterSectionId?: string;
  jobId?: string;
}

/**
 * The fallback for failures from which reasonOf() gets no reason of its own.
 */
const NOT_ADDED = 'The shift could not be added. Please try again.';
const IS_THERE = {
  title: 'New Shift Entry',
  text: 'This employee already has a shift like this. Nothing was added. If there is to be another one, save it again.',
};
