import { inject, Injectable } from '@angular/core';
import { ApiService } from '../api.service';
import { type RequestOptions, ServerHttp } from '../http/server-http';
import { slashDate } from '../slash-date';
import type { Check, CheckDetail, CheckSummary } from './check-records';
import type { LiveSales, LiveSalesPage } from './live-sales-records';
import type {
  CategorySales,
  DayPartRow,
  Discount,
  HourlyCategorySales,
  PostingGroupCost,
  PostingGroupSales,
  ProductSales,
  TopComp,
  Upsellers,
} from './sales-report-records';

/** An option of a dashboard's panel goes out as it came; one that is not set is left out. */
export type ReportOption = string | number | boolean | null | undefined;

type Caching = Pick<RequestOptions, 'cache'>;

/** The sales reports of the outlets, from the checks of their tills. Days are "yyyy-MM-dd". */
@Injectable({ providedIn: 'root' })
export class SalesReportingService {
  private readonly api = inject(ApiService);
  private readonly http = inject(ServerHttp);

  /** Page 1 is the first; only an empty one tells that there are no more. */
  getLiveSalesPage(page: number, pageSize: number): Promise<LiveSalesPage | null> {
    return this.read('salesReporting/v2/liveSales/all', { params: { page, pageSize } });
  }

  getLiveSales(companyId: string): Promise<LiveSales | null> {
    return this.read(`salesReporting/liveSales/${encodeURIComponent(companyId)}`);
  }

  getChecks(companyId: string, date: string, options: Caching = {}): Promise<Check[]> {
    const params = { companyId, startDate: date, endDate: date };
    return this.list('salesReporting/epos/transactions', { ...options, params });
  }

  getCheck({
    posReadId,
    checkNumber,
  }: Pick<Check, 'posReadId' | 'checkNumber'>): Promise<CheckDetail | null> {
    return this.read('salesReporting/epos/transaction', { params: { posReadId, checkNumber } });
  }

  getCheckSummary(companyId: string, date: string): Promise<CheckSummary | null> {
    return this.read(`salesReporting/salesSummary/${encodeURIComponent(companyId)}/${date}`);
  }

  getSalesByCategory(
    companyId: string,
    date: string,
    report: { maxResults?: ReportOption; treeId?: ReportOption } = {},
    options: Caching = {},
  ): Promise<CategorySales[]> {
    const params = { date: slashDate(date), companyId, ...report };
    return this.list('salesReporting/salesByCategory', { ...options, params });
  }

  /** `type` is "ALL" or one type of discount. */
  getDiscounts(
    companyId: string,
    startDate: string,
    endDate: string,
    type: string,
  ): Promise<Discount[]> {
    const segments = [companyId, startDate, endDate].map(encodeURIComponent).join('/');
    return this.list(`salesReporting/comps/${segments}`, { params: { type } });
  }

  /** What was bought for the day ("COGS"), or what its sales cost ("SALES"). */
  getCostByPostingGroup(
    companyId: string,
    kind: 'COGS' | 'SALES',
    date: string,
  ): Promise<PostingGroupCost[]> {
    const path = `salesReporting/cost/${encodeURIComponent(companyId)}/${kind}/postingGroup`;
    return this.list(path, { cache: true, params: { start: date } });
  }

  getSalesByPostingGroup(
    companyId: string,
    date: string,
    maxResults: ReportOption,
  ): Promise<PostingGroupSales[]> {
    const params = { date: slashDate(date), companyId, maxResults };
    return this.list('salesReporting/salesByPostingGroup', { cache: true, params });
  }

  getTopComps(companyId: string, date: string, maxResults: ReportOption): Promise<TopComp[]> {
    const params = { date: slashDate(date), companyId, maxResults };
    return this.list('salesReporting/topComps', { cache: true, params });
  }

  getTopProductSales(
    companyId: string,
    date: string,
    report: { maxResults?: ReportOption; postingGroupId?: ReportOption },
  ): Promise<ProductSales[]> {
    const params = { date: slashDate(date), companyId, ...report };
    return this.list('salesReporting/topProductSales', { cache: true, params });
  }

  getTopUpsellers(
    companyId: string,
    date: string,
    maxResults: ReportOption,
  ): Promise<Upsellers | null> {
    const params = { date: slashDate(date), companyId, maxResults };
    return this.read('salesReporting/topUpsellers', { params });
  }

  /** At most four categories; the service chooses them where none are named. */
  getHourlyCategorySales(
    companyId: string,
    date: string,
    categoryIds: readonly string[],
  ): Promise<HourlyCategorySales | null> {
    const categories = categoryIds.slice(0, 4).map((id, index) => [`category${index + 1}`, id]);
    const params = { date: slashDate(date), companyId, ...Object.fromEntries(categories) };
    return this.read('salesReporting/hourlyCategorySales', { cache: true, params });
  }

  /** The categories of a day by its parts; with `maxCategoryId` the products of that category. */
  getDayPartData(
    companyId: string,
    date: string,
    { maxCategoryId, ...options }: { maxCategoryId?: string } & Caching = {},
  ): Promise<DayPartRow[]> {
    const day = slashDate(date);
    const params = {
      companyId,
      startDate: day,
      endDate: day,
      maxCategoryId,
      dataType: 'CATEGORY',
    };
    return this.list('dayPartSales/getDayPartData', { ...options, params });
  }

  private list<T>(path: string, options: RequestOptions): Promise<T[]> {
    return this.http.getList(this.api.getUrl(path), options);
  }

  private async read<T>(path: string, options: RequestOptions = {}): Promise<T | null> {
    return (await this.http.get<T | null>(this.api.getUrl(path), options)).data;
  }
}
