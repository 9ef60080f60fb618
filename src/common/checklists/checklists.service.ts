import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { idAsReceived } from '../record-json';
import type {
  FilteredItem,
  SubTaskRecord,
  SubTaskResult,
  TaskFilter,
  TaskList,
  TaskRecord,
} from './checklist-records';

/** For whom and for which business date, "yyyy-MM-dd", tasks are read. */
export interface TaskReader {
  companyId: string;
  personId: string | null;
  date: string;
}

/** Tasks with their sub-tasks, results and filters. Each operation is one request and gives its records. */
@Injectable({ providedIn: 'root' })
export class ChecklistsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getCheckLists(
    query: TaskReader & { corporateId: string | null; type: TaskList },
  ): Promise<TaskRecord[]> {
    return (await this.get<TaskRecord[] | null>('tasks', { ...query })) ?? [];
  }

  /** Those that no manager has signed off. */
  async getUnsignedTasks(
    query: TaskReader & { corporateId: string | null; type: TaskList },
  ): Promise<TaskRecord[]> {
    return (await this.get<TaskRecord[] | null>('tasks/approved/false', { ...query })) ?? [];
  }

  /** A manager approves what was done, and what was not. */
  async signOff(subTasks: readonly SubTaskRecord[], reader: TaskReader): Promise<void> {
    const { companyId, personId, date } = reader;
    const subTaskIds = subTasks.map((subTask) => idAsReceived(subTask, 'id'));
    await this.post('sign-off', { date, companyId, subTaskIds, taskIds: [] }, { personId });
  }

  /** The task with its sub-tasks. */
  getSubTasks(taskId: string, { companyId, personId, date }: TaskReader): Promise<TaskRecord> {
    return this.get(`tasks/${encodeURIComponent(taskId)}/subtasks`, { companyId, personId, date });
  }

  getTask(id: string): Promise<TaskRecord | null> {
    return this.get(`tasks/${encodeURIComponent(id)}`);
  }

  getSubTask(id: string): Promise<SubTaskRecord | null> {
    return this.get(`subtasks/${encodeURIComponent(id)}`);
  }

  /** A new one has no id yet. Stored when the answer has one. */
  saveTask(task: Partial<TaskRecord>, workflowType: TaskList): Promise<{ id?: string } | null> {
    return this.post('tasks', task, { workflowType });
  }

  saveSubTask(subTask: Partial<SubTaskRecord>): Promise<{ id?: string } | null> {
    return this.post('subtasks', subTask);
  }

  deleteTask(id: string): Promise<{ deleted?: boolean } | null> {
    return this.delete(`tasks/${encodeURIComponent(id)}`);
  }

  deleteSubTask(id: string): Promise<{ id?: string; deleted?: boolean } | null> {
    return this.delete(`subtasks/${encodeURIComponent(id)}`);
  }

  /** The whole list, each with its place as `rank`. */
  async reorderTasks(tasks: readonly TaskRecord[]): Promise<void> {
    await this.post('tasks/order', tasks);
  }

  async reorderSubtasks(subTasks: readonly SubTaskRecord[]): Promise<void> {
    await this.post('subtasks/order', subTasks);
  }

  createSubTaskResult(result: SubTaskResult): Promise<SubTaskResult | null> {
    return this.post('results', result);
  }

  async updateSubTaskResult(id: string, result: SubTaskResult): Promise<SubTaskResult | null> {
    const url = this.url(`results/${encodeURIComponent(id)}`);
    return (await this.http.put<SubTaskResult | null>(url, result)).data;
  }

  /** Codes such as "ROSTER_SECTION". */
  async getFilterTypes(): Promise<string[]> {
    return (await this.get<string[] | null>('filters/types')) ?? [];
  }

  async getFiltersForTaskV2(id: string, type: FilteredItem): Promise<TaskFilter[]> {
    const path = `filters/${type}/${encodeURIComponent(id)}`;
    return ((await this.get<TaskFilter[] | null>(path)) ?? []).map(withValueId);
  }

  /** The filter's value is the record that it names. */
  async addFilter(
    filter: Pick<TaskFilter, 'filterTaskType' | 'filterTaskId' | 'filterType'>,
    value: { id: string },
  ): Promise<TaskFilter | null> {
    const record = { ...filter, filterValue: idAsReceived(value, 'id') };
    const added = await this.post<TaskFilter | null>('filters', record);
    return added && withValueId(added);
  }

  /** An empty answer says that the filter is still there. */
  deleteFilter(id: string): Promise<unknown> {
    return this.delete(`filters/${encodeURIComponent(id)}`);
  }

  private async get<T>(path: string, params?: Record<string, QueryValue>): Promise<T> {
    return (await this.http.get<T>(this.url(path), { params })).data;
  }

  private async post<T>(
    path: string,
    body: object,
    params?: Record<string, QueryValue>,
  ): Promise<T> {
    return (await this.http.post<T>(this.url(path), body, { params })).data;
  }

  private async delete<T>(path: string): Promise<T> {
    return (await this.http.delete<T>(this.url(path))).data;
  }

  private url(path: string): string {
    return this.api.getUrl(`checklists/${path}`);
  }
}

/** The field holds an id, though its name does not say so. */
function withValueId(filter: TaskFilter): TaskFilter {
  return { ...filter, filterValue: String(filter.filterValue ?? '') };
}
