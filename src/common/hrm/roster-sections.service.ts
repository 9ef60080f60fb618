/*
 * Reads roster sections, either one by its id or all those listed for an outlet.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { RosterSection } from './roster-records';

/** The parts into which the outlets' rosters are divided. */
@Injectable({ providedIn: 'root' })
export class RosterSectionsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getSection(id: string): Promise<RosterSection | null> {
    const url = this.api.getUrl(`hrm/sections/${encodeURIComponent(id)}`);
    // Null is passed on, so callers must allow for a section that the answer does not hold.
    return (await this.http.get<RosterSection | null>(url)).data;
  }

  getCompanySections(companyId: string): Promise<RosterSection[]> {
    // Goes through `getList` where the single read uses `get`, and the id is encoded to stay one
    // path segment.
    return this.http.getList(
      this.api.getUrl(`hrm/sections/company/${encodeURIComponent(companyId)}`),
    );
  }
}
