import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type RequestOptions, ServerHttp } from '../http/server-http';
import type { CustomerCompany, PosSiteItem } from './cash-records';

/** The tills and customers of the outlets, for cash-ups and for others who need their names. */
@Injectable({ providedIn: 'root' })
export class OSDManagerService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The tills and card terminals of an outlet, in the order in which they are shown. */
  getPosSiteItems(
    companyId: string,
    options: Pick<RequestOptions, 'cache'> = {},
  ): Promise<PosSiteItem[]> {
    return this.list(`OSDCashManager/posSiteItems/${encodeURIComponent(companyId)}`, options);
  }

  /** Who may buy from an outlet on account. */
  async getAccountCustomers(companyId: string): Promise<CustomerCompany[]> {
    const customers = await this.getCustomers(companyId, 'BASIC');
    return customers.filter(({ disontinued }) => disontinued !== true);
  }

  /** Every customer company of an outlet, discontinued ones too. */
  getCustomers(ownerCompanyId: string, view?: 'BASIC'): Promise<CustomerCompany[]> {
    const params = { companyType: 'CUSTOMER', ownerCompanyId, view };
    return this.list('companies', { params });
  }

  /** Only the status 200 brings records. */
  private async list<T>(path: string, options: RequestOptions): Promise<T[]> {
    const { data, status } = await this.http.get<T[] | null>(this.api.getUrl(path), options);
    return status === 200 ? (data ?? []) : [];
  }
}
