import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

@Injectable({ providedIn: 'root' })
export class JobService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Every job of the corporate. */
  getJobsFull(corporateId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.api.getUrl(`hrm/jobs/${encodeURIComponent(corporateId)}`));
  }
}
