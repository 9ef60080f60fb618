/*
 * Edits the bank details in the record handed over, with no checks of its own. EditedPerson is
 * provided here, so the frame and the fields inside it share one record, which lives as long as
 * this screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { EditedPerson } from '../person-record/edited-person';
import { PersonField } from '../person-record/person-field';
import { PersonSaving } from '../person-record/person-saving';
import { RecordForm } from '../person-record/record-form';

/** Where somebody is paid. What another system keeps is only shown. */
@Component({
  selector: 'staff-banking',
  imports: [PersonField, RecordForm],
  providers: [EditedPerson, PersonSaving, ScreenWork],
  templateUrl: './staff-banking.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffBankingCtrl {
  protected readonly person = inject(EditedPerson);
}
