/*
 * Edits the emergency contact in the record handed over; the frame and its fields share the
 * EditedPerson provided here. Fields whose names begin with "kin" stay open in isClosed() even
 * when another system keeps the staff.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { EditedPerson } from '../person-record/edited-person';
import { PersonField } from '../person-record/person-field';
import { PersonSaving } from '../person-record/person-saving';
import { RecordForm } from '../person-record/record-form';
import { StateField } from './state-field';

/** Whom to call when something has happened to somebody. */
@Component({
  selector: 'staff-emergency',
  imports: [PersonField, RecordForm, StateField],
  providers: [EditedPerson, PersonSaving, ScreenWork],
  templateUrl: './staff-emergency.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffEmergencyCtrl {
  protected readonly person = inject(EditedPerson);
}
