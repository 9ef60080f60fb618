/*
 * Lists the tasks of the type named in the screen's parameters, with the number of subtasks done,
 * and opens one at a tap. The list itself lives in DayWorkflow, which is shared by the whole app;
 * the rows are computed from it and follow each change, including subtasks ticked off elsewhere.
 * Loading happens on creation, after a change of company and when the user asks for another try.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { StateService } from '@uirouter/core';
import { addIcons } from 'ionicons';
import { checkmarkOutline, chevronForwardOutline } from 'ionicons/icons';
import { Dialogs } from '../../app/core/dialogs/dialogs';
import { listen } from '../../app/core/event-bus';
import { FrameTitle } from '../../app/core/frame/title-bar';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { LoadState } from '../../app/core/widgets/loading/load-state';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import { DayWorkflow, type WorkflowTask, type WorkflowType } from './day-workflow';

/** The outlet's tasks of one type for the business day, and how far each has come. */
@Component({
  selector: 'workflow-tasks',
  imports: [FrameTitle, IonContent, IonIcon, IonItem, IonLabel, IonList, LoadState],
  template: `
    <ng-container *frameTitle>Workflow</ng-container>
    <ion-content>
      <div class="column">
        <load-state what="The tasks" [of]="day.tasks" (again)="load()" />
        <ion-list>
          @for (row of rows(); track row.task.id) {
            <ion-item button [detail]="false" (click)="open(row.task)">
              <ion-label>
                <h2>{{ row.task.name }}</h2>
                <p>Tasks Completed {{ row.done }}/{{ row.all }}</p>
              </ion-label>
              <ion-icon
                slot="end"
                role="img"
                [name]="row.done < row.all ? 'chevron-forward-outline' : 'checkmark-outline'"
                [attr.aria-label]="row.done < row.all ? 'Open' : 'Complete'"
              />
            </ion-item>
          }
        </ion-list>
      </div>
    </ion-content>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WorkflowController {
  private readonly dialogs = inject(Dialogs);
  private readonly storage = inject(LocalStorageService);
  private readonly states = inject(StateService);
  /**
   * Read once, so later loads keep to the same type.
   */
  private readonly type = inject(CURRENT_SCREEN).params['type'] as WorkflowType;

  protected readonly day = inject(DayWorkflow);
  /**
   * toSorted() makes a copy and leaves the shared list in its own order. A task without a rank
   * counts as 0 and comes before rank 1; equal ranks keep the order they were loaded in.
   */
  protected readonly rows = computed(() =>
    (this.day.tasks.entries() ?? [])
      .toSorted((one, other) => (one.rank ?? 0) - (other.rank ?? 0))
      .map((task) => {
        // A task without subtasks shows 0/0 and gets the check mark, because 0 is not less than 0.
        // With 2 of 3 done it gets the arrow.
        const subtasks = task.subtasks ?? [];
        return {
          task,
          done: subtasks.filter(({ complete }) => complete).length,
          all: subtasks.length,
        };
      }),
  );

  constructor() {
    addIcons({ checkmarkOutline, chevronForwardOutline });
    // The rows belong to the former company, and load() reads the current one from storage afresh.
    listen('companyChanged', () => void this.load());
    void this.load();
  }

  protected async load(): Promise<void> {
    // load() of DayWorkflow tells of a failure by false, so it is the result that has to be
    // checked here.
    if (!(await this.day.load(this.type))) void this.dialogs.alert({ text: 'GET failed!' });
  }

  /**
   * Passes on the day the list was loaded for, not a newly worked out one: a list loaded at 03:50
   * still opens its tasks for that same day at 04:10.
   */
  protected open({ id: taskId }: WorkflowTask): void {
    void this.states.go('tab.checklist-items', {
      taskId,
      selectedCompanyId: this.storage.get('currentCompanyId'),
      selectedDate: this.day.selectedDate(),
    });
  }
}
