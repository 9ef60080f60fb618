import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

/** What is chosen about the visa of somebody who works abroad. */
@Injectable({ providedIn: 'root' })
export class EmployeeVisasService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getVisaTypes(): Promise<DescribedRecord[]> {
    return this.http.getList(this.api.getUrl('hrm/visas/types'));
  }

  /** The documents that show that somebody may work here. */
  getEligibilityProof(): Promise<DescribedRecord[]> {
    return this.http.getList(this.api.getUrl('hrm/visas/eligibilityProofs'));
  }
}
