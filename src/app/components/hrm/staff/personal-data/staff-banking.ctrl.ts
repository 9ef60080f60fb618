import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AfterEnter } from '../../../../core/navigation/after-enter';
import type { ScreenMoments } from '../../../../core/navigation/screen-state';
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
export class StaffBankingCtrl implements ScreenMoments {
  private readonly sideMenu = inject(AfterEnter);
  protected readonly person = inject(EditedPerson);

  afterEnter(): void {
    this.sideMenu.getSideMenuConfig();
  }
}
