/*
 * Lists the completed courses of the person whose id is in the local storage. The list is loaded
 * on opening, on request after a failure, and again after each successful change of a sample item,
 * which the inherited SampleItemForm carries out. `appData` holds the entries and the state of
 * loading, and the template draws both from it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedList } from '../../app/core/async/loaded-list';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { UserLocaleDatePipe } from '../../app/core/format/display.pipes';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { LoadState } from '../../app/core/widgets/loading/load-state';
import { type CompletedCourse, TrainingService } from '../../common/employees/training.service';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { SampleItemForm } from '../samples/sample-item-form';

/** The courses that the person has completed. What it can do with sample items, no control offers. */
@Component({
  selector: 'portal-courses',
  imports: [FrameTitle, IonButton, IonContent, LoadState, UserLocaleDatePipe],
  providers: [ScreenWork],
  template: `
    <ng-container *frameTitle>Menu</ng-container>
    <ion-content>
      <div class="column">
        <load-state what="Your courses" [of]="appData" (again)="load()" />
        @if (appData.entries(); as courses) {
          @if (courses.length) {
            <table>
              <thead>
                <tr>
                  <th>Title</th>
                  <th>Date Completed</th>
                  <th class="figure">Grade</th>
                </tr>
              </thead>
              <tbody>
                @for (course of courses; track $index) {
                  <tr>
                    <td>{{ course.trainerRemarks }}</td>
                    <td>{{ course.dateCompleted | userLocaleDate }}</td>
                    <td class="figure">{{ course.standardAchieved }}</td>
                  </tr>
                }
              </tbody>
            </table>
          } @else {
            <p class="empty-note">You have not completed any courses</p>
          }
        }
        <ion-button disabled>Add New Class</ion-button>
      </div>
    </ion-content>
  `,
  styleUrl: '../../app/core/widgets/figures.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StaffCtrl extends SampleItemForm {
  private readonly training = inject(TrainingService);
  /**
   * Read once, when the screen is created; a later change in the storage does not reach this
   * instance.
   */
  private readonly personId = inject(LocalStorageService).get('currentPersonId') ?? '';

  protected readonly appData = new LoadedList<CompletedCourse>();

  constructor() {
    super();
    // Has to come after `super()`: the fields of this class, `training` and `appData` among them,
    // are set only when that call returns.
    void this.load();
  }

  /**
   * Public, unlike the fields, and without parameters: the template's `again` event calls it too.
   */
  async load(): Promise<void> {
    const { personId } = this;
    const request = () => this.training.getOwnCompletedCourses(personId);
    // A failure arrives here as a false result, not as an exception, which is why `load` can be
    // started without waiting for it. The request is handed over as a function, so that LoadedList
    // decides when it starts.
    if (!(await this.appData.load(personId, request))) this.work.say({ text: 'GET failed!' });
  }
}
