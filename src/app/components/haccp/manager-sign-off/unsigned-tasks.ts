import { inject, Injectable } from '@angular/core';
import type { TaskRecord } from '../../../../common/checklists/checklist-records';
import { ChecklistsService } from '../../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../../common/storage/local-storage.service';
import { isDone, type OpenTask } from '../../../domain/checklists/open-task';
import { BusinessDates } from '../../../domain/outlets/business-dates';

/** The food safety tasks of a business day that no manager has signed off. */
@Injectable({ providedIn: 'root' })
export class UnsignedTasks {
  private readonly checklists = inject(ChecklistsService);
  private readonly dates = inject(BusinessDates);
  private readonly storage = inject(LocalStorageService);

  /** Of today unless said. */
  async download(companyId: string, date?: string): Promise<OpenTask[]> {
    const personId = this.storage.get('currentPersonId');
    const reader = { companyId, personId, date: date ?? (await this.dates.of(companyId)) };
    const corporateId = this.storage.get('currentCorporateId');
    const query = { ...reader, corporateId, type: 'HACCP_TASKS' as const };
    const tasks = await this.checklists.getUnsignedTasks(query);
    return tasks.map((task) => ({ ...reader, task }));
  }

  /** With all their sub-tasks, done or not. They are of the same day. */
  async signOff(tasks: readonly OpenTask[]): Promise<void> {
    const subTasks = tasks.flatMap(({ task }) => task.subTasks ?? []);
    await this.checklists.signOff(subTasks, tasks[0]);
  }
}

/** Nothing is left out: a manager also signs off what others don't see. */
export function subTaskCounts(tasks: readonly TaskRecord[]): { total: number; completed: number } {
  const subTasks = tasks.flatMap((task) => task.subTasks ?? []);
  return { total: subTasks.length, completed: subTasks.filter(isDone).length };
}
