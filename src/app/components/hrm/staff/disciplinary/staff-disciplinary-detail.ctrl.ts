/*
 * Loads a disciplinary record and the types to choose from, or starts a new record for a person,
 * and posts it as a whole. The record signal holds what is entered and is null while a record to
 * edit is missing, which blocks both changes and saving. Dates stay in the form in which they came
 * or were entered, and become instants when they are saved.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { IonToggle } from '@ionic/angular/ion-toggle';
import type { DescribedRecord } from '../../../../../common/described-record';
import {
  type DisciplinaryRecord,
  DisciplinaryService,
} from '../../../../../common/employees/disciplinary.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { LoadedRecord } from '../../../../core/async/loaded-record';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { OutletChoice } from '../../../../domain/outlets/outlet-choice';
import { AddOnce } from '../../../../core/server/add-once';
import { POST_FAILED } from '../lists-and-forms/post-failed';
import { StaffForm } from '../lists-and-forms/staff-form';
import { WhoseRecord } from '../person-record/whose-record';
import { asInstant, datesOf, dayOf } from './record-dates';

/** One disciplinary record, or a new one of the person whose list was open. */
@Component({
  selector: 'staff-disciplinary-detail',
  imports: [ChoiceField, DateField, IonTextarea, IonToggle, NotLoaded, StaffForm, WhoseRecord],
  providers: [ScreenWork],
  templateUrl: './staff-disciplinary-detail.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffDisciplinaryDetailCtrl {
  private readonly params = inject(CURRENT_SCREEN).params;
  private readonly client = inject(DisciplinaryService);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  private readonly outletId = inject(OutletChoice).current() ?? '';
  private readonly recordId = String(this.params['id'] ?? '');
  protected readonly personId = String(this.params['personId'] ?? '');
  /**
   * Needed for a new record alone: it can list the person's records, so that a repeated save can
   * find what an earlier try has left. The ids it uses are set above.
   */
  private readonly adding = this.recordId
    ? null
    : new AddOnce(`disciplinary record of ${this.personId}`, () =>
        this.client.getRecords(this.personId),
      );

  protected readonly stored = new LoadedRecord<DisciplinaryRecord>();
  protected readonly types = new LoadedList<DescribedRecord>();
  /** Null until the record to edit is there. */
  protected readonly record = signal<DisciplinaryRecord | null>(
    this.recordId ? null : { personId: this.personId },
  );
  protected readonly dayOf = dayOf;

  constructor() {
    askAboutChanges(() => {
      const record = this.record();
      // Dates are compared as days, so an instant and the day it falls on do not count as a
      // change.
      return record && { ...record, ...datesOf(record, dayOf) };
    });
    void this.load();
  }

  protected async load(): Promise<void> {
    await this.work.cover(() => Promise.all([this.loadRecord(), this.loadTypes()]));
  }

  protected async loadTypes(): Promise<void> {
    const { outletId } = this;
    await this.types.load(outletId, () => this.client.getTypes(outletId));
  }

  protected change(fields: Partial<DisciplinaryRecord>): void {
    // While there is no record, null stays null and the change is dropped.
    this.record.update((record) => record && { ...record, ...fields });
  }

  protected async save(): Promise<void> {
    const entered = this.record();
    if (!entered) return;
    // Works on a copy, so after a failed save the form still has its dates as they were. The day
    // 2027-03-02 is sent as the instant at which it begins here; an empty date stays empty.
    const record: DisciplinaryRecord = { ...entered, ...datesOf(entered, asInstant) };
    // What was entered wins over what is stored, while fields it lacks come from there: a new
    // record has no id, so the 9 of the stored one is kept and that record is changed.
    const post = (stored?: DisciplinaryRecord | null) => this.client.save({ ...stored, ...record });
    // A screen opened by the id of a record may have no person among its parameters, so the
    // record's own person comes first.
    const id = record.personId ?? this.personId;
    await this.work.change(
      () => (this.adding ? this.adding.add(record, post) : post()),
      POST_FAILED,
      () => this.history.goBack({ name: 'tab.staffDisciplinary', params: { id } }),
    );
  }

  private async loadRecord(): Promise<void> {
    const { recordId } = this;
    // A record that is there is not loaded again: load() also runs to repeat the types, and would
    // otherwise overwrite what has been entered.
    if (!recordId || this.record()) return;
    await this.stored.load(recordId, () => this.client.getRecord(recordId));
    // Stays null after a failed load, so that the next try loads it again.
    this.record.set(this.stored.record());
  }
}
