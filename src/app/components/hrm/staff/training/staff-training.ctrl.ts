import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonNote } from '@ionic/angular/ion-note';
import { StateService } from '@uirouter/core';
import {
  type CompletedCourse,
  TrainingService,
} from '../../../../../common/employees/training.service';
import { LoadedList } from '../../../../core/async/loaded-list';
import { ScreenWork } from '../../../../core/dialogs/screen-work';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { RecordList } from '../lists-and-forms/record-list';

/** The courses that a member of staff has completed. No other screen leads here, only links of the service. */
@Component({
  selector: 'staff-training',
  imports: [IonItem, IonLabel, IonNote, RecordList],
  providers: [ScreenWork],
  template: `
    <record-list name="Staff Training" [list]="courses" (add)="addTraining()" (again)="load()">
      @for (course of courses.entries(); track course) {
        @let hasFailed = course.passed !== true;
        <ion-item [class.failed]="hasFailed">
          <ion-label>
            <h3>{{ course.trainer }}</h3>
            <p>{{ course.trainerRemarks }}</p>
            @if (hasFailed) {
              <span class="visually-hidden">Not passed</span>
            }
          </ion-label>
          <ion-note slot="end">{{ course.standardAchieved }}</ion-note>
        </ion-item>
      }
    </record-list>
  `,
  styleUrl: '../../row-list.css',
  styles: `
    .failed {
      --background: var(--danger-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffTrainingCtrl {
  private readonly client = inject(TrainingService);
  private readonly work = inject(ScreenWork);
  private readonly states = inject(StateService);
  private readonly personId = String(inject(CURRENT_SCREEN).params['id'] ?? '');

  protected readonly courses = new LoadedList<CompletedCourse>();

  constructor() {
    void this.load();
  }

  protected async load(): Promise<void> {
    const { personId } = this;
    await this.work.read(() =>
      this.courses.load(personId, () => this.client.getCompletedCourses(personId)),
    );
  }

  protected addTraining(): void {
    void this.states.go('tab.addTraining', { id: this.personId });
  }
}
