/*
 * Shows one open shift and lets it be assigned to a person or deleted. The schedule, the staff and
 * the shift are read once, when the screen is made, and are undefined if the calendar holds no
 * schedule. Both actions hand their request, with a text for its failure, to CalendarShift, which
 * carries it out.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { timeOfDay } from '../../app/core/format/shift-text';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { ChoiceField } from '../../app/core/widgets/fields/choice-field';
import type { OpenShift } from '../../common/hrm/roster-records';
import { RosterEditorV2Service } from '../../common/hrm/roster-editor-v2.service';
import { CalendarShift } from './calendar-shift';
import { NoSchedule } from './no-schedule';
import { ShiftHeading } from './shift-heading';

/** An open shift of the calendar, to be given to somebody or removed. Its times are only shown. */
@Component({
  selector: 'view-open-shift',
  imports: [
    ChoiceField,
    FrameTitle,
    IonButton,
    IonContent,
    IonInput,
    IonTextarea,
    NoSchedule,
    ShiftHeading,
  ],
  providers: [CalendarShift],
  templateUrl: './view-open-shift.view.html',
  styleUrl: './shift.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ViewOpenShiftCtrl {
  private readonly rosters = inject(RosterEditorV2Service);
  /**
   * Provided by this component, so the screen has its own instance and shares it with the
   * NoSchedule in its view. The fields below read from it and must stay after it.
   */
  protected readonly calendar = inject(CalendarShift);

  protected readonly allSchedule = this.calendar.schedule;
  protected readonly staff = this.allSchedule?.getAllStaff();
  protected readonly shift = this.allSchedule?.getOpenShiftById(this.calendar.id);
  protected readonly personId = signal<string | null>(null);
  protected readonly timeOfDay = timeOfDay;

  protected assign({ id }: OpenShift): void {
    // Needs a person to have been chosen, since the signal starts as null. It is read before the
    // request starts, so a later choice does not alter who gets the shift.
    const personId = this.personId()!;
    void this.calendar.change(
      () => this.rosters.assignOpenShift(id, personId),
      'POST(add) failed!',
    );
  }

  protected delete(shift: OpenShift): void {
    void this.calendar.change(
      () => this.rosters.deleteOpenShift(shift.id, shift),
      'DELETE failed!',
    );
  }
}
