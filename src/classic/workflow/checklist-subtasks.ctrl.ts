/*
 * Holds one task for a screen and marks its subtasks as done or open on the server. On entry the
 * task comes from the day's shared list if that is of the same day, and otherwise from a request
 * of its own. Each toggle sends one request and writes the answer both into the task held here and
 * into the shared list, so the two do not drift apart.
 */
import { inject, Injectable, signal } from '@angular/core';
import { errorPopup } from '../../app/core/dialogs/error-popup';
import { ScreenWork } from '../../app/core/dialogs/screen-work';
import { isCalendarDay } from '../../app/core/format/local-day';
import { CURRENT_SCREEN } from '../../app/core/navigation/current-screen';
import { ApiService } from '../../common/api.service';
import { type QueryValue, ServerHttp } from '../../common/http/server-http';
import { LocalStorageService } from '../../common/storage/local-storage.service';
import {
  apiFormattedDate,
  DayWorkflow,
  type WorkflowSubtask,
  type WorkflowTask,
} from './day-workflow';

/**
 * The subtasks of one task, ticked off one by one with the requests of the earlier lists. No state leads here:
 * `tab.checklist-items` shows the present ones.
 */
@Injectable()
export class ChecklistSubtasksController {
  private readonly http = inject(ServerHttp);
  private readonly api = inject(ApiService);
  private readonly storage = inject(LocalStorageService);
  private readonly work = inject(ScreenWork);
  private readonly day = inject(DayWorkflow);
  private readonly place = inject(CURRENT_SCREEN).params as {
    taskId: string;
    selectedCompanyId: string;
    selectedDate: string;
  };

  readonly taskId = this.place.taskId;
  readonly selectedCompanyId = this.place.selectedCompanyId;
  readonly task = signal<WorkflowTask | null>(null);

  /** At every entry. */
  async beforeEnter(): Promise<void> {
    this.task.set(this.listed());
    // With the task at hand from the list, no request is needed.
    if (this.task()) return;
    const query = {
      companyId: this.storage.get('currentCompanyId'),
      workflowTaskId: this.taskId,
      date: this.date(),
    };
    try {
      this.task.set(await this.work.cover(() => this.get<WorkflowTask>('getWorkflowTask', query)));
    } catch {
      // The task stays null after this.
      this.work.say({ text: 'GET failed!' });
    }
  }

  /** The subtask changes with the answer. */
  async toggle({ id: subtaskId, name, complete, resultId }: WorkflowSubtask): Promise<void> {
    const { selectedCompanyId: companyId } = this;
    const personId = this.storage.get('currentPersonId');
    const date = this.date();
    const mark = async () => {
      // Undoing needs the id of the stored result, which marking as done brings along in its
      // answer. The person is called `userId` in one request and `personId` in the other.
      const now = complete
        ? await this.get<WorkflowSubtask>('markUncomplete', {
            subtaskResultId: resultId,
            companyId,
            subtaskId,
            date,
            userId: personId,
          })
        : await this.get<WorkflowSubtask>('markComplete', { companyId, personId, subtaskId, date });
      // Reached only once the request has succeeded, so a failed one leaves the subtask as it was.
      this.show(subtaskId, now);
    };
    await this.work.change(mark, errorPopup(`"${name}" could not be saved. Please try again.`));
  }

  /** Here, and in the list for the next entry. */
  private show(subtaskId: string, now: WorkflowSubtask): void {
    const { complete, resultId, completeTime, completePerson, note } = now;
    // Just the five fields of the result are taken over; id and name stay. A field absent from the
    // answer is undefined here and still overwrites the old value, so a `resultId` does not linger
    // after undoing.
    const result = { complete, resultId, completeTime, completePerson, note };
    const changed = (task: WorkflowTask): WorkflowTask => ({
      ...task,
      subtasks: task.subtasks?.map((one) => (one.id === subtaskId ? { ...one, ...result } : one)),
    });
    this.task.update((task) => task && changed(task));
    // A list that is not loaded stays null.
    this.day.tasks.record.update(
      (tasks) => tasks?.map((task) => (task.id === this.taskId ? changed(task) : task)) ?? null,
    );
  }

  /** The task as the list has it, if that is of the same day. */
  private listed(): WorkflowTask | null {
    // The same task has other results on another day, so a list of a different day must not be
    // used.
    if (apiFormattedDate(this.day.selectedDate()) !== this.date()) return null;
    return this.day.tasks.entries()?.find(({ id }) => id === this.taskId) ?? null;
  }

  private date(): string {
    const { selectedDate } = this.place;
    // Without a valid day in the parameters the business day counts: at 03:00 on 5 March 2027 that
    // is still the 4th, sent as "04/03/2027".
    return apiFormattedDate(isCalendarDay(selectedDate) ? selectedDate : this.day.businessDate());
  }

  private async get<T>(operation: string, params: Record<string, QueryValue>): Promise<T> {
    const url = this.api.getUrl(`workflow/${operation}`);
    return (await this.http.get<T>(url, { params })).data;
  }
}
