import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { Clock } from '../../../../core/clock';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { PersonHandOver } from '../person-record/person-hand-over';
import { StaffForm } from '../lists-and-forms/staff-form';
import { Termination } from './termination';

const NO_REASON = 'Select reason for leaving';

/** Ends somebody's employment, with what was said at the exit interview. */
@Component({
  selector: 'staff-terminate',
  imports: [ChoiceField, DateField, IonTextarea, StaffForm],
  providers: [ScreenWork, Termination],
  templateUrl: './staff-terminate.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffTerminateCtrl {
  private readonly settings = inject(CompanySettings);
  private readonly termination = inject(Termination);
  private readonly work = inject(ScreenWork);
  private readonly clock = inject(Clock);
  private readonly states = inject(StateService);
  private readonly outletId = inject(OutletChoice).current() ?? '';

  protected readonly person = inject(PersonHandOver).take()!;
  protected readonly endDate = signal(SQLDateParser.formatDate(this.person.endDate) ?? '');
  protected readonly reasonForLeaving = signal(this.person.reasonForLeaving ?? '');
  protected readonly managersComments = signal(this.person.managersComments ?? '');
  /** Empty where the reason is typed; null until that is known. */
  protected readonly reasons = signal<readonly string[] | null>(null);

  constructor() {
    void this.loadReasons();
  }

  protected async save(): Promise<void> {
    const reason = this.reasonForLeaving();
    const request = {
      employeeId: this.person.id,
      endDate: this.endDate() || this.clock.today(),
      reasonForLeaving: reason === NO_REASON ? '' : reason,
      managersComments: this.managersComments(),
    };
    await this.work.change(
      () => this.termination.run(request),
      () => errorPopup(FAILURES[this.termination.step]),
      // Nothing leads back to this form of somebody who has left.
      () => this.states.go('tab.staffList', {}, { location: 'replace' }),
    );
  }

  private async loadReasons(): Promise<void> {
    const group = this.settings.getSettingGroup(this.outletId, 'STAFF_MANAGEMENT');
    await group.$promise.catch(() => undefined);
    const list = group.value().settings?.['LEAVER_REASON_FOR_LEAVING_LIST']?.value;
    const isChosen = typeof list === 'string' && list !== '';
    if (isChosen) this.reasonForLeaving.set(NO_REASON);
    this.reasons.set(isChosen ? [NO_REASON, ...list.split(',')] : []);
  }
}

const FAILURES = {
  question: 'The server could not tell how far the termination has come. Please try again.',
  termination: 'The termination could not be saved. Please try again.',
  removal:
    'The termination is saved, but the record of the employee could not be removed. Please try again.',
};
