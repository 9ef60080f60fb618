import {
  ChangeDetectionStrategy,
  Component,
  inject,
  input,
  output,
  ViewEncapsulation,
} from '@angular/core';
import { RecordName } from '../../../../core/widgets/record-name';
import { EditedPerson } from './edited-person';
import { StaffForm } from '../lists-and-forms/staff-form';

/**
 * What the screens of the record's sections have in common: a `<staff-form>` that says whose record it is.
 *
 *     <record-form name="Banking" [canSave]="…" (save)="person.saveAndGoBack()">
 *       <h2>Account Details</h2>
 *       <person-field field="bankAccountName" label="Account Name" required />
 *     </record-form>
 */
@Component({
  selector: 'record-form',
  imports: [RecordName, StaffForm],
  template: `
    <staff-form [name]="name()" [canSave]="canSave()" [readOnly]="readOnly()" (save)="save.emit()">
      <record-name>{{ person.fullName }}</record-name>
      <ng-content />
    </staff-form>
  `,
  styles: `
    record-form {
      display: contents;
    }
    /* What can't be changed here is still to be read. */
    record-form .md:is(.input-disabled, .select-disabled) {
      opacity: 0.7;
    }
  `,
  // The fields are the sections' own.
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecordForm {
  readonly name = input.required<string>();
  readonly canSave = input(true);
  readonly readOnly = input(false);
  readonly save = output();
  protected readonly person = inject(EditedPerson);
}
