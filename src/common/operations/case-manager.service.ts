import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, ServerHttp } from '../http/server-http';
import type { CasePerson, TrackedCase } from './case-records';

/** The cases of the request tracker. They are written through the gateway. */
@Injectable({ providedIn: 'root' })
export class CaseManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Those of every outlet that the person may see. */
  getCases(): Promise<Reply<TrackedCase[] | null>> {
    return this.http.get(this.api.getUrl('operations/cases'));
  }

  getCasePersons(options: { companyId: string }): Promise<Reply<CasePerson[] | null>> {
    return this.http.get(this.api.getUrl('operations/cases/persons'), { params: { ...options } });
  }

  async deleteCase(id: string): Promise<void> {
    await this.http.delete(this.api.getUrl(`operations/cases/${encodeURIComponent(id)}`));
  }
}
