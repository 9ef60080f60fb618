import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

@Injectable({ providedIn: 'root' })
export class DepartmentsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getCompanyDepartments(companyId: string): Promise<DescribedRecord[]> {
    const url = this.api.getUrl(`hrm/departments/${encodeURIComponent(companyId)}`);
    return (await this.http.get<DescribedRecord[] | null>(url)).data ?? [];
  }
}
