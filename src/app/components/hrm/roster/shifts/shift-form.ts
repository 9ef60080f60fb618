/*
 * Holds what is entered for one shift in signals and saves it in up to two requests. The choices
 * of section and job are kept as lists of wishes, and computed values pick from them what the
 * chosen person may work, so the result follows when the allowed lists arrive late. save() checks
 * this result, updates the shift and then reassigns it if the person has changed. Closing goes
 * through close(), which asks first about changes that are not saved.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonPopover } from '@ionic/angular/ion-popover';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline, checkmarkOutline, timeOutline } from 'ionicons/icons';
import type { Shift } from '../../../../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../../../../common/hrm/roster-editor-v2.service';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { MomentFormatPipe, ShiftHoursPipe } from '../../../../core/format/display.pipes';
import { isRefusal } from '../../../../core/server/refusal';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { inOrderOf } from '../../../../core/format/in-order-of';
import { RosterWeek } from '../../roster-week';
import { shiftText, timeOfDay } from '../../../../core/format/shift-text';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { Workable, WORKABLE_UNKNOWN } from '../../workable';
import { ShiftTimeFields } from './shift-time-fields';
import { clockText, lengthBetween } from './shift-times';

// The template's icons are looked up by name, so they are registered as the module loads, before a
// form is drawn.
addIcons({ arrowBackOutline, checkmarkOutline, timeOutline });

/** The times, place, duty and person of a shift. First its change is saved, then it goes to the new person. */
@Component({
  selector: 'shift-form',
  imports: [
    ChoiceField,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonItem,
    IonPopover,
    IonTitle,
    IonToolbar,
    MomentFormatPipe,
    ShiftHoursPipe,
    ShiftTimeFields,
  ],
  templateUrl: './shift-form.view.html',
  styleUrls: ['../../shift-summary.css', './shift-form.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShiftForm implements OnInit {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly week = inject(RosterWeek);
  private readonly dialogs = inject(Dialogs);
  /**
   * Tells after a save whether the form is still there, since the requests go on when it is
   * closed.
   */
  private readonly ending = inject(DestroyRef);
  /**
   * Made for this form alone, so the lists of its chosen person are not shared with another form.
   */
  private readonly workable = new Workable();

  readonly shift = input.required<Shift>();
  readonly title = input.required<string>();
  readonly dutyLabel = input.required<string>();
  readonly closed = output();
  /** Also when only the change of person has failed. */
  readonly saved = output();

  protected readonly startTime = signal('');
  protected readonly endTime = signal('');
  protected readonly toClose = signal(false);
  protected readonly personId = signal('');
  // In this order: the first that the person may work counts.
  protected readonly wantedSections = signal<readonly string[]>([]);
  /**
   * Null stands for no job.
   */
  protected readonly wantedJobs = signal<readonly (string | null)[]>([]);
  protected readonly isNotAllowed = signal(false);
  /** Where the question before saving stands. */
  protected readonly savingAt = signal<Event | null>(null);

  /**
   * Sorts a copy, as the array belongs to the week that other screens share.
   */
  protected readonly employees = computed(() =>
    this.week.allEmployees().toSorted(inOrderOf(({ displayName }) => displayName)),
  );
  protected readonly employeeName = computed(
    () => this.employees().find(({ id }) => id === this.personId())?.displayName,
  );
  /**
   * With 11 and 12 wanted and only 12 allowed this is 12. It is null when none of them is allowed,
   * and then saveChange() stops.
   */
  protected readonly rosterSectionId = computed(() =>
    firstOf(this.wantedSections(), this.workable.sections.entries()),
  );
  /** What the service has, until somebody else or another one is chosen: also when the person may no longer do it. */
  private readonly ownJobId = computed(() =>
    this.personId() === this.shift().personId ? this.shift().jobId : null,
  );
  /**
   * The shift's own job skips the check against the list: job 5 stays for its person even if only
   * 6 is allowed. For somebody else ownJobId is null, and 5 has to be in their list.
   */
  protected readonly jobId = computed(() => {
    const [wanted] = this.wantedJobs();
    if (wanted && wanted === this.ownJobId()) return wanted;
    return firstOf(this.wantedJobs(), this.workable.jobs.entries());
  });
  /**
   * Until the list is there, the shift's own section is the only choice, so that the field has
   * something to show.
   */
  protected readonly sections = computed(() => {
    const id = this.shift().rosterSectionId;
    const own = [{ id, description: this.week.deptSection(id) }];
    return (this.workable.sections.entries() ?? own).toSorted(
      inOrderOf(({ description }) => description),
    );
  });
  protected readonly jobs = computed(() => {
    const workable = this.workable.jobs.entries();
    // Without a list the shift's job counts for whoever is chosen, so it has to be among the
    // choices. With a list it is added only for the shift's own person: allowed 6 and own job 5
    // give both.
    const id = workable ? this.ownJobId() : this.shift().jobId;
    const isMissing = id && !workable?.some((job) => job.id === id);
    const own = isMissing ? [{ id, description: this.week.getJobDetail(id) }] : [];
    return [...(workable ?? []), ...own].toSorted(inOrderOf(({ description }) => description));
  });
  protected readonly sectionName = computed(
    () => this.sections().find(({ id }) => id === this.rosterSectionId())?.description,
  );

  /**
   * Null for a shift past midnight, such as 22:00 to 02:00. Saving does not depend on it.
   */
  protected readonly length = computed(() => lengthBetween(this.startTime(), this.endTime()));
  protected readonly clockText = clockText;

  /**
   * A new person puts values at the front of both lists, so their last entries stay as they were
   * and only personId tells of that change.
   */
  private readonly changes = askAboutChanges(() => [
    ...[this.startTime(), this.endTime(), this.toClose(), this.personId()],
    // The latest choices: which of them count depends on lists that come late.
    ...[this.wantedSections().at(-1), this.wantedJobs().at(-1)],
  ]);

  /** False when somebody goes on with what is entered. */
  async close(): Promise<boolean> {
    // The result also decides whether the modal around the form may be dismissed, so it has to be
    // false whenever the form stays.
    const isLeft = await this.changes.mayReplace();
    if (isLeft) this.closed.emit();
    return isLeft;
  }

  /**
   * The required input cannot be read while the fields are initialised, so the signals get their
   * values here.
   */
  ngOnInit(): void {
    const { startTime, endTime, shiftText: text, personId, rosterSectionId, jobId } = this.shift();
    this.startTime.set(timeOfDay(startTime));
    this.endTime.set(timeOfDay(endTime));
    this.toClose.set(text.toClose);
    this.personId.set(personId);
    this.wantedSections.set([rosterSectionId]);
    this.wantedJobs.set([jobId]);
    // Not awaited: the form can be used while the lists load.
    void this.workable.load(personId);
  }

  protected selectedRosterEmployee(personId: string): void {
    this.isNotAllowed.set(false);
    const { rosterSectionId, jobId } = this.shift();
    // The shift's own section is tried first for each new person, and earlier choices stay behind
    // it as a fallback: 12 becomes 11, 12.
    this.wantedSections.update((wanted) => [rosterSectionId, ...wanted]);
    this.wantedJobs.update((wanted) => [jobId, ...wanted]);
    this.personId.set(personId);
    void this.workable.load(personId);
  }

  protected async save(): Promise<void> {
    // A second tap during a save must not send the change twice.
    if (this.dialogs.busy()) return;
    this.isNotAllowed.set(false);
    const hideLoading = this.dialogs.showLoading();
    const isSaved = await this.saveChange();
    hideLoading();
    if (!isSaved) return;
    // Comes before saved is emitted, so that closing afterwards does not ask about values that are
    // already stored.
    this.changes.settle();
    // The phone's back button closes the editor also while it saves.
    this.week.loadIfLeft(this.ending.destroyed);
    // An output of a destroyed component throws when it emits.
    if (!this.ending.destroyed) this.saved.emit();
  }

  /** False when the form stays open. */
  private async saveChange(): Promise<boolean> {
    const { id: shiftId, shiftDate } = this.shift();
    const personId = this.personId();
    const isReassigned = personId !== this.shift().personId;
    // A new person needs known lists, or they could get a section they may not work. The shift's
    // own person can be saved without them.
    if (isReassigned && !(await this.workable.isKnown(personId))) {
      void this.dialogs.alert(WORKABLE_UNKNOWN);
      return false;
    }
    // Read only after the wait above, because the lists that came in meanwhile can change which
    // section counts.
    const rosterSectionId = this.rosterSectionId();
    if (!rosterSectionId) {
      this.isNotAllowed.set(true);
      return false;
    }
    // Both requests carry this same change. No job becomes undefined, so that it is left out.
    const change = {
      shiftText: shiftText(this.startTime(), this.endTime(), this.toClose()),
      rosterSectionId,
      jobId: this.jobId() ?? undefined,
    };
    try {
      await this.rosters.updateShift(shiftId, change);
    } catch {
      void this.dialogs.alert({ text: 'PUT(update) failed!' });
      return false;
    }
    // The change is stored from here on. A failure to reassign is told, but the result stays true
    // and the form closes.
    if (isReassigned) {
      await this.rosters
        .reassignShift({ ...change, shiftId, shiftDate, personId })
        .catch((failure) => this.sayNotReassigned(isRefusal(failure)));
    }
    return true;
  }

  /**
   * Certain means that the service refused, as with 409. After a 504 the shift may have gone to
   * the new person nevertheless.
   */
  private sayNotReassigned(isCertain: boolean): void {
    const name = this.employeeName();
    const person = isCertain
      ? `but it was not given to ${name}.`
      : `but it is not certain that ${name} has got it.`;
    const text = `POST(update) failed!\n\nThe times and place of the shift are saved, ${person}`;
    void this.dialogs.alert({ text });
  }
}

/** Until it is known what is allowed, the first one stays. */
function firstOf(
  wanted: readonly (string | null)[],
  allowed: readonly { id: string }[] | null,
): string | null {
  // Once the list is known, a null among the wanted ones matches nothing and is passed over, so a
  // later allowed one can still count.
  return wanted.find((id) => !allowed || allowed.some((one) => one.id === id)) ?? null;
}
