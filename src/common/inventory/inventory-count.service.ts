import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, type Reply, ServerHttp } from '../http/server-http';
import type {
  CorporateProduct,
  CountableProduct,
  CountAnswer,
  CountDocument,
  CountHeader,
  CountLine,
  CountResult,
  CountType,
  LiveStock,
  SentCount,
  WasteCount,
} from './count-records';

/** Stock counts and stock figures at the service. Each operation is one request, and fails with a `RequestFailure`. */
@Injectable({ providedIn: 'root' })
export class InventoryCountClient {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  // Counts

  countTypes(corporateId: string): Promise<CountType[]> {
    return this.list('InventoryWebService/inventory/count/types', { corporateId });
  }

  wasteTypes(corporateId: string): Promise<CountType[]> {
    return this.list('InventoryWebService/inventory/waste/types', { corporateId });
  }

  /** The outlet's submitted counts, latest first; of every type when none is given. */
  counts(companyId: string, countTypeId?: string | null, timeout?: number): Promise<CountHeader[]> {
    const query = { companyId, countTypeId };
    return this.list('InventoryWebService/inventory/count/list', query, timeout);
  }

  /** The outlet's submitted waste counts, of every type when it is empty. */
  wasteCounts(companyId: string, countTypeId: string, timeout?: number): Promise<WasteCount[]> {
    const query = { companyId, countTypeId };
    return this.list('InventoryWebService/inventory/waste/list', query, timeout);
  }

  /** A count to fill in, with everything that the outlet counts. */
  newCount(query: {
    companyId: string;
    userId: string;
    countTypeId: string;
    /** Local "yyyy-MM-ddTHH:mm:ss" of a timed count. */
    countedDateTime?: string;
  }): Promise<CountDocument> {
    return this.document('InventoryWebService/v2/inventory/count/new', query);
  }

  /** A submitted count. */
  count(countId: string): Promise<CountDocument> {
    return this.document('InventoryWebService/v2/inventory/count', { countId });
  }

  /** Not saved yet when this resolves: the answer tells. */
  saveCount(count: SentCount): Promise<Reply<CountAnswer | null>> {
    const url = this.api.getUrl('InventoryWebService/v2/inventory/count');
    // With what the submission looks up before, a person waits no longer than a minute.
    return this.http.post(url, count, { timeout: 45_000 });
  }

  /** Saves a count made of several submitted ones, or an earlier one. */
  async saveMergedCount(count: SentCount): Promise<CountAnswer | null> {
    const url = this.api.getUrl('InventoryWebService/inventory/count');
    return (await this.http.post<CountAnswer | null>(url, count)).data;
  }

  /** A count in its earlier form, a new one or one that was submitted. */
  earlierCount(
    query: { countId: string } | { companyId: string; countTypeId: string },
  ): Promise<CountDocument> {
    const path = 'InventoryWebService/inventory/count';
    return this.document('countId' in query ? path : `${path}/new`, query);
  }

  // Products to add to a count

  countableProducts(query: {
    stockCountType: string;
    companyId: string;
    searchTerm: string;
  }): Promise<CountableProduct[]> {
    return this.list('inventory/counting/stock-take/products', query);
  }

  /** Finds the outlet's stock items, for counts of any type. */
  stockItems(companyId: string, description: string): Promise<CountableProduct[]> {
    return this.list(`inventory/products/company/${encodeURIComponent(companyId)}`, {
      view: 'BASIC',
      stockItem: 'true',
      includableInStockTake: 'true',
      description,
    });
  }

  /** Puts a product into a stock location and tells the placement's id, when the service sends it. */
  async placeProduct(placement: {
    companyId: string;
    locationId: string;
    productId: string;
  }): Promise<string | undefined> {
    const path = `inventory/productLocations/${encodeURIComponent(placement.locationId)}/products`;
    const record = { ...placement, id: null, itemOrder: -1 };
    const url = this.api.getUrl(path);
    const saved = (await this.http.post<{ id?: string | null } | null>(url, record)).data;
    return saved?.id || undefined;
  }

  /** The count line of a product in a location. */
  countLine(
    place:
      { productLocationId: string } | { companyId: string; productId: string; locationId: string },
  ): Promise<CountLine> {
    return this.record('InventoryWebService/inventory/count/line', place);
  }

  // Stock figures

  async findProducts(corporateId: string, searchTerm: string): Promise<CorporateProduct[]> {
    const path = 'InventoryWebService/inventory/list/corporate/search';
    const query = { corporateId, searchTerm };
    return (await this.record<{ products?: CorporateProduct[] }>(path, query)).products ?? [];
  }

  /** One entry for each outlet of the corporate. */
  async liveStock(productId: string): Promise<LiveStock[]> {
    const path = 'InventoryWebService/inventory/live/product';
    // The service adds up every outlet first.
    const answer = await this.record<{ items?: LiveStock[] }>(path, { productId }, 60_000);
    return answer.items ?? [];
  }

  latestResults(corporateId: string): Promise<CountResult[]> {
    const path = 'InventoryWebService/inventory/results/mostrecent/corporate';
    return this.list(path, { corporateId });
  }

  private async list<T>(
    path: string,
    params: Record<string, QueryValue>,
    timeout?: number,
  ): Promise<T[]> {
    return (await this.http.get<T[] | null>(this.api.getUrl(path), { params, timeout })).data ?? [];
  }

  private async document(path: string, params: Record<string, QueryValue>): Promise<CountDocument> {
    const count = await this.record<CountDocument>(path, params);
    return { ...count, locations: count.locations ?? [], countLines: count.countLines ?? [] };
  }

  private async record<T extends object>(
    path: string,
    params: Record<string, QueryValue>,
    timeout?: number,
  ): Promise<T> {
    return this.http.getRecord<T>(this.api.getUrl(path), {
      params,
      timeout,
    });
  }
}
