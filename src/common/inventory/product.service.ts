/*
 * Searches the products of a whole corporate by sending the caller's search terms to the service
 * as query parameters.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import type { ProductType } from './inventory-product.service';

export interface CorporateProductRecord {
  id: string;
  description: string;
  productType: ProductType;
}

/** The products of a corporate, whatever outlet has them. */
@Injectable({ providedIn: 'root' })
export class ProductService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  searchProducts(
    corporateId: string,
    params: Record<string, QueryValue>,
  ): Promise<CorporateProductRecord[]> {
    // Encoding keeps the id a single path segment: "a/b" becomes "a%2Fb". The terms in `params`
    // travel apart from the path, unchanged by this method.
    const path = `inventory/products/corporate/${encodeURIComponent(corporateId)}`;
    return this.http.getList(this.api.getUrl(path), { params });
  }
}
