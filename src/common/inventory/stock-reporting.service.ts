import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type QueryValue, ServerHttp } from '../http/server-http';
import { slashDate } from '../slash-date';

/** By how much the stock of a product differs from what sales and waste explain. */
export interface StockVariance {
  name: string;
  quantity?: number | null;
  stockUnit?: string | null;
  value?: number | null;
}

export interface WastedItem {
  productName: string;
  quantity?: number | null;
  stockUnitName?: string | null;
  cost?: number | null;
}

/** What became of an outlet's stock on a finished day, "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class StockReportingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  getDailyStockVariance(
    companyId: string,
    date: string,
    maxResults: QueryValue,
  ): Promise<StockVariance[]> {
    const params = { date: slashDate(date), companyId, maxResults };
    const url = this.api.getUrl('stockReporting/dailyStockVariance');
    return this.http.getList(url, { cache: true, params });
  }

  /** The dearest first. */
  getTopWastage(companyId: string, date: string): Promise<WastedItem[]> {
    const path = `stockReporting/stockWastage/${encodeURIComponent(companyId)}/${date}/items/top`;
    return this.http.getList(this.api.getUrl(path), { cache: true });
  }
}
