import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { StateService } from '@uirouter/core';
import { idAs } from '../../../../../common/record-json';
import { Clock } from '../../../../core/clock';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { errorPopup } from '../../../../core/dialogs/error-popup';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { AppLocale } from '../../../../core/format/app-locale';
import { fullName } from '../../../../core/format/full-name';
import { convertLocalDateToUserLocale } from '../../../../core/format/locale-dates';
import { SQLDateParser } from '../../../../core/format/sql-date-parser';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { CompanySettings } from '../../../../core/server/company-settings.service';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { RecordName } from '../../../../core/widgets/record-name';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { PersonHandOver } from '../person-record/person-hand-over';
import { StaffForm } from '../lists-and-forms/staff-form';
import { Termination } from './termination';
import { UnfinishedTerminations } from './unfinished-terminations';

const NO_REASON = 'Select reason for leaving';

/** Ends somebody's employment, with what was said at the exit interview. */
@Component({
  selector: 'staff-terminate',
  imports: [ChoiceField, DateField, IonTextarea, RecordName, StaffForm],
  providers: [ScreenWork, Termination],
  templateUrl: './staff-terminate.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffTerminateCtrl {
  private readonly settings = inject(CompanySettings);
  private readonly termination = inject(Termination);
  private readonly unfinished = inject(UnfinishedTerminations);
  private readonly work = inject(ScreenWork);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly clock = inject(Clock);
  private readonly states = inject(StateService);
  private readonly outletId = inject(OutletChoice).current() ?? '';

  protected readonly person = inject(PersonHandOver).take()!;
  protected readonly endDate = signal(SQLDateParser.formatDate(this.person.endDate) ?? '');
  /** Null until somebody has chosen or typed one. */
  protected readonly enteredReason = signal<string | null>(null);
  protected readonly managersComments = signal(this.person.managersComments ?? '');
  /** Empty where the reason is typed; null until that is known. */
  protected readonly reasons = signal<readonly string[] | null>(null);
  private readonly firstReason = computed(() => {
    const stored = this.person.reasonForLeaving ?? '';
    // What a termination that was not finished has stored is finished as it was begun.
    const isBegun = !!stored && this.unfinished.isStoredIn(this.person);
    return this.reasons()?.length && !isBegun ? NO_REASON : stored;
  });
  protected readonly reasonForLeaving = computed(() => this.enteredReason() ?? this.firstReason());

  private readonly changes = askAboutChanges(() => [
    ...[this.endDate(), this.managersComments()],
    this.reasonForLeaving() !== this.firstReason() && this.reasonForLeaving(),
  ]);

  constructor() {
    void this.loadReasons();
  }

  protected async save(): Promise<void> {
    const reason = this.reasonForLeaving();
    const endDate = this.endDate() || this.clock.today();
    if (!(await this.isWanted(endDate))) return;
    const request = {
      ...idAs('employeeId', this.person),
      endDate,
      reasonForLeaving: reason === NO_REASON ? '' : reason,
      managersComments: this.managersComments(),
    };
    await this.work.change(
      () => this.termination.run(request),
      () => errorPopup(FAILURES[this.termination.step]),
      // Nothing leads back to this form of somebody who has left.
      () => this.states.go('tab.staffList', {}, { location: 'replace' }),
    );
    // The service has what is entered: only the record is still to be removed.
    if (this.termination.step === 'removal') this.changes.settle();
  }

  private async isWanted(endDate: string): Promise<boolean> {
    if (this.dialogs.busy()) return false;
    const day = convertLocalDateToUserLocale(this.locale.getLocale(), endDate);
    const question = {
      title: 'Terminate Employee',
      text: `The employment of ${fullName(this.person)} ends on ${day}, and the record of the employee is removed.`,
      closesWithScreen: true,
    };
    const answers = { no: 'Cancel', yes: 'Terminate', destructive: true };
    return (await this.dialogs.confirm(question, answers)) && !this.work.isOver;
  }

  private async loadReasons(): Promise<void> {
    const group = this.settings.getSettingGroup(this.outletId, 'STAFF_MANAGEMENT');
    await group.$promise.catch(() => undefined);
    const list = group.value().settings?.['LEAVER_REASON_FOR_LEAVING_LIST']?.value;
    const isChosen = typeof list === 'string' && list !== '';
    this.reasons.set(isChosen ? [NO_REASON, ...list.split(',')] : []);
  }
}

const FAILURES = {
  question: 'The server could not tell how far the termination has come. Please try again.',
  termination: 'The termination could not be saved. Please try again.',
  removal:
    'The termination is saved, but the record of the employee could not be removed. Please try again.',
};
