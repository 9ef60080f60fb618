import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type Reply, ServerHttp } from '../http/server-http';
import type { LabelCategory, LabelProduct } from './label-products';

/** The products that outlets put labels on, by category. */
@Injectable({ providedIn: 'root' })
export class InventoryCategoryService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getCategoryByCompanyId(
    companyId: string,
    includeInventory: boolean,
  ): Promise<Reply<LabelCategory[] | null>> {
    return this.http.get(this.url('categories', companyId), { params: { includeInventory } });
  }

  /** Of all categories when none is given. */
  getProductsByCompanyIdAndCategoryId(
    companyId: string,
    categoryId: string | null,
    includeInventory: boolean,
  ): Promise<Reply<LabelProduct[] | null>> {
    const params = { categoryId, includeInventory };
    return this.http.get(this.url('products', companyId), { params });
  }

  /** Searches one tree of categories, or everything that the tree is part of. */
  async getProductByCategoryTree(
    treeId: string,
    searchTerms: readonly string[],
    everywhere: boolean,
  ): Promise<{ products?: LabelProduct[] | null } | null> {
    const params = { searchTerm: searchTerms.join(' '), everywhere };
    const url = this.url('search', treeId);
    return (await this.http.get<{ products?: LabelProduct[] } | null>(url, { params })).data;
  }

  /** Whether the product gets no more labels. */
  async removeLabelProduct(productId: string): Promise<boolean> {
    const { data } = await this.http.delete<{ success?: boolean } | null>(
      this.url('products', productId),
    );
    return data?.success === true;
  }

  private url(kind: string, id: string): string {
    return this.api.getUrl(`inventory/labels/${kind}/${encodeURIComponent(id)}`);
  }
}
