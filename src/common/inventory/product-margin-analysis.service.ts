/*
 * Reads margin figures from the service: the category trees of a corporate, and the cost and
 * selling margins of a single product. Both methods put one encoded id at the end of an
 * `inventory/margins` path, let `ApiService` make the address of it and hand the fetch to
 * `ServerHttp`. Nothing is kept between calls.
 */
import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { ServerHttp } from '../http/server-http';

export interface CategoryTree {
  id: string;
  name: string;
}

export interface PriceLevel {
  sellingPrice: number;
  costPrice: number;
  margin: number;
  /** A fraction: 0.25 for a quarter. */
  marginPercent: number;
  sellingPriceExcludingTax: number;
}

/** What a product costs and earns. */
export interface ProductAnalysis {
  productDescription?: string | null;
  plu?: string | null;
  baseCost?: number | null;
  modifierAverageCost?: number | null;
  totalCost?: number | null;
  components?:
    | {
        description: string;
        quantity?: number | null;
        unit?: string | null;
        cost?: number | null;
      }[]
    | null;
  /** One entry for each outlet. */
  productSellingMargins?: { outletName: string; priceLevels?: PriceLevel[] | null }[] | null;
}

@Injectable({ providedIn: 'root' })
export class ProductMarginAnalysisService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** The trees in which the corporate files its products. */
  getAllCategories(corporateId: string): Promise<CategoryTree[]> {
    const path = `inventory/margins/categories/${encodeURIComponent(corporateId)}`;
    return this.http.getList(this.api.getUrl(path));
  }

  /**
   * Only `components` and `productSellingMargins`, and the `priceLevels` within an outlet's entry,
   * hold lists, and each may be null or absent, so check before looping over them.
   */
  async getProductAnalysis(productId: string): Promise<ProductAnalysis> {
    const path = `inventory/margins/product/${encodeURIComponent(productId)}`;
    return this.http.getRecord<ProductAnalysis>(this.api.getUrl(path));
  }
}
