import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

/** What is set up of a supplier. */
export interface SupplierRecord {
  id: string;
  name: string;
  code?: string | null;
  email?: string | null;
  phone?: string | null;
  contactName?: string | null;
  web?: string | null;
  address1?: string | null;
  address2?: string | null;
  address3?: string | null;
  address4?: string | null;
  address5?: string | null;
  discontinued: boolean;
  typeId: number | string;
}

/** A product as a supplier sells it. */
export interface SupplierProduct {
  id: string;
  productId: string;
  /** The supplier's id. */
  companyId: string;
  unitId: string | null;
  caseSize: number | string | null;
  packSize: number | string | null;
  cost: number | string | null;
  productDescription?: string | null;
  unitDescription?: string | null;
}

/** The records of an outlet's suppliers, and their price lists. */
@Injectable({ providedIn: 'root' })
export class SupplierRecordsClient {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Those that still deliver. */
  suppliers(outletId: string): Promise<SupplierRecord[]> {
    const params = { includeDiscontinued: false, view: 'SUPPLIER' };
    return this.http.getList(this.url(outletId), { params });
  }

  async supplier(outletId: string, supplierId: string): Promise<SupplierRecord | null> {
    return (await this.http.get<SupplierRecord | null>(this.url(outletId, supplierId))).data;
  }

  async createSupplier(outletId: string, supplier: Omit<SupplierRecord, 'id'>): Promise<void> {
    await this.http.post(this.url(outletId), supplier);
  }

  async updateSupplier(outletId: string, id: string, supplier: SupplierRecord): Promise<void> {
    await this.http.put(this.url(outletId, id), supplier);
  }

  async deleteSupplier(outletId: string, supplierId: string): Promise<void> {
    await this.http.delete(this.url(outletId, supplierId));
  }

  products(outletId: string, supplierId: string): Promise<SupplierProduct[]> {
    return this.http.getList(this.url(outletId, supplierId, 'products'));
  }

  async product(outletId: string, supplierId: string, id: string): Promise<SupplierProduct | null> {
    const url = this.url(outletId, supplierId, 'products', id);
    return (await this.http.get<SupplierProduct | null>(url)).data;
  }

  async createProduct(
    outletId: string,
    supplierId: string,
    product: Omit<SupplierProduct, 'id'>,
  ): Promise<void> {
    await this.http.post(this.url(outletId, supplierId, 'products'), product);
  }

  async updateProduct(
    outletId: string,
    supplierId: string,
    id: string,
    product: SupplierProduct,
  ): Promise<void> {
    await this.http.put(this.url(outletId, supplierId, 'products', id), product);
  }

  async deleteProduct(outletId: string, supplierId: string, id: string): Promise<void> {
    await this.http.delete(this.url(outletId, supplierId, 'products', id));
  }

  private url(...path: string[]): string {
    return this.api.getUrl(['companies/supplier', ...path.map(encodeURIComponent)].join('/'));
  }
}
