import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

export interface Supplier {
  /** Its id as a partner of this outlet: it has another one for each outlet. */
  id: string;
  name: string;
  /** The same for all outlets of the corporate. */
  masterCompanyId?: string;
  [field: string]: unknown;
}

/** Whom an outlet invoices. */
export interface CustomerPartner {
  id: string;
  name: string;
}

export interface PartnerOutlet {
  id: string;
  name: string;
}

@Injectable({ providedIn: 'root' })
export class SuppliersService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Who delivers to an outlet. */
  async getSuppliers(ownerCompanyId: string): Promise<Supplier[]> {
    const url = this.api.getUrl('InventoryWebService/partners/suppliers');
    const { data } = await this.http.get<Supplier[] | null>(url, { params: { ownerCompanyId } });
    return data ?? [];
  }

  /** Whom an outlet invoices. Who buys on account in a cash-up is another list. */
  getCustomers(ownerCompanyId: string): Promise<CustomerPartner[]> {
    const url = this.api.getUrl('InventoryWebService/partners/customers');
    return this.http.getList(url, { params: { ownerCompanyId } });
  }

  /** The outlets to which an outlet can give goods. */
  async getPartnerOutlets(companyId: string): Promise<PartnerOutlet[]> {
    const url = this.api.getUrl('InventoryWebService/partners/outlets');
    const { data } = await this.http.get<PartnerOutlet[] | null>(url, { params: { companyId } });
    return data ?? [];
  }
}
