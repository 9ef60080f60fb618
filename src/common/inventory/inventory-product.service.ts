import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, RequestFailure, ServerHttp } from '../http/server-http';

/** A product with all that the service knows of it; fields that the app does not know are kept. */
export interface InventoryProduct {
  id: string;
  description: string;
  stockCode?: string | null;
  /** In hours and minutes from the moment at which it is made. */
  shelfLife?: number | null;
  shelfLifeMinutes?: number | null;
  batchRequired?: boolean | null;
  [field: string]: unknown;
}

/** A product as searches find it. */
export interface FoundProduct {
  id: string;
  description: string;
  /** The unit in which its stock is kept. */
  unitId: string;
  [field: string]: unknown;
}

/** The corporate's products. */
@Injectable({ providedIn: 'root' })
export class InventoryProductService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getProductV2ById(productId: string): Promise<InventoryProduct> {
    const url = this.api.getUrl(`inventory/v2/products/${encodeURIComponent(productId)}`);
    const { data, status, statusText } = await this.http.get<InventoryProduct | null>(url);
    if (!data) throw new RequestFailure(status, statusText, null, 'The answer is empty');
    return data;
  }

  /** Those of an outlet that the query describes. */
  async getProductsByCompany(
    companyId: string,
    query: Record<string, QueryValue>,
  ): Promise<FoundProduct[]> {
    const url = this.api.getUrl(`inventory/products/company/${encodeURIComponent(companyId)}`);
    return (await this.http.get<FoundProduct[] | null>(url, { params: query })).data ?? [];
  }
}
