import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** The sub-task's result, in fewer words than its record has. */
export interface Completion {
  complete: boolean;
  resultId: string;
  completeTime: string;
  completeDateTime: string;
  /** First and last name. */
  completePerson: string;
  note: string | null;
}

/** Completes the sub-tasks whose work another screen has done. */
@Injectable({ providedIn: 'root' })
export class WorkflowService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** `date` is the business date, "dd/MM/yyyy". */
  async markComplete(
    subTaskId: string,
    personId: string,
    companyId: string,
    date: string,
  ): Promise<Completion | null> {
    const url = this.api.getUrl(`workflow/subtasks/${encodeURIComponent(subTaskId)}/complete`);
    return (await this.http.post<Completion | null>(url, { personId, companyId, date })).data;
  }
}
