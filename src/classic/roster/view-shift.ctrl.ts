/*
 * Shows one assigned shift and lets its times be changed, its person be replaced or the shift be
 * deleted. The shift is looked up once in the calendar's schedule, and its times are copied into
 * signals, so that edits stay apart from the shared record until they are saved. Saving,
 * reassigning and deleting all go through the private change, which sends the request by way of
 * CalendarShift and settles the question about unsaved edits once it has succeeded.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonInput } from '@ionic/angular/ion-input';
import { IonModal } from '@ionic/angular/ion-modal';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { shiftText, timeOfDay } from '../../app/core/format/shift-text';
import { AppLocale } from '../../app/core/format/app-locale';
import { userLocaleDate } from '../../app/core/format/locale-dates';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { askAboutChanges } from '../../app/core/navigation/form-changes';
import { ChoiceField } from '../../app/core/widgets/fields/choice-field';
import type { Shift } from '../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../common/hrm/roster-editor-v2.service';
import { CalendarShift } from './calendar-shift';
import { NoSchedule } from './no-schedule';
import { ShiftHeading } from './shift-heading';

/** A shift of the calendar: its times, its person, and the way to remove it. */
@Component({
  selector: 'view-shift',
  imports: [
    ChoiceField,
    FrameTitle,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonInput,
    IonModal,
    IonTextarea,
    IonTitle,
    IonToggle,
    IonToolbar,
    NoSchedule,
    ShiftHeading,
  ],
  providers: [CalendarShift],
  templateUrl: './view-shift.view.html',
  styleUrl: './shift.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewShiftCtrl {
  private readonly rosters = inject(RosterEditorV2Service);
  private readonly locale = inject(AppLocale);
  protected readonly calendar = inject(CalendarShift);

  protected readonly allSchedule = this.calendar.schedule;
  protected readonly staff = this.allSchedule?.getAllStaff();
  protected readonly shift = this.allSchedule?.getShiftById(this.calendar.id);
  /**
   * An empty text stands for a shift that was not found, so the fields and the texts derived from
   * them work without one.
   */
  protected readonly start = signal(this.shift ? timeOfDay(this.shift.startTime) : '');
  protected readonly end = signal(this.shift ? timeOfDay(this.shift.endTime) : '');
  /**
   * The date is arbitrary and only completes the timestamp: a start of 09:00 is formatted from
   * 2000-01-01T09:00, and 'LT' shows just the time in the user's locale. An empty start stays
   * empty and is not formatted.
   */
  protected readonly startText = computed(
    () =>
      this.start() && userLocaleDate(this.locale.getLocale(), `2000-01-01T${this.start()}`, 'LT'),
  );

  protected readonly isReassigning = signal(false);
  protected readonly personId = signal<string | null>(null);

  /**
   * Only the two times count as edits; choosing a person does not. The signals read here have to
   * be declared above.
   */
  private readonly changes = askAboutChanges(() => [this.start(), this.end()]);

  /**
   * Sends the times as they are now in the signals, with the shift's section and job passed along
   * as they were.
   */
  protected save({ id, rosterSectionId, jobId }: Shift): void {
    const change = {
      shiftText: shiftText(this.start(), this.end(), false),
      rosterSectionId,
      jobId: jobId ?? undefined,
    };
    this.change(() => this.rosters.updateShift(id, change), 'PUT(update) failed!');
  }

  /**
   * Uses the 24-hour text stored in the shift, not the edited times, so unsaved edits are not part
   * of a reassignment. A person must have been chosen before.
   */
  protected reassign({ id, shiftText: text, shiftDate, rosterSectionId, jobId }: Shift): void {
    const reassignment = {
      shiftId: id,
      personId: this.personId()!,
      shiftText: text.time24Hr,
      shiftDate,
      rosterSectionId,
      jobId: jobId ?? undefined,
    };
    // Happens before the request is sent, so the flag is already down whatever the answer.
    this.isReassigning.set(false);
    this.change(() => this.rosters.reassignShift(reassignment), 'POST(add) failed!');
  }

  protected delete(shift: Shift): void {
    this.change(() => this.rosters.deleteShift(shift.id, shift), 'DELETE failed!');
  }

  private change(request: () => Promise<void>, failure: string): void {
    // The edits are settled only after the request has resolved. If it fails, settle is skipped
    // and they still count as unsaved.
    const send = async () => {
      await request();
      this.changes.settle();
    };
    void this.calendar.change(send, failure);
  }
}
