import { inject, Injectable, signal } from '@angular/core';
import { LoadedList } from '../../app/core/async/loaded-list';
import { calendarDay, Clock } from '../../app/core/clock';
import { ApiService } from '../../common/api.service';
import { forgetWithPerson } from '../../common/http/default-headers';
import { ServerHttp } from '../../common/http/server-http';
import { LocalStorageService } from '../../common/storage/local-storage.service';

/** A task as the service tells it to the earlier lists. */
export interface WorkflowTask {
  id: string;
  name: string;
  rank?: number;
  subtasks?: WorkflowSubtask[] | null;
}

export interface WorkflowSubtask {
  id: string;
  name?: string;
  complete?: boolean | null;
  /** Of what was done about it; none while it is open. */
  resultId?: string | null;
  completeTime?: string | null;
  completePerson?: string | null;
  note?: string | null;
}

export type WorkflowType = 'WORKFLOW' | 'CHECK_LIST';

const DAY_ENDS_AT = 4 * 60 * 60 * 1000;

/** The tasks of the current outlet's business day, which ends at 04:00 by the device's clock. */
@Injectable({ providedIn: 'root' })
export class DayWorkflow {
  private readonly http = inject(ServerHttp);
  private readonly api = inject(ApiService);
  private readonly clock = inject(Clock);
  private readonly storage = inject(LocalStorageService);

  readonly tasks = new LoadedList<WorkflowTask>();
  /** The day of the tasks, "yyyy-MM-dd". */
  readonly selectedDate = signal('');

  constructor() {
    forgetWithPerson(() => this.tasks.clear());
  }

  /** False when they could not be loaded. */
  load(type: WorkflowType): Promise<boolean> {
    const companyId = this.storage.get('currentCompanyId') ?? '';
    const date = this.businessDate();
    this.tasks.clear();
    this.selectedDate.set(date);
    return this.tasks.load(companyId, async () => {
      const params = { companyId, type, date: apiFormattedDate(date) };
      const url = this.api.getUrl('workflow/getWorkflow');
      return (await this.http.get<WorkflowTask[] | null>(url, { params })).data ?? [];
    });
  }

  businessDate(): string {
    return calendarDay(new Date(this.clock.now() - DAY_ENDS_AT));
  }
}

/** "yyyy-MM-dd" as the requests take it, "dd/MM/yyyy". */
export function apiFormattedDate(date: string): string {
  return date.split('-').reverse().join('/');
}
