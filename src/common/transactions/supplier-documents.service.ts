import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import type { Transaction, TransactionLine } from './transaction-records';

/** What an outlet lets a person see and do of its purchases; what is missing is off. */
export interface PurchasingConfiguration {
  purchasingCanSeePricing?: boolean;
  purchasingShowPartnerNetGross?: boolean;
  purchasingEnforcePartnerNetGrossMatch?: boolean;
  purchasingCanApproveDelivery?: boolean;
  purchasingCanApproveReturn?: boolean;
  purchasingCanApproveTransferOut?: boolean;
}

/** A size in which a product comes: cases of packs of stock units. */
export interface ProductSize {
  caseSize: number | null;
  packSize: number | null;
  stockUnitId: string;
  stockUnitDescription: string;
  /** Of one such size. */
  defaultCost?: number | null;
}

export interface ProductUnit {
  id: string;
  description: string;
}

/** What a cost that was typed does to the standard cost of the product. */
export interface StandardCost {
  withinTolerance: boolean;
  calculatedStandardCost: number;
  stockUnitSize: number;
  stockUnitName: string;
}

/** Names the product of a document's line. */
export interface LineQuery {
  /** None for a document that the service does not have yet. */
  transactionId?: string | null;
  companyId: string;
  productId: string;
  transactiontypeId: string;
  partnerCompanyId: string;
}

const STANDARD_COST = '1600005';

/** What people need from the service while they write a supplier document. */
@Injectable({ providedIn: 'root' })
export class SupplierDocumentsService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  async getConfiguration(outletId: string, personId: string): Promise<PurchasingConfiguration> {
    const path = `TransactionServiceManager/configuration/${segments(outletId, personId)}`;
    return (await this.get<PurchasingConfiguration | null>(path)) ?? {};
  }

  /** Why goods go back to a supplier. */
  async getRefundReasons(
    corporateId: string,
    masterCompanyId: string,
  ): Promise<{ id: string; reason: string }[]> {
    const path = `refundReason/by-supplier/${segments(corporateId, masterCompanyId)}`;
    return this.list(path);
  }

  /** A document with all that the partner has, nothing booked yet. The service does not store it. */
  getNewDocument(query: {
    partnerCompanyId: string;
    companyId: string;
    typeId?: string;
  }): Promise<Transaction> {
    return this.record('TransactionServiceManager/transaction/order/new', query);
  }

  findProducts(
    outletId: string,
    query: { description: string; supplierId: string; notOrderable?: false },
  ): Promise<ProductUnit[]> {
    return this.list(`inventory/products/company/v2/${segments(outletId)}`, {
      view: 'BASIC',
      stockItem: 'true',
      discontinued: false,
      ...query,
    });
  }

  getNewLine(query: LineQuery): Promise<TransactionLine> {
    return this.record('TransactionServiceManager/transaction/line/new', { ...query });
  }

  getSizes(
    query: LineQuery | { partnerCompanyId: string; productId: string; transactionTypeId: string },
  ): Promise<ProductSize[]> {
    return this.list('TransactionServiceManager/transaction/line/casepackunits', { ...query });
  }

  getUnits(productId: string): Promise<ProductUnit[]> {
    return this.list('TransactionServiceManager/transaction/line/productunits', { productId });
  }

  /** With the amount that the service proposes. */
  getNewTaxLine(query: {
    transactionId?: string | null;
    companyId: string;
    transactionNetAmount: number | null;
    partnerCompanyId: string;
  }): Promise<TransactionLine> {
    return this.record('TransactionServiceManager/transaction/taxline/new', query);
  }

  /** What one unit of the product costs at present. */
  async getUnitCost(productId: string, unitId: string): Promise<number> {
    const path = `InventoryWebService/product/costs/${segments(productId)}`;
    const query = { unitId, packSize: 1 };
    return (await this.record<StandardCost>(path, query)).calculatedStandardCost;
  }

  /** Null for a product whose cost is not set by the corporate. */
  async getStandardCost(
    productId: string,
    query: { unitCost: string; caseSize: number; packSize: number; unitId?: string },
  ): Promise<StandardCost | null> {
    const { costCalculationMethod } = await this.record<{ costCalculationMethod?: unknown }>(
      `inventory/products/${segments(productId)}`,
      { view: 'STOCK_BASIC' },
    );
    if (String(costCalculationMethod) !== STANDARD_COST) return null;
    return this.record<StandardCost>(
      `InventoryWebService/product/costs/${segments(productId)}`,
      query,
    );
  }

  private async get<T>(path: string, params?: Record<string, QueryValue>): Promise<T> {
    return (await this.http.get<T>(this.api.getUrl(path), { params })).data;
  }

  private async list<T>(path: string, params?: Record<string, QueryValue>): Promise<T[]> {
    const answer = await this.get<T[] | null>(path, params);
    return Array.isArray(answer) ? answer : [];
  }

  private record<T extends object>(path: string, params: Record<string, QueryValue>): Promise<T> {
    return this.http.getRecord<T>(this.api.getUrl(path), { params });
  }
}

function segments(...ids: string[]): string {
  return ids.map(encodeURIComponent).join('/');
}
