import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

@Injectable({ providedIn: 'root' })
export class DepartmentsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getCompanyDepartments(companyId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.api.getUrl(`hrm/departments/${encodeURIComponent(companyId)}`));
  }
}
