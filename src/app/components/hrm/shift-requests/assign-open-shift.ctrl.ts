/*
 * Lets a manager give an open shift to an employee who may work in its section and job. Choosing
 * an employee loads what they may work, computed signals derive from it whether saving is
 * possible, and saving posts the assignment and leads back to the roster. When the post fails, the
 * roster is read again to tell a lost reply from a real failure. The shift comes from the shared
 * RosterWeek, so it has to be set there before the screen is entered.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkOutline } from 'ionicons/icons';
import { RosterEditorV2Service } from '../../../../common/hrm/roster-editor-v2.service';
import type { OpenShift, Roster } from '../../../../common/hrm/roster-records';
import { Dialogs } from '../../../core/dialogs/dialogs';
import { errorPopup } from '../../../core/dialogs/error-popup';
import { listen } from '../../../core/event-bus';
import { MomentFormatPipe } from '../../../core/format/display.pipes';
import { shownTimes, timeOfDay } from '../../../core/format/shift-text';
import { FrameEnd, FrameTitle } from '../../../core/frame/title-bar';
import { CURRENT_SCREEN } from '../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../core/navigation/form-changes';
import type { ScreenMoments } from '../../../core/navigation/screen-state';
import { reasonOf } from '../../../core/server/refusal';
import { ChoiceField } from '../../../core/widgets/fields/choice-field';
import { NotLoaded } from '../../../core/widgets/not-loaded';
import { hasInvalidLength } from '../invalid-length';
import { RosterScreen } from '../roster-screen';
import { RosterWeek } from '../roster-week';
import { SchedulingOutlet } from '../scheduling-outlet';
import { Workable } from '../workable';
import { inOrderOf } from '../../../core/format/in-order-of';

addIcons({ checkmarkOutline });

/** Gives an open shift of the roster to somebody who may work there. */
@Component({
  selector: 'assign-open-shift',
  imports: [
    ChoiceField,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    MomentFormatPipe,
    NotLoaded,
  ],
  templateUrl: './assign-open-shift.view.html',
  styleUrl: '../shift-summary.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AssignOpenShiftCtrl implements ScreenMoments {
  private readonly here = inject(CURRENT_SCREEN);
  private readonly outlet = inject(SchedulingOutlet);
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly roster = inject(RosterScreen);
  private readonly dialogs = inject(Dialogs);
  /**
   * Belongs to this screen alone and holds the sections and jobs of the employee chosen last.
   */
  private readonly workable = new Workable();
  protected readonly week = inject(RosterWeek);
  protected readonly shownTimes = shownTimes;

  protected readonly employeeId = signal<string | null>(null);
  protected readonly isInvalidDuration = signal(false);
  /**
   * Sorts a copy, so the list held by the week keeps its own order.
   */
  protected readonly employees = computed(() =>
    this.week.allEmployees().toSorted(inOrderOf(({ displayName }) => displayName)),
  );
  protected readonly employeeName = computed(
    () => this.employees().find(({ id }) => id === this.employeeId())?.displayName,
  );

  /** Null while that is not known. */
  private readonly isSectionAllowed = computed(() =>
    isAmong(this.workable.sections.entries(), this.week.assignShift()?.rosterSectionId),
  );
  /**
   * A shift without a job suits everybody; otherwise this too is null until the jobs are known.
   */
  private readonly isJobAllowed = computed(() => {
    const jobId = this.week.assignShift()?.jobId;
    return jobId ? isAmong(this.workable.jobs.entries(), jobId) : true;
  });
  /**
   * Null counts as no here, so saving stays blocked until both answers are known.
   */
  protected readonly canSave = computed(() => !!this.isSectionAllowed() && !!this.isJobAllowed());
  /**
   * A failed load matters only while it leaves a question open: if the jobs fail to load but the
   * shift has no job, nothing is unknown.
   */
  protected readonly isUnknown = computed(
    () =>
      (this.workable.sections.failed() && this.isSectionAllowed() === null) ||
      (this.workable.jobs.failed() && this.isJobAllowed() === null),
  );

  private readonly changes = askAboutChanges(() => ({ employee: this.employeeId() }), {
    endsWithOutlet: true,
  });

  constructor() {
    // The outlet is switched first, so that the roster opens for the new one. The screen is left
    // because its shift was picked under the former outlet.
    listen('companyChanged', (outletId) => {
      this.outlet.choose(outletId);
      void this.roster.open();
    });
  }

  afterEnter(): void {
    // Only an address typed by hand leads here without one.
    if (!this.week.assignShift()) void this.roster.open();
  }

  protected async selectedOpenShiftEmployee(employeeId: string): Promise<void> {
    this.employeeId.set(employeeId);
    this.isInvalidDuration.set(false);
    await this.workable.load(employeeId);
    // Somebody else may have been chosen during the load. After 31 and then 32, the call for 31
    // ends here without alerts about a person no longer selected.
    if (this.employeeId() !== employeeId) return;
    // Compared with false and not just falsy, since null means unknown and must not be reported as
    // forbidden.
    if (this.isSectionAllowed() === false) await this.dialogs.alert(notAllowedIn('Section'));
    if (this.isJobAllowed() === false) await this.dialogs.alert(notAllowedIn('Job'));
  }

  protected async saveAssignedOpenShift(openShift: OpenShift, employeeId: string): Promise<void> {
    if (this.dialogs.busy()) return;
    this.isInvalidDuration.set(false);
    const hideLoading = this.dialogs.showLoading();
    try {
      // False is no reason to try again: the shift is gone, so the manager is told and the screen
      // is left as after a success.
      if (!(await this.assign(openShift, employeeId))) void this.dialogs.alert(GONE);
      // Comes before leaving, and also when the shift is gone, as the choice of an employee needs
      // no saving any more.
      this.changes.settle();
      // Awaiting here keeps the loading indicator up until the roster has opened. The return skips
      // the reload at the end.
      if (this.here.shown()) return await this.roster.open();
    } catch (failure) {
      // An invalid length is marked on the screen and any other failure gets a dialog, so there is
      // one message and not two.
      this.isInvalidDuration.set(hasInvalidLength(failure));
      const reason = reasonOf(failure, NOT_ASSIGNED);
      if (!this.isInvalidDuration()) void this.dialogs.alert(errorPopup(reason));
    } finally {
      hideLoading();
    }
    // Reached after a failure, and after a success if the screen was left meanwhile; whoever is
    // back at the roster then sees its new state.
    this.week.loadIfLeft(!this.here.shown());
  }

  /**
   * After a failure the roster tells whether only the answer was lost, now or at an earlier try. False when somebody else
   * has the shift, or nobody can have it any more.
   */
  private async assign(openShift: OpenShift, employeeId: string): Promise<boolean> {
    try {
      await this.rosters.assignOpenShift(openShift.id, employeeId);
      return true;
    } catch (failure) {
      const outletId = this.outlet.selectedCompanyId();
      // A roster that can't be read becomes null, so that the failure thrown below is the one of
      // the assignment.
      const roster = await this.rosters.getRoster(outletId, openShift.shiftDate).catch(() => null);
      // Still open means nothing was assigned. This has to be asked before looking for a matching
      // shift, because the employee may already have another with the same hours.
      if (!roster || isOpen(openShift, roster)) throw failure;
      return hasOneLike(openShift, employeeId, roster);
    }
  }
}

function isOpen({ id, shiftDate }: OpenShift, { openShifts }: Roster): boolean {
  return !!openShifts[shiftDate]?.some((other) => other.id === id);
}

/**
 * Compares day, section and times instead of ids: for an open shift 9:00-17:00, a shift 9:00-17:00
 * in that section matches and one 9:00-16:00 doesn't. An unknown employee or a day without shifts
 * gives false.
 */
function hasOneLike(openShift: OpenShift, employeeId: string, roster: Roster): boolean {
  const { shiftDate, rosterSectionId } = openShift;
  const times = timesOf(openShift);
  const shifts = roster.employees.find((employee) => employee.id === employeeId)?.shifts[shiftDate];
  return !!shifts?.some(
    (shift) => shift.rosterSectionId === rosterSectionId && timesOf(shift) === times,
  );
}

/**
 * Both shifts pass through the same formatting, so their times can be compared as text.
 */
function timesOf({ startTime, endTime }: OpenShift): string {
  return [startTime, endTime].map(timeOfDay).join('-');
}

const NOT_ASSIGNED = 'The shift could not be assigned. Please try again.';
const GONE = errorPopup(
  'This shift is no longer open: somebody else has got it, or it has been deleted.',
);

function notAllowedIn(what: 'Section' | 'Job') {
  return errorPopup(
    [
      'Selected Employee not allowed',
      `to work in Openshift's ${what}!`,
      'Please select other employee to assign this Openshift',
    ].join('\n'),
  );
}

/**
 * Null stays null, so callers can tell a list that isn't loaded from one without the id. An empty
 * list gives false.
 */
function isAmong(allowed: readonly { id: string }[] | null, id: string | undefined) {
  return allowed && allowed.some((one) => one.id === id);
}
