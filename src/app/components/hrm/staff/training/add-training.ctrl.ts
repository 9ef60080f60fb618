import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { IonInput } from '@ionic/angular/ion-input';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import type { DescribedRecord } from '../../../../../common/described-record';
import {
  type NewCompletedCourse,
  TrainingService,
} from '../../../../../common/employees/training.service';
import { LocalStorageService } from '../../../../../common/storage/local-storage.service';
import type { UserInfo } from '../../../../../common/user-info';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { askAboutChanges } from '../../../../core/navigation/form-changes';
import { NavigationHistory } from '../../../../core/navigation/navigation-history';
import { AmountField } from '../../../../core/widgets/fields/amount-field';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { DateField } from '../../../../core/widgets/fields/date-field';
import { NotLoaded } from '../../../../core/widgets/not-loaded';
import { AddOnce } from '../../../../core/server/add-once';
import { holds } from '../../../../core/server/stored-record';
import { POST_FAILED } from '../lists-and-forms/post-failed';
import { StaffForm } from '../lists-and-forms/staff-form';
import { WhoseRecord } from '../person-record/whose-record';

/** Adds a course that a member of staff has completed. */
@Component({
  selector: 'add-training',
  imports: [
    AmountField,
    ChoiceField,
    DateField,
    IonInput,
    IonTextarea,
    NotLoaded,
    StaffForm,
    WhoseRecord,
  ],
  providers: [ScreenWork],
  templateUrl: './add-training.view.html',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddTrainingCtrl {
  private readonly client = inject(TrainingService);
  private readonly work = inject(ScreenWork);
  private readonly history = inject(NavigationHistory);
  protected readonly personId = String(inject(CURRENT_SCREEN).params['id'] ?? '');
  private readonly corporateId =
    inject(LocalStorageService).getObject<Partial<UserInfo>>('userInfo').corporateId ?? '';
  private readonly adding = new AddOnce(`course of ${this.personId}`, () =>
    this.client.getCompletedCourses(this.personId),
  );

  protected readonly courses = new LoadedList<DescribedRecord>();
  protected readonly entry = signal<NewCompletedCourse>({ personId: this.personId });
  /** What is no number would be stored as nothing. */
  protected readonly canSave = computed(() => !Number.isNaN(this.entry().standardAchieved));

  constructor() {
    askAboutChanges(() => this.entry());
    void this.load();
  }

  protected async load(): Promise<void> {
    const { corporateId } = this;
    await this.work.cover(() =>
      this.courses.load(corporateId, () => this.client.getCourses(corporateId)),
    );
  }

  protected change(fields: Partial<NewCompletedCourse>): void {
    this.entry.update((entry) => ({ ...entry, ...fields }));
  }

  protected async saveTraining(): Promise<void> {
    const entry = this.entry();
    const add = () =>
      this.adding.add(entry, async (stored) => {
        // What is stored can't be changed: an entry that was changed since the earlier try is another one.
        if (!stored || !holds(stored, entry)) await this.client.addCompletedCourse(entry);
      });
    const list = { name: 'tab.staffTraining', params: { id: this.personId } };
    await this.work.change(add, POST_FAILED, () => this.history.goBack(list));
  }
}
