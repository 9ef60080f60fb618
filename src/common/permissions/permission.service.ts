import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

@Injectable({ providedIn: 'root' })
export class PermissionService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Every role of the corporate. */
  async getAllRolesV1(): Promise<DescribedRecord[]> {
    const { data } = await this.http.get<DescribedRecord[] | null>(
      this.api.getUrl('permission/roles'),
    );
    return data ?? [];
  }
}
