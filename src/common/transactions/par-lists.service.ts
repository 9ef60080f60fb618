import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** What an outlet wants to have in stock, for one occasion. */
export interface ParList {
  id: string;
  name: string;
  /** Missing in lists of par lists. */
  products?: ParListProduct[];
  [field: string]: unknown;
}

export interface ParListProduct {
  productId: string;
  /** The par level. */
  maxLevel: number | null;
  reorderLevel: number | null;
  [field: string]: unknown;
}

@Injectable({ providedIn: 'root' })
export class ParListsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getParLists(companyId: string): Promise<ParList[]> {
    const url = this.api.getUrl(`inventory/parLists/company/${encodeURIComponent(companyId)}`);
    return (await this.http.get<ParList[] | null>(url)).data ?? [];
  }

  async getParListsByListId(parListId: string): Promise<ParList | null> {
    const url = this.api.getUrl(`inventory/parLists/${encodeURIComponent(parListId)}`);
    return (await this.http.get<ParList | null>(url)).data;
  }
}
