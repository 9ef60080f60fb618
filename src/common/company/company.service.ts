/*
 * Requests the outlets allowed to one person, whose id is encoded to stay a single path segment,
 * and returns the reply's body as it came, without a fallback list.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';
import type { Outlet } from '../outlet';

@Injectable({ providedIn: 'root' })
export class CompanyService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Every outlet that the person may use. */
  async getAllAllowedCompanies(personId: string): Promise<Outlet[]> {
    const url = this.api.getUrl(`permission/allowedCompanies/${encodeURIComponent(personId)}`);
    return (await this.http.get<Outlet[]>(url)).data;
  }
}
