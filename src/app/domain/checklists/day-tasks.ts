import { inject, Injectable } from '@angular/core';
import { ChecklistsService } from '../../../common/checklists/checklists.service';
import { LocalStorageService } from '../../../common/storage/local-storage.service';
import { inTime } from '../../core/async/in-time';
import { BusinessDates } from '../outlets/business-dates';
import type { OpenTask } from './open-task';
import { TaskResults } from './task-results';

/** The tasks of an outlet's business day, as the person has them. */
@Injectable({ providedIn: 'root' })
export class DayTasks {
  private readonly checklists = inject(ChecklistsService);
  private readonly dates = inject(BusinessDates);
  private readonly results = inject(TaskResults);
  private readonly storage = inject(LocalStorageService);

  async read(companyId: string, type: 'CHECK_LIST' | 'HACCP_TASKS'): Promise<OpenTask[]> {
    const personId = this.storage.get('currentPersonId');
    const corporateId = this.storage.get('currentCorporateId');
    // What was ticked a moment ago would come back as still to be done.
    const answered = inTime(this.results.answered());
    const [date] = await Promise.all([this.dates.of(companyId), answered]);
    const reader = { companyId, personId, date };
    const tasks = await this.checklists.getCheckLists({ ...reader, corporateId, type });
    return tasks.map((task) => ({ ...reader, task }));
  }
}
