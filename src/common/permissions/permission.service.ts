import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { ServerHttp } from '../http/server-http';

/** What somebody may do in the service. */
export interface RoleRecord extends DescribedRecord {
  /** The smaller, the more the role may do. */
  roleRank: number;
}

/** The roles of a corporate, and who has them. */
@Injectable({ providedIn: 'root' })
export class PermissionService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Every role of the corporate. */
  getAllRolesV1(): Promise<RoleRecord[]> {
    return this.http.getList(this.url('roles'));
  }

  getEmployeeRoles(personId: string): Promise<RoleRecord[]> {
    return this.http.getList(this.url('roles', 'person', personId));
  }

  async saveEmployeeRole(personId: string, role: RoleRecord): Promise<void> {
    await this.http.post(this.url('roles', 'person', personId), role);
  }

  async removeEmployeeRole(personId: string, roleId: string): Promise<void> {
    await this.http.delete(this.url('roles', 'person', personId, roleId));
  }

  private url(...segments: string[]): string {
    return this.api.getUrl(['permission', ...segments.map(encodeURIComponent)].join('/'));
  }
}
