import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';

export interface ProductCategory {
  id: string;
  description: string;
}

/** What is set up of a category. */
export interface CategorySetUp extends ProductCategory {
  treeId: string;
  code: string;
  parentCategoryId: string;
  companyId: string;
  path: string;
}

/** The trees in which outlets file their products. */
@Injectable({ providedIn: 'root' })
export class ProductCategoriesClient {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Those at the top of the tree, below a `parent`, or with a text in their `description`. */
  find(
    treeId: string,
    query: { parent?: string; description?: string } = {},
  ): Promise<ProductCategory[]> {
    const params: Record<string, QueryValue> = { view: 'BASIC', ...query };
    return this.http.getList(this.url('tree', treeId), { params });
  }

  async create(category: Omit<CategorySetUp, 'id' | 'path'>): Promise<void> {
    await this.http.post(this.url('create'), category);
  }

  async get(categoryId: string): Promise<CategorySetUp | null> {
    return (await this.http.get<CategorySetUp | null>(this.url(categoryId))).data;
  }

  async update(categoryId: string, category: CategorySetUp): Promise<void> {
    await this.http.put(this.url(categoryId), category);
  }

  async delete(categoryId: string): Promise<void> {
    await this.http.delete(this.url(categoryId));
  }

  private url(...path: string[]): string {
    return this.api.getUrl(['inventory/categories', ...path.map(encodeURIComponent)].join('/'));
  }
}
