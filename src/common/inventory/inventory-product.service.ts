import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import type { DescribedRecord } from '../described-record';
import { type QueryValue, ServerHttp } from '../http/server-http';

/** Sold, kept in stock, made in the kitchen, or any one of several. */
export type ProductType = 'SALE' | 'INVENTORY' | 'BATCH' | 'POOL';

/** A product with all that the service knows of it; fields that the app does not know are kept. */
export interface InventoryProduct {
  id: string;
  description: string;
  stockCode?: string | null;
  /** In hours and minutes from the moment at which it is made. */
  shelfLife?: number | null;
  shelfLifeMinutes?: number | null;
  batchRequired?: boolean | null;
  productType?: ProductType | null;
  costPrice?: number | null;
  [field: string]: unknown;
}

/** A product as searches find it. */
export interface FoundProduct {
  id: string;
  description: string;
  /** The unit in which its stock is kept. */
  unitId: string;
  productType?: ProductType | null;
  /** Of one unit. */
  costPrice?: number | null;
  [field: string]: unknown;
}

/** What is set up of a product. */
export interface ProductSetUp {
  id: string;
  description: string;
  stockCode: string;
  companyId: string;
  unitId: string | null;
  inventoryUnitPackSize: number | null;
  inventoryItem: boolean | string;
}

/** What a category holds, or the top of its tree. */
export interface CategoryLevel {
  categories?: { id: string; description: string; parentCategoryId?: string | null }[] | null;
  products?: { id: string; description: string; productType: ProductType }[] | null;
}

/** The corporate's products. */
@Injectable({ providedIn: 'root' })
export class InventoryProductService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getProductV2ById(productId: string): Promise<InventoryProduct> {
    const url = this.api.getUrl(`inventory/v2/products/${encodeURIComponent(productId)}`);
    return this.http.getRecord<InventoryProduct>(url);
  }

  /** The corporate's products of some types, by a part of their name. */
  getProductByNameAndType(
    description: string,
    productType: readonly ProductType[],
  ): Promise<FoundProduct[]> {
    const params = { description, productType };
    return this.http.getList(this.api.getUrl('inventory/v2/products'), { params });
  }

  /** The top of the tree unless the filter names categories. */
  async getProductByCategoryTree(
    treeId: string,
    filter: { categoryIds?: readonly string[] },
  ): Promise<CategoryLevel> {
    const url = this.api.getUrl(`inventory/v2/products/tree/${encodeURIComponent(treeId)}`);
    return (await this.http.get<CategoryLevel | null>(url, { params: { ...filter } })).data ?? {};
  }

  /** Those of an outlet that the query describes. */
  async getProductsByCompany(
    companyId: string,
    query: Record<string, QueryValue>,
  ): Promise<FoundProduct[]> {
    const url = this.api.getUrl(`inventory/products/company/${encodeURIComponent(companyId)}`);
    return (await this.http.get<FoundProduct[] | null>(url, { params: query })).data ?? [];
  }

  /** Files it in the category. */
  async createProduct(categoryId: string, product: Omit<ProductSetUp, 'id'>): Promise<void> {
    await this.http.post(`${this.url(categoryId)}/create`, product);
  }

  async getProduct(productId: string): Promise<ProductSetUp | null> {
    const params = { view: 'STOCK_BASIC' };
    return (await this.http.get<ProductSetUp | null>(this.url(productId), { params })).data;
  }

  async updateProduct(productId: string, product: ProductSetUp): Promise<void> {
    await this.http.put(this.url(productId), product);
  }

  async deleteProduct(productId: string): Promise<void> {
    await this.http.delete(this.url(productId));
  }

  /** In which the corporate's products are measured. */
  getUnits(corporateId: string): Promise<DescribedRecord[]> {
    return this.http.getList(this.api.getUrl(`inventory/uom/${encodeURIComponent(corporateId)}`));
  }

  private url(id: string): string {
    return this.api.getUrl(`inventory/products/${encodeURIComponent(id)}`);
  }
}
